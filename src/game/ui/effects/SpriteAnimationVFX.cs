using System.Numerics;

namespace Zorvane;

/// <summary>
/// An effect that activates its object while it plays. The object and its descendants can hold anything that starts
/// when activated: particles, or an animator whose clip calls <see cref="AnimationComplete"/> at its end.
/// </summary>
public sealed class SpriteAnimationVFX : BaseVFX
{
    /// <summary>Seconds after which the effect stops itself; 0 to play until stopped.</summary>
    public float Length;

    // The following options apply only to Play(delay), even with a delay of 0.

    /// <summary>If true, the effect leaves its parent while playing and keeps its world position.</summary>
    public bool DeparentOnPlay;

    /// <summary>If true, a deparented effect takes <see cref="DeparentScale"/> as its scale.</summary>
    public bool ManualScaleOnDeparent;

    /// <summary>If true, the effect plays as a child of the main camera, with <see cref="DeparentScale"/>.</summary>
    public bool CenterOnPlay;

    /// <summary>Position relative to the main camera, for <see cref="CenterOnPlay"/>.</summary>
    public Vector3 PositionToCenter;
    public Vector3 DeparentScale = Vector3.One;

    /// <summary>The parent and local transform to restore after the effect has played under another parent.</summary>
    (SceneObject? Parent, Vector3 Position, Vector3 Scale)? _original;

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
            _original = (Object.Parent, Object.LocalPosition, Object.LocalScale);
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
        if (_original is not { } original)
            return;
        _original = null;
        if (original.Parent is { IsDestroyed: true })
        {
            Object.Destroy();
            return;
        }
        Object.SetParent(original.Parent);
        (Object.LocalPosition, Object.LocalScale) = (original.Position, original.Scale);
    }

    public void AnimationComplete() => Stop();
}
