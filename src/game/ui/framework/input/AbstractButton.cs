namespace Lattix;

/// <summary>A button that its view finds by name.</summary>
public abstract class AbstractButton : AbstractInput
{
    public void AddButtonPressedHandlerNoButton(Action callback) { }

    public void AddButtonDownHandlerNoButton(Action callback) { }
}
