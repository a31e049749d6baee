namespace Lattix;

/// <summary>
/// The handlers of one button event. Handlers that take the button as an argument run first. A handler added twice runs
/// twice, and an exception in one is logged without stopping the others.
/// </summary>
sealed class ButtonCallbacks(AbstractButton button)
{
    readonly List<Action> _callbacks = [];
    int _countWithArgument;

    public void Add(Action<AbstractButton> callback) => _callbacks.Insert(_countWithArgument++, () => callback(button));

    public void Add(Action callback) => _callbacks.Add(callback);

    public void Clear()
    {
        _callbacks.Clear();
        _countWithArgument = 0;
    }

    public void Invoke()
    {
        foreach (var callback in _callbacks.ToArray())
        {
            try
            {
                callback();
            }
            catch (Exception failure)
            {
                button.World.Log.Error(button.ToString(), failure);
            }
        }
    }
}
