using System.Numerics;

namespace Engine;

/// <summary>
/// A shape that rays, points and other colliders can meet while it is enabled on an active object. Physics keeps them.
/// </summary>
public abstract class Collider : Component
{
    /// <summary>
    /// Less than this is rounding: neighbours that share a face aren't in contact, and a ray reaches a face at its end.
    /// </summary>
    internal const float Rounding = 0.001f;

    /// <summary>Met by nothing.</summary>
    private protected static readonly Box Nowhere = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    int _place = -1;

    /// <summary>Things pass through it. Rays, points and contacts find it like any other.</summary>
    public bool IsTrigger { get; set; }

    /// <summary>The upright box around it in the world, also while it is switched off.</summary>
    public Box Bounds
    {
        get
        {
            Refresh();
            return WorldBox;
        }
    }

    /// <summary>True when its outline, seen along z, holds the point at any depth.</summary>
    public bool Covers(Vector2 point) =>
        IsCrossed(new Vector3(point, 0), Vector3.UnitZ, float.NegativeInfinity, float.PositiveInfinity, out _);

    /// <summary>Its bounds as of the last refresh.</summary>
    protected Box WorldBox { get; set; }

    /// <summary>The part of its bounds that others must reach for a contact.</summary>
    internal Box Core { get; private protected set; }

    /// <summary>What it is in contact with since the last physics step.</summary>
    internal List<Collider> Touching { get; } = [];

    /// <summary>It has another place or shape than at the last physics step.</summary>
    internal bool HasMoved { get; set; }

    /// <summary>Brings it in line with its object's place; costs next to nothing when that hasn't changed.</summary>
    internal void Refresh()
    {
        if (_place == Object.PlaceVersion)
            return;
        Fit(Object.ToWorld);
        _place = Object.PlaceVersion;
        HasMoved = true;
    }

    /// <summary>To be called when its own measures change.</summary>
    protected void Reshape() => _place = -1;

    /// <summary>Works out where it stands in the world.</summary>
    private protected abstract void Fit(in Matrix4x4 toWorld);

    /// <summary>Where a line enters it, if that lies after one distance and not beyond another.</summary>
    internal abstract bool IsCrossed(Vector3 from, Vector3 direction, float after, float until, out Hit hit);

    /// <summary>Exact; asked only when the cores meet.</summary>
    internal abstract bool Touches(Collider other);

    /// <summary>It, its object or one above that was destroyed in this frame and goes at its end.</summary>
    internal bool IsLeaving
    {
        get
        {
            if (IsDoomed)
                return true;
            for (var at = Object; at is not null; at = at.Parent)
                if (at.IsDoomed)
                    return true;
            return false;
        }
    }

    internal override void Switched(bool on) => World.Physics.Switch(this, on);
}
