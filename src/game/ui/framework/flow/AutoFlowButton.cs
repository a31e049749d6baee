namespace Lattix;

/// <summary>A button that also hands its presses to the scene's <see cref="FlowController"/>.</summary>
public sealed class AutoFlowButton : LattixUGUIButton
{
    protected override void ButtonPressed()
    {
        var wasEnabled = _enabled;
        base.ButtonPressed();
        if (wasEnabled && _view is not null)
            World.Require<FlowController>().Press(_view, Name);
    }
}

/// <summary>
/// A row of numbered buttons that all take the flow's rows for the group's name. Callbacks learn which was pressed.
/// </summary>
public sealed class AutoFlowButtonGroup : Component
{
    readonly Signal<AbstractButton> _pressed = new();

    /// <summary>The button to copy. The copies get its name followed by their number, from 1.</summary>
    public SceneObject ButtonTemplate = null!;

    public int AmountOfButtons;

    /// <summary>Creates the buttons that the group doesn't have yet. The view calls it in its set-up.</summary>
    public void Setup(AbstractView view)
    {
        for (var number = 1; number <= AmountOfButtons; number++)
        {
            var name = $"{ButtonTemplate.Name}{number}";
            var button = Object.Find(name)?.Require<LattixUGUIButton>();
            if (button is null)
            {
                button = ButtonTemplate.Copy(Object, name).Require<LattixUGUIButton>();
                button.Setup(view);
            }
            button.AddButtonPressedHandler(pressed =>
            {
                _pressed.Raise(pressed);
                World.Require<FlowController>().Press(view, Name);
            });
        }
    }

    public void RegisterForButtonPressedCallbacks(Action<AbstractButton> callback) => _pressed.Add(callback);
}
