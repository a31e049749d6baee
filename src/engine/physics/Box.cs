using System.Numerics;

namespace Engine;

/// <summary>An axis-aligned box, given by its minimum and maximum corners.</summary>
public readonly record struct Box(Vector3 Min, Vector3 Max)
{
    /// <summary>A box that intersects nothing.</summary>
    internal static readonly Box Empty = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    /// <summary>Returns the bounds of a sphere.</summary>
    internal static Box Around(Vector3 center, float radius) =>
        new(center - new Vector3(radius), center + new Vector3(radius));

    /// <summary>Returns the smallest box that contains both.</summary>
    internal Box Union(in Box other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    /// <summary>Returns true if the boxes overlap or touch.</summary>
    internal bool Intersects(in Box other) =>
        Min.X <= other.Max.X
        && other.Min.X <= Max.X
        && Min.Y <= other.Max.Y
        && other.Min.Y <= Max.Y
        && Min.Z <= other.Max.Z
        && other.Min.Z <= Max.Z;

    /// <summary>Returns true if an infinite line intersects the box, and finds where it enters.</summary>
    /// <param name="from">The point on the line at distance 0; points behind it have negative distances.</param>
    /// <param name="direction">The line's direction, whose length is the unit of distance.</param>
    /// <param name="distance">The distance to the face where the line enters.</param>
    /// <param name="axis">The axis (0 to 2) that is perpendicular to that face.</param>
    internal bool IntersectLine(Vector3 from, Vector3 direction, out float distance, out int axis)
    {
        distance = float.NegativeInfinity;
        axis = 0;
        var end = float.PositiveInfinity;
        return ClipToSlab(from.X, direction.X, Min.X, Max.X, 0, ref distance, ref end, ref axis)
            && ClipToSlab(from.Y, direction.Y, Min.Y, Max.Y, 1, ref distance, ref end, ref axis)
            && ClipToSlab(from.Z, direction.Z, Min.Z, Max.Z, 2, ref distance, ref end, ref axis);
    }

    /// <summary>
    /// Clips the line's interval to the slab between two opposite faces. Returns false if nothing is left.
    /// </summary>
    static bool ClipToSlab(
        float from,
        float direction,
        float min,
        float max,
        int axis,
        ref float start,
        ref float end,
        ref int startAxis
    )
    {
        if (direction == 0)
            return from >= min && from <= max;
        var near = ((direction > 0 ? min : max) - from) / direction;
        var far = ((direction > 0 ? max : min) - from) / direction;
        if (near > start)
            (start, startAxis) = (near, axis);
        end = MathF.Min(end, far);
        return start <= end;
    }

    /// <summary>Returns the point where a line enters the box, snapped exactly onto that face.</summary>
    internal Vector3 PointOnFace(Vector3 from, Vector3 direction, float distance, int axis)
    {
        var point = from + direction * distance;
        point[axis] = direction[axis] > 0 ? Min[axis] : Max[axis];
        return point;
    }
}
