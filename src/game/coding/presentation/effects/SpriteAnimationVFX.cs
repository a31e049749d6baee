using System.Numerics;

namespace Zorvane;

/// <summary>
/// An effect that hides itself when it is over. Whatever plays by itself when it is shown can be on its object and below:
/// particles, or an animator whose clip calls <see cref="AnimationComplete"/> at its end.
/// </summary>
public sealed class SpriteAnimationVFX : BaseVFX
{
    /// <summary>Seconds after which it is over; 0 for one that goes on until it is stopped.</summary>
    public float Length;

    // Where it plays when it is played with a delay, be it 0.

    /// <summary>Leaves its parent and stays where it is in the world.</summary>
    public bool DeparentOnPlay;

    /// <summary>Has <see cref="DeparentScale"/> then.</summary>
    public bool ManualScaleOnDeparent;

    /// <summary>Goes before the main camera, with <see cref="DeparentScale"/>.</summary>
    public bool CenterOnPlay;

    /// <summary>From the main camera.</summary>
    public Vector3 PositionToCenter;
    public Vector3 DeparentScale = Vector3.One;

    /// <summary>Where it belongs, while it plays elsewhere.</summary>
    (SceneObject? Parent, Vector3 Position, Vector3 Scale)? _home;

    public bool Playing { get; private set; }

    protected override void OnStarted()
    {
        if (!Playing)
            Object.Active = false;
    }

    public override void Play()
    {
        Playing = true;
        Object.Active = true;
        PlaySFX();
        CancelCalls();
        if (Length > 0)
            CallLater(AnimationComplete, Length);
    }

    public override void Play(float delay)
    {
        Stop();
        World.Log.Info("Sprite Animation VFX --- play");
        Playing = true;
        CallLater(Begin, delay);
    }

    void Begin()
    {
        if (DeparentOnPlay || CenterOnPlay)
            _home = (Object.Parent, Object.LocalPosition, Object.LocalScale);
        if (DeparentOnPlay)
        {
            Object.SetParent(null);
            if (ManualScaleOnDeparent)
                Object.LocalScale = DeparentScale;
        }
        if (CenterOnPlay)
        {
            Object.SetParent(World.FindTagged("MainCamera"));
            (Object.LocalPosition, Object.LocalScale) = (PositionToCenter, DeparentScale);
        }
        Play();
    }

    public override void Stop()
    {
        CancelCalls();
        Playing = false;
        Object.Active = false;
        if (_home is not { } home)
            return;
        _home = null;
        if (home.Parent is { IsDestroyed: true })
        {
            Object.Destroy();
            return;
        }
        Object.SetParent(home.Parent);
        (Object.LocalPosition, Object.LocalScale) = (home.Position, home.Scale);
    }

    public void AnimationComplete() => Stop();
}
