namespace Engine;

/// <summary>
/// Overrides the sizes that a layout group or content fitter would measure for this object. A value of -1 keeps the
/// measured size.
/// </summary>
public sealed class LayoutElement : LayoutComponent
{
    /// <summary>If true, the parent's layout group skips this object.</summary>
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

    /// <summary>
    /// The weight by which this object shares the width left over once all siblings have their preferred width.
    /// </summary>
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
