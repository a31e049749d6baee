namespace Engine;

/// <summary>Base of the components that a layout depends on: what they change is arranged again by the frame's end.</summary>
public abstract class LayoutPart : Component
{
    internal override void Switched(bool on) => Object.Rect?.LayoutChanged();

    private protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (IsOn)
            Object.Rect?.LayoutChanged();
    }
}
