using System.Numerics;

namespace Zorvane;

/// <summary>Marks a point by its place within the world bounds of its object's sprite, whichever sprite that is.</summary>
public sealed class AtlasedSpriteAttachPoint : Component
{
    /// <summary>From (0, 0) at the bottom left to (1, 1) at the top right, also on a mirrored sprite.</summary>
    public Vector2 NormalizedPoint;
    public Vector2 WorldOffset;

    public static float LerpEx(float a, float b, float t) => (1 - t) * a + t * b;

    public Vector3 GetWorldPosition()
    {
        var (min, max) = WorldBounds();
        var point = new Vector2(LerpEx(min.X, max.X, NormalizedPoint.X), LerpEx(min.Y, max.Y, NormalizedPoint.Y));
        return new Vector3(point + WorldOffset, Object.Position.Z);
    }

    /// <summary>Marks the point of the bounds that is nearest to a world position.</summary>
    public void SetAttachPointInWorldSpace(Vector3 v)
    {
        var (min, max) = WorldBounds();
        NormalizedPoint = new Vector2(Fraction(v.X, min.X, max.X), Fraction(v.Y, min.Y, max.Y));
    }

    static float Fraction(float value, float min, float max) =>
        min == max ? 0 : Math.Clamp((value - min) / (max - min), 0, 1);

    (Vector2 Min, Vector2 Max) WorldBounds()
    {
        var bounds = Object.Require<SpriteRenderer>().Bounds;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (var x in (ReadOnlySpan<float>)[bounds.Min.X, bounds.Max.X])
        foreach (var y in (ReadOnlySpan<float>)[bounds.Min.Y, bounds.Max.Y])
        {
            var corner = Object.PointToWorld(new Vector3(x, y, 0)).AsVector2();
            (min, max) = (Vector2.Min(min, corner), Vector2.Max(max, corner));
        }
        return (min, max);
    }
}
