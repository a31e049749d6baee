using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane;

/// <summary>
/// The visual side of an actor, on the same object: it moves that object and animates the model under it. In ghost mode
/// a copy of the model moves instead, and the real model stays where it was.
/// </summary>
/// <remarks>
/// The actor counts ticks on its own, so each movement must take as long as its event says. The actor depends on the
/// display only for an attack's timing and the end of a failure animation.
/// </remarks>
public abstract partial class AbstractCharacterDisplay : VelmoBehaviour
{
    /// <summary>Animator trigger for a run that fails without a collision.</summary>
    internal const string Disappointed = nameof(Disappointed);

    /// <summary>Seconds that the model is invisible during a teleport to a loop's start.</summary>
    protected const float TeleportHiddenSeconds = 0.4f;

    protected const float SoundFadeSeconds = 0.2f;

    /// <summary>Tolerance for rounding errors in distances and times.</summary>
    protected const float Rounding = 0.001f;

    /// <summary>Seconds that the actor stands still after failing.</summary>
    const float FailTime = 1;

    public ActorConfiguration Config = new();

    protected BaseActor _actor = null!;

    /// <summary>The model's animator, or the ghost's while in ghost mode. Null if there is no model.</summary>
    protected Animator? _anim;
    protected Collider? _collider;

    /// <summary>The model's original local position.</summary>
    protected Vector3 _originalPlayerPosition;

    protected float TimeStep => _actor.TimeStep;

    protected float CellHeight => _actor.CellHeight;

    /// <summary>False while the animator is frozen; no new animations or footsteps start then.</summary>
    protected bool CanAnimate => _anim is { Speed: > 0 };

    protected override void OnCreated()
    {
        _actor = Object.Require<BaseActor>();
        _actor.OnCreateGhost.Add(CreateGhost);
        _actor.OnRemoveGhost.Add(RemoveGhost);
        _actor.OnActorRewind.Add(Rewind);
        _collider = Object.Get<Collider>();
        _anim = FindAnimator();
        _originalPlayerPosition = _anim?.Object.LocalPosition ?? Vector3.Zero;
    }

    protected virtual Animator? FindAnimator() => Object.GetInChildren<Animator>(includeInactive: true);

    protected virtual void Rewind() => _anim?.Trigger("Idle");

    /// <summary>Returns the duration of the bounce back to a cell: one tick, less the part of a cell covered.</summary>
    protected float BounceSeconds(Vector3 target) =>
        TimeStep * MathF.Max(0, 1 - (Object.Position.X - target.X) / CellHeight);

    /// <summary>Returns true if a teleport goes back by a cell or more. Shorter ones aren't animated.</summary>
    protected bool IsLongTeleport(Vector3 target) => Object.Position.X - target.X >= CellHeight - Rounding;

    /// <summary>Shows disappointment unless a collision has dazed the actor, and calls back after a pause.</summary>
    protected void HoldAfterFailure(Action completed)
    {
        if (!_actor.HitObjectWhileMoving)
            _anim?.Trigger(Disappointed);
        Run(CallAfter(FailTime, completed));
    }

    protected static IEnumerator<Wait> CallAfter(float seconds, Action call)
    {
        yield return Wait.Seconds(seconds);
        call();
    }

    protected void Trigger(ActorState state)
    {
        if (CanAnimate)
            _anim!.Trigger(Config.GetActorAnimation(state));
    }

    protected void Set(ActorState state, bool on)
    {
        if (!on || CanAnimate)
            _anim?.Set(Config.GetActorAnimation(state), on);
    }

    protected static void Impact(HapticImpact strength) => Services.NativeUtils.Haptics.Impact(strength);

    /// <summary>Plays one of a state's sounds at random.</summary>
    protected virtual void PlaySFX(ActorState state, float delay = 0, float volume = 1)
    {
        if (Config.SFXData.GetActorSFX(state) is { Count: > 0 } sounds)
            Services.Sound.SFXChannel.Play(sounds.Random(), volume, delay: delay);
    }

    protected static void FadeOutSFX(List<string>? sounds)
    {
        foreach (var sound in sounds ?? [])
            Services.Sound.SFXChannel.FadeOutAndStop(sound, SoundFadeSeconds);
    }
}
