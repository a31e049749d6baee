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

    /// <summary>A box that intersects nothing.</summary>
    private protected static readonly Box EmptyBox = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    int _transformVersion = -1;

    /// <summary>
    /// Marks the collider as not solid, for the game's rules. Queries and contacts treat it like any other.
    /// </summary>
    public bool IsTrigger { get; set; }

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
    protected Box WorldBox { get; set; }

    /// <summary>
    /// The world bounds shrunk by the rounding tolerance; a contact requires these boxes to intersect.
    /// </summary>
    internal Box ContactBounds { get; private protected set; }

    /// <summary>The colliders that this one was in contact with at the last physics step.</summary>
    internal List<Collider> Touching { get; } = [];

    /// <summary>True if the transform or shape has changed since the last physics step.</summary>
    internal bool HasMoved { get; set; }

    /// <summary>Updates the world shape if the object's transform or the collider's dimensions have changed.</summary>
    internal void Refresh()
    {
        if (_transformVersion == Object.TransformVersion)
            return;
        UpdateShape(Object.LocalToWorld);
        _transformVersion = Object.TransformVersion;
        HasMoved = true;
    }

    /// <summary>Marks the world shape as stale. Subclasses call this when their dimensions change.</summary>
    protected void InvalidateShape() => _transformVersion = -1;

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

    internal override void OnActiveChanged(bool on) => World.Physics.SetRegistered(this, on);
}
