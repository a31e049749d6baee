using System.Numerics;

namespace Engine;

/// <summary>A box whose sides follow the axes of its space, from its lowest to its highest corner.</summary>
public readonly record struct Box(Vector3 Min, Vector3 Max)
{
    public Vector3 Center => (Min + Max) / 2;
    public Vector3 Size => Max - Min;

    /// <summary>Faces belong to it, so boxes that only touch share a point.</summary>
    internal bool Meets(in Box other) =>
        Min.X <= other.Max.X
        && other.Min.X <= Max.X
        && Min.Y <= other.Max.Y
        && other.Min.Y <= Max.Y
        && Min.Z <= other.Max.Z
        && other.Min.Z <= Max.Z;

    /// <summary>Where a line, endless both ways, comes into the box.</summary>
    /// <param name="from">The point that distances are counted from; what lies behind it is negative.</param>
    /// <param name="direction">Distances are counted in its length.</param>
    /// <param name="distance">How far it is to the face where the line enters.</param>
    /// <param name="axis">The axis that this face stands on.</param>
    internal bool IsCrossed(Vector3 from, Vector3 direction, out float distance, out int axis)
    {
        distance = float.NegativeInfinity;
        axis = 0;
        var end = float.PositiveInfinity;
        return Passes(from.X, direction.X, Min.X, Max.X, 0, ref distance, ref end, ref axis)
            && Passes(from.Y, direction.Y, Min.Y, Max.Y, 1, ref distance, ref end, ref axis)
            && Passes(from.Z, direction.Z, Min.Z, Max.Z, 2, ref distance, ref end, ref axis);
    }

    /// <summary>Narrows the crossing to what lies between two opposite faces; false when nothing is left.</summary>
    static bool Passes(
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

    /// <summary>The point of a crossing line, lying exactly on the face where it enters.</summary>
    internal Vector3 OnFace(Vector3 from, Vector3 direction, float distance, int axis)
    {
        var point = from + direction * distance;
        point[axis] = direction[axis] > 0 ? Min[axis] : Max[axis];
        return point;
    }
}
