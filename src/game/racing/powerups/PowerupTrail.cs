using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Makes its object's trail follow a point of a car's body, and widens and narrows it.</summary>
public sealed class PowerupTrail : Component
{
    /// <summary>The seconds in which the trail widens or narrows.</summary>
    public float BlendTime;

    Tween? _widthTween;

    TrailRenderer Trail => field ??= Object.Require<TrailRenderer>();

    /// <summary>Starts the trail, which follows the point for a time.</summary>
    public void Show(SceneObject body, Vector3 point, float width, float time)
    {
        Object.Active = true;
        StopRoutines();
        Run(Follow(body, point, time));
        Trail.Clear();
        TweenWidth(width, BlendTime);
    }

    public void Hide() => TweenWidth(0, new Motion(BlendTime) { Done = () => Object.Active = false });

    IEnumerator<Wait> Follow(SceneObject body, Vector3 point, float time)
    {
        for (var elapsed = 0f; elapsed <= time; elapsed += World.Time.FrameTime)
        {
            Object.Position = body.PointToWorld(point);
            yield return Wait.Frame;
        }
    }

    void TweenWidth(float width, Motion motion)
    {
        _widthTween?.Stop();
        _widthTween = World.Tweens.Start(
            Trail,
            static trail => trail.WidthFactor,
            static (trail, now) => trail.WidthFactor = now,
            width,
            motion
        );
    }
}
