using System.Numerics;

namespace Engine;

/// <summary>
/// A shape that raycasts, point queries and other colliders can hit while it is enabled on an active object.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>
    /// The tolerance for rounding, in world units: neighbours that share a face aren't in contact, and a ray hits a
    /// face at its very end.
    /// </summary>
    internal const float Epsilon = 0.001f;

    int _transformVersion = -1;

    /// <summary>If true, bodies pass through the collider. Queries and contacts treat it like any other.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>
    /// The layers that this collider meets, one bit per layer. Two colliders come into contact or push each other only
    /// if each meets the layer of the other's object. Queries have masks of their own.
    /// </summary>
    public uint ContactLayers
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            InvalidateShape();
        }
    } = uint.MaxValue;

    /// <summary>The axis-aligned bounding box in world space, also valid while the collider is disabled.</summary>
    public Box Bounds
    {
        get
        {
            Refresh();
            return WorldBox;
        }
    }

    /// <summary>Returns true if the collider, seen along z, covers a world point at any depth.</summary>
    public bool OverlapsPoint(Vector2 point) =>
        IntersectLine(new Vector3(point, 0), Vector3.UnitZ, float.NegativeInfinity, float.PositiveInfinity, out _);

    /// <summary>The world bounds as of the last <see cref="Refresh"/>.</summary>
    internal Box WorldBox { get; private protected set; }

    /// <summary>
    /// The world bounds shrunk by the rounding tolerance; a contact requires these boxes to intersect.
    /// </summary>
    internal Box ContactBounds { get; private protected set; }

    /// <summary>The colliders that this one was in contact with at the last physics step.</summary>
    internal List<Collider> Touching { get; } = new(4);

    /// <summary>True if the transform or shape has changed since the last physics step.</summary>
    internal bool HasMoved { get; set; }

    /// <summary>True if the broad phase has yet to see a change of the transform or shape.</summary>
    internal bool IsStale { get; set; }

    /// <summary>The collider's place in the order of registration, from 1; 0 while it isn't registered.</summary>
    internal long Order { get; set; }

    /// <summary>The collider's index in the broad phase's tree, or -1.</summary>
    internal int TreeIndex { get; set; } = -1;

    /// <summary>Updates the world shape if the object's transform or the collider's dimensions have changed.</summary>
    internal void Refresh()
    {
        if (_transformVersion == Object.TransformVersion)
            return;
        UpdateShape(Object.LocalToWorld);
        _transformVersion = Object.TransformVersion;
    }

    /// <summary>Marks the world shape as stale. Subclasses call this when their dimensions change.</summary>
    protected internal void InvalidateShape()
    {
        _transformVersion = -1;
        if (Order != 0)
            World.Physics.BroadPhase.MarkStale(this);
    }

    internal bool Meets(Collider other) =>
        (ContactLayers & (1u << other.Object.Layer)) != 0 && (other.ContactLayers & (1u << Object.Layer)) != 0;

    /// <summary>Computes the collider's shape and bounds in world space.</summary>
    private protected abstract void UpdateShape(in Matrix4x4 toWorld);

    /// <summary>
    /// Returns true if a line enters the collider at a distance greater than <paramref name="after"/> and at most
    /// <paramref name="until"/>.
    /// </summary>
    internal abstract bool IntersectLine(Vector3 from, Vector3 direction, float after, float until, out Hit hit);

    /// <summary>
    /// The exact contact test, called only if the two colliders' <see cref="ContactBounds"/> intersect.
    /// </summary>
    internal abstract bool Touches(Collider other);

    /// <summary>
    /// Returns the distance from the surface to a point, negative inside, and the outward normal at the nearest point
    /// of the surface.
    /// </summary>
    internal abstract float DistanceTo(Vector3 point, out Vector3 normal);

    /// <summary>
    /// Returns true if a sphere that moves along a ray runs into the collider. One that starts in contact doesn't.
    /// </summary>
    internal bool IntersectSphere(Vector3 from, float radius, Vector3 direction, float length, out Hit hit)
    {
        hit = default;
        var travelled = 0f;
        // Newton's method. The distance to a convex shape is convex along a line, so no step passes the first contact.
        for (var step = 0; step < 32 && travelled <= length; step++)
        {
            var center = from + direction * travelled;
            var gap = DistanceTo(center, out var normal) - radius;
            if (gap <= Epsilon)
            {
                hit = new Hit(this, center - normal * (radius + gap), normal, travelled);
                return step > 0;
            }
            var approach = -Vector3.Dot(normal, direction);
            if (approach <= 0)
                return false;
            travelled += gap / approach;
        }
        return false;
    }

    /// <summary>True if the collider, its object or an ancestor is marked for destruction.</summary>
    internal bool IsBeingDestroyed
    {
        get
        {
            if (IsMarkedForDestruction)
                return true;
            for (var at = Object; at is not null; at = at.Parent)
                if (at.IsMarkedForDestruction)
                    return true;
            return false;
        }
    }

    internal override void OnActiveChanged(bool on)
    {
        Object.HasColliders = true;
        World.Physics.SetRegistered(this, on);
    }
}
