using System.Numerics;

namespace Engine;

/// <summary>A sphere that encloses some geometry.</summary>
public readonly record struct BoundingSphere(Vector3 Center, float Radius)
{
    /// <summary>Returns a sphere that encloses the points, centred on their bounding box.</summary>
    public static BoundingSphere Around(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty)
            return default;
        var (min, max) = (points[0], points[0]);
        foreach (var point in points)
            (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        var (center, radiusSquared) = ((min + max) / 2, 0f);
        foreach (var point in points)
            radiusSquared = MathF.Max(radiusSquared, Vector3.DistanceSquared(point, center));
        return new BoundingSphere(center, MathF.Sqrt(radiusSquared));
    }

    /// <summary>Returns the transformed sphere. Under an uneven scale it grows with the largest axis.</summary>
    public BoundingSphere Transformed(in Matrix4x4 matrix)
    {
        var x = new Vector3(matrix.M11, matrix.M12, matrix.M13).LengthSquared();
        var y = new Vector3(matrix.M21, matrix.M22, matrix.M23).LengthSquared();
        var z = new Vector3(matrix.M31, matrix.M32, matrix.M33).LengthSquared();
        return new(Vector3.Transform(Center, matrix), Radius * MathF.Sqrt(MathF.Max(x, MathF.Max(y, z))));
    }
}
