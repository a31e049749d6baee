using System.Numerics;

namespace Engine;

/// <summary>
/// A view that a camera can take. Of those that are on, the director shows the one with the highest priority, and of
/// equals the one that was switched on last.
/// </summary>
public sealed class VirtualCamera : Component
{
    public int Priority { get; set; }

    public float FieldOfView { get; set; } = 60;

    /// <summary>None for a camera that shows interface units.</summary>
    public float? HalfHeight { get; set; }

    /// <summary>Keeps this object in the same place of the picture.</summary>
    public SceneObject? Follow { get; set; }

    /// <summary>From what it follows to itself.</summary>
    public Vector3 FollowOffset { get; set; }

    /// <summary>It follows no further than to the rim of this area, in world units.</summary>
    public Rect? FollowArea { get; set; }

    internal override void Switched(bool on) => World.Drawing.Switch(this, on);

    internal View View
    {
        get
        {
            if (Follow.Exists())
                Object.Position = Within(FollowArea, Follow.Position + FollowOffset);
            return new View(Object.Position, Object.Rotation, FieldOfView, HalfHeight);
        }
    }

    static Vector3 Within(Rect? area, Vector3 place) =>
        area is { } rect ? new Vector3(Vector2.Clamp(place.AsVector2(), rect.Min, rect.Max), place.Z) : place;
}

/// <summary>Where a camera stands, how it is turned and how much it sees.</summary>
readonly record struct View(Vector3 Position, Quaternion Rotation, float FieldOfView, float? HalfHeight)
{
    public static View Between(View from, View to, float share) =>
        new(
            Vector3.Lerp(from.Position, to.Position, share),
            Quaternion.Slerp(from.Rotation, to.Rotation, share),
            float.Lerp(from.FieldOfView, to.FieldOfView, share),
            from.HalfHeight is { } a && to.HalfHeight is { } b ? float.Lerp(a, b, share) : to.HalfHeight
        );
}
