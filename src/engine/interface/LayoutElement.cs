namespace Engine;

/// <summary>
/// Tells the layout group around its object how large it should be, in place of what the object shows. -1 says nothing.
/// </summary>
public sealed class LayoutElement : LayoutPart
{
    /// <summary>The group leaves it alone.</summary>
    public bool Ignored
    {
        get;
        set => Change(ref field, value);
    }

    public float MinWidth
    {
        get;
        set => Change(ref field, value);
    } = -1;

    public float MinHeight
    {
        get;
        set => Change(ref field, value);
    } = -1;

    public float PreferredWidth
    {
        get;
        set => Change(ref field, value);
    } = -1;

    public float PreferredHeight
    {
        get;
        set => Change(ref field, value);
    } = -1;

    /// <summary>Its share of the room that is left over when all have what they prefer.</summary>
    public float FlexibleWidth
    {
        get;
        set => Change(ref field, value);
    } = -1;

    public float FlexibleHeight
    {
        get;
        set => Change(ref field, value);
    } = -1;

    internal LayoutSize Override(LayoutSize size, int axis)
    {
        var (min, preferred, flexible) =
            axis == 0 ? (MinWidth, PreferredWidth, FlexibleWidth) : (MinHeight, PreferredHeight, FlexibleHeight);
        return new LayoutSize(
            min >= 0 ? min : size.Min,
            preferred >= 0 ? preferred : size.Preferred,
            flexible >= 0 ? flexible : size.Flexible
        );
    }
}
