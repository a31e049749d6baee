namespace Lattix;

/// <summary>
/// Whom a button calls at one of its events: first those that want to know which button it is, then the others. Whoever
/// is in it twice is called twice; one that fails doesn't keep the others from their turn.
/// </summary>
sealed class ButtonCallbacks(AbstractButton button)
{
    readonly List<Action> _callbacks = [];
    int _withButton;

    public void Add(Action<AbstractButton> callback) => _callbacks.Insert(_withButton++, () => callback(button));

    public void Add(Action callback) => _callbacks.Add(callback);

    public void Clear()
    {
        _callbacks.Clear();
        _withButton = 0;
    }

    public void Call()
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
