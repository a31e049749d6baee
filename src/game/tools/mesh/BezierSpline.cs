using System.Numerics;

namespace MeshTools;

/// <summary>A chain of cubic Bézier curves. A parameter from 0 to 1 runs along the whole chain.</summary>
public sealed class BezierSpline : Component
{
    /// <summary>In the object's space: the start, then two handles and the end point of each curve.</summary>
    public Vector3[] Points { get; set; } = [];

    /// <summary>Returns the point in world space.</summary>
    public Vector3 GetPoint(float t)
    {
        var (from, to, local) = Tangent(t);
        return Object.PointToWorld(Vector3.Lerp(from, to, local));
    }

    /// <summary>Returns the unit direction in world space.</summary>
    public Vector3 GetDirection(float t)
    {
        var (from, to, _) = Tangent(t);
        return Vector3.Normalize(Object.PointToWorld(to) - Object.PointToWorld(from));
    }

    /// <summary>Returns the last segment of de Casteljau's construction, and where on it the curve's point lies.</summary>
    (Vector3 From, Vector3 To, float Local) Tangent(float t)
    {
        var curves = (Points.Length - 1) / 3;
        var along = Math.Clamp(t, 0, 1) * curves;
        var curve = Math.Min((int)along, curves - 1);
        var local = along - curve;
        Vector3 Between(int i) => Vector3.Lerp(Points[3 * curve + i], Points[3 * curve + i + 1], local);
        return (Vector3.Lerp(Between(0), Between(1), local), Vector3.Lerp(Between(1), Between(2), local), local);
    }
}
