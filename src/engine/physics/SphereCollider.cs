/*
 * The world-space centre, radius and bounds are cached: the setters invalidate them, and
 * UpdateShape derives them from the object's transform. IntersectLine refreshes them itself, but
 * Touches and DistanceTo read them as they are, so callers must refresh first.
 */
using System.Numerics;

namespace Engine;

/// <summary>A sphere collider in its object's local space. Its radius follows the largest axis of the scale.</summary>
public sealed class SphereCollider : Collider
{
    public Vector3 Center
    {
        get;
        set
        {
            field = value;
            InvalidateShape();
        }
    }

    public float Radius
    {
        get;
        set
        {
            field = value;
            InvalidateShape();
        }
    } = 0.5f;

    /// <summary>The centre in world space as of the last refresh.</summary>
    internal Vector3 WorldCenter { get; private set; }

    /// <summary>The radius in world units as of the last refresh.</summary>
    internal float WorldRadius { get; private set; }

    private protected override void UpdateShape(in Matrix4x4 toWorld)
    {
        var scale = Vector3.Abs(Object.WorldScale);
        WorldCenter = Vector3.Transform(Center, toWorld);
        // A mirrored scale counts by its size: radius 0.5 at scale (1, -3, 2) gives 1.5.
        WorldRadius = MathF.Abs(Radius) * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z));
        WorldBox = Box.Around(WorldCenter, WorldRadius);
        ContactBounds = WorldRadius > 0 ? WorldBox : Box.Empty;
    }

    internal override bool IntersectLine(Vector3 from, Vector3 direction, float after, float until, out Hit hit)
    {
        Refresh();
        hit = default;
        var along = Vector3.Dot(WorldCenter - from, direction);
        var halfChordSquared =
            WorldRadius * WorldRadius - Vector3.DistanceSquared(from + direction * along, WorldCenter);
        if (halfChordSquared <= 0 || direction == Vector3.Zero)
            return false;
        var distance = along - MathF.Sqrt(halfChordSquared);
        // Only the entry counts, so a ray that starts inside, with after at 0, misses.
        if (!(distance > after && distance <= until))
            return false;
        var point = from + direction * distance;
        hit = new Hit(this, point, (point - WorldCenter) / WorldRadius, distance);
        return true;
    }

    /// <summary>
    /// The overlap must exceed Epsilon, so spheres that merely meet at their surfaces don't touch.
    /// </summary>
    internal override bool Touches(Collider other) => other.DistanceTo(WorldCenter, out _) < WorldRadius - Epsilon;

    internal override float DistanceTo(Vector3 point, out Vector3 normal)
    {
        var offset = point - WorldCenter;
        var distance = offset.Length();
        normal = distance > 0 ? offset / distance : Vector3.UnitY;
        // Negative inside the sphere. A sphere without a radius is infinitely far away, so it
        // never pushes a body.
        return WorldRadius > 0 ? distance - WorldRadius : float.PositiveInfinity;
    }
}
