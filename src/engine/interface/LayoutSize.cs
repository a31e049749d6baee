namespace Engine;

/// <summary>How long something wants to be along one axis, and its share of the room that is left over.</summary>
readonly record struct LayoutSize(float Min, float Preferred, float Flexible = 0)
{
    public static LayoutSize Max(LayoutSize a, LayoutSize b) =>
        new(MathF.Max(a.Min, b.Min), MathF.Max(a.Preferred, b.Preferred), MathF.Max(a.Flexible, b.Flexible));
}

/// <summary>A component that knows how large its element should be.</summary>
interface IMeasured
{
    /// <param name="axis">0 for the width, 1 for the height. The width stands when the height is asked for.</param>
    LayoutSize Measure(int axis);
}
