namespace Engine;

/// <summary>
/// Base class of components that affect layout. Changing one of their properties updates the layout by the end of the
/// frame.
/// </summary>
public abstract class LayoutComponent : Component
{
    internal override void OnActiveChanged(bool on) => Object.Rect?.LayoutChanged();

    private protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (HooksEnabled)
            Object.Rect?.LayoutChanged();
    }
}
