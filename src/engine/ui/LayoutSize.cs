namespace Engine;

/// <summary>An element's minimum and preferred length along one axis, and its weight for leftover space.</summary>
readonly record struct LayoutSize(float Min, float Preferred, float Flexible = 0)
{
    public static LayoutSize Max(LayoutSize a, LayoutSize b) =>
        new(MathF.Max(a.Min, b.Min), MathF.Max(a.Preferred, b.Preferred), MathF.Max(a.Flexible, b.Flexible));
}

/// <summary>A component that can report the desired size of its content.</summary>
interface IMeasurable
{
    /// <param name="axis">0 for the width, 1 for the height. The width is final when the height is measured.</param>
    LayoutSize Measure(int axis);
}
