using System.Numerics;

namespace Engine;

/// <summary>
/// A viewpoint that a <see cref="CameraDirector"/> can move the real camera to. The enabled virtual camera with the
/// highest priority wins; on a tie, the one enabled last.
/// </summary>
public sealed class VirtualCamera : Component
{
    public int Priority { get; set; }

    public float FieldOfView { get; set; } = 60;

    /// <summary>
    /// Half the orthographic view height in world units, or null to show one world unit as one UI unit.
    /// </summary>
    public float? HalfHeight { get; set; }

    /// <summary>If set, the virtual camera follows this object at <see cref="FollowOffset"/>.</summary>
    public SceneObject? Follow { get; set; }

    /// <summary>Offset from the followed object to the virtual camera, in world space.</summary>
    public Vector3 FollowOffset { get; set; }

    /// <summary>If set, the camera's x and y are clamped to this world-space rectangle while it follows.</summary>
    public Rect? FollowArea { get; set; }

    internal override void OnActiveChanged(bool on) => World.Rendering.SetRegistered(this, on);

    internal CameraState State
    {
        get
        {
            if (Follow.Exists())
                Object.Position = ClampTo(FollowArea, Follow.Position + FollowOffset);
            return new CameraState(Object.Position, Object.Rotation, FieldOfView, HalfHeight);
        }
    }

    static Vector3 ClampTo(Rect? area, Vector3 position) =>
        area is { } rect ? new Vector3(Vector2.Clamp(position.AsVector2(), rect.Min, rect.Max), position.Z) : position;
}

/// <summary>A camera's position, rotation and projection size: the values that a blend interpolates.</summary>
readonly record struct CameraState(Vector3 Position, Quaternion Rotation, float FieldOfView, float? HalfHeight)
{
    public static CameraState Lerp(CameraState from, CameraState to, float t) =>
        new(
            Vector3.Lerp(from.Position, to.Position, t),
            Quaternion.Slerp(from.Rotation, to.Rotation, t),
            float.Lerp(from.FieldOfView, to.FieldOfView, t),
            from.HalfHeight is { } a && to.HalfHeight is { } b ? float.Lerp(a, b, t) : to.HalfHeight
        );
}
