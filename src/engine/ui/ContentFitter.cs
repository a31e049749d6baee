namespace Engine;

/// <summary>Resizes its object to the preferred size of its content: a text, an image or a layout group.</summary>
public sealed class ContentFitter : LayoutComponent
{
    public bool Width
    {
        get;
        set => Change(ref field, value);
    }

    public bool Height
    {
        get;
        set => Change(ref field, value);
    }

    internal bool Fits(int axis) => Enabled && (axis == 0 ? Width : Height);
}
