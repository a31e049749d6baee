namespace Engine;

/// <summary>Makes its object as large as what it holds prefers: a text, a picture, or a layout group's elements.</summary>
public sealed class ContentFitter : LayoutPart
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
