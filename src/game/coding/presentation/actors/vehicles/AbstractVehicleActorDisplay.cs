using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// Base class of the displays of a <see cref="VehicleActor"/>. It moves the object in time with the actor's ticks; each
/// kind adds its own animations and sounds.
/// </summary>
public abstract class AbstractVehicleActorDisplay : AbstractCharacterDisplay
{
    const float LungeSeconds = 0.2f;
    const float CloneGrowSeconds = 0.5f;

    public BaseVFX? ImpactVFX;
    public BaseVFX? AttackVFX;

    /// <summary>Effect at the position that a teleport leaves.</summary>
    public BaseVFX? TeleportInVFX;

    /// <summary>Effect at the position where a teleport arrives.</summary>
    public BaseVFX? TeleportOutVFX;

    /// <summary>Effect for the entrance of a clone.</summary>
    public BaseVFX? CloneVFX;
    public BaseVFX? CelebrationVFX;

    Tween? _bounceTween;

    protected override void OnCreated()
    {
        base.OnCreated();
        if (_actor is not VehicleActor actor)
            throw new InvalidOperationException(
                $"{this} needs a {nameof(VehicleActor)}, not a {_actor.GetType().Name}"
            );
        actor.OnVehicleReset.Add(HandleReset);
        actor.OnVehicleMove.Add(HandleOnCharacterMove);
        actor.OnVehicleBoost.Add(HandleOnCharacterBoost);
        actor.OnVehicleMoveFail.Add(HandleOnCharacterMoveFail);
        actor.OnVehicleWait.Add(HandleCharacterWait);
        actor.OnVehicleAttack.Add(HandleCharacterAttack);
        actor.OnVehicleFail.Add(HandleCharacterFailed);
        actor.OnVehicleSuccess.Add(HandleCharacterSuccess);
        actor.OnVehicleTeleport.Add(HandleCharacterTeleport);
        actor.OnVehicleSpawnedFromClone.Add(HandleVehicleCloned);
        actor.OnActorCelebrate.Add(HandleActorCelebrate);
        actor.OnEasterEggUnlocked.Add(HandleEasterEggUnlocked);
        actor.OnActorRewind.Add(HandleActorRewind);
        actor.OnActorStopped.Add(HandleActorStopped);
    }

    /// <summary>A looping move sound would outlive a level that is left in the middle of a run.</summary>
    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (Services.Sound.Exists())
            FadeOutMoveSound();
    }

    protected virtual void HandleReset()
    {
        // A clone is reset while it is still growing.
        if (!_actor.IsClone)
            World.Tweens.Stop(Object);
        CancelRoutines();
        // The rewind ends at its first sample, in which the actor may already have been tilted.
        Object.LocalRotation = Quaternion.Identity;
        StopMoveAnimation();
        FadeOutMoveSound();
    }

    protected virtual void HandleOnCharacterMove(Vector3 target, int spacesToMoveThrough, Action? callback)
    {
        if (IsInAnotherRow(target))
            ChangeRow(target, timeScale: 1);
        else
            Object.MoveTo(target, new Motion(TimeStep * spacesToMoveThrough, Ease.Linear));
    }

    /// <summary>Moves at twice the speed.</summary>
    protected virtual void HandleOnCharacterBoost(Vector3 target, int spacesToMoveThrough, Action? callback)
    {
        if (IsInAnotherRow(target))
            ChangeRow(target, timeScale: 0.5f);
        else
            Object.MoveTo(target, new Motion(TimeStep * (spacesToMoveThrough / 2), Ease.Linear));
    }

    protected bool IsInAnotherRow(Vector3 target) => MathF.Abs(target.Y - Object.Position.Y) > Rounding;

    /// <summary>Moves to a cell in another row, tilting towards it and back.</summary>
    void ChangeRow(Vector3 target, float timeScale)
    {
        var tilt = new Vector3(0, 0, (target.Y - Object.Position.Y) * Config.RotationAngleDamper);
        Object.TurnTo(tilt, new Motion(Config.RotationSpeed, Ease.InOutQuad));
        Object.TurnTo(
            Vector3.Zero,
            new Motion(Config.RotationSpeed, Config.RotationCurve) { Delay = Config.RotationSpeed }
        );
        var seconds = TimeStep * timeScale;
        Object.MoveYTo(target.Y, new Motion(seconds, Config.JumpCurveY) { Delay = Config.MoveUpDelay * timeScale });
        Object.MoveXTo(target.X, new Motion(seconds, Ease.Linear) { Delay = Config.MoveAcrossDelay * timeScale });
    }

    void HandleOnCharacterMoveFail(Vector3 target, Collidable? collidable, Action callback)
    {
        World.Tweens.Stop(Object);
        ShowCollision(collidable);
        PlaySFX(ActorState.Impact);
        Impact(HapticImpact.Heavy);
        FadeOutMoveSound();
        Trigger(ActorState.Impact);
        var bounce = new Motion(BounceSeconds(target), Ease.Linear);
        Object.TurnTo(Vector3.Zero, bounce);
        _bounceTween = Object.MoveTo(target, bounce);
    }

    /// <summary>Plays the obstacle's reaction and the impact effect.</summary>
    protected virtual void ShowCollision(Collidable? collidable)
    {
        if (_ghostMode)
            return;
        collidable?.Collision();
        ImpactVFX?.Play();
    }

    protected virtual void HandleCharacterWait(Vector3 target, int spacesToMoveThrough, Action? callback) { }

    protected virtual void HandleCharacterAttack(Vector3 target, Action<int> callback, Action destroyItem)
    {
        Trigger(ActorState.Attack);
        FadeOutMoveSound();
        callback(Config.AttackLengthTimeSteps);
        PlaySFX(ActorState.Attack, AttackSoundDelay);
        if (_ghostMode)
            return;
        AttackVFX?.Play(Config.AttackDelayBeforeVFXStarts);
        Run(CallAfter(Config.AttackDelayBeforeComplete, destroyItem));
    }

    protected virtual float AttackSoundDelay => Config.AttackDelayBeforeMovingIntoAttack;

    /// <summary>Moves up to the attacked block. The next move starts from there.</summary>
    protected void Lunge(Vector3 target) =>
        Object.MoveXTo(
            target.X,
            new Motion(LungeSeconds, Ease.InOutQuad) { Delay = Config.AttackDelayBeforeMovingIntoAttack }
        );

    void HandleCharacterFailed(Action callback)
    {
        // Let a bounce finish, or the actor would stay stuck in the obstacle.
        if (_bounceTween is not { IsRunning: true })
            World.Tweens.Stop(Object);
        StopMoveAnimation();
        FadeOutMoveSound();
        HoldAfterFailure(callback);
    }

    protected virtual void HandleCharacterSuccess() { }

    void HandleActorStopped() => StopMoveAnimation();

    protected virtual void HandleActorCelebrate()
    {
        FadeOutMoveSound();
        Trigger(ActorState.Celebrate);
        PlaySFX(ActorState.Celebrate);
        CelebrationVFX?.Play();
    }

    void HandleEasterEggUnlocked(Vector3 target, int spacesToMoveThrough, Action? callback) =>
        Run(PlayEasterEggSuccess(spacesToMoveThrough));

    /// <summary>Interrupts the current move for a celebration of this many ticks.</summary>
    protected virtual IEnumerator<Wait> PlayEasterEggSuccess(int time)
    {
        World.Tweens.Pause(Object);
        Trigger(ActorState.Celebrate);
        FadeOutMoveSound();
        yield return Wait.Seconds(TimeStep * time);
        World.Tweens.Pause(Object, paused: false);
    }

    void HandleCharacterTeleport(Vector3 target, int spacesToMoveThrough, Action? callback)
    {
        if (!IsLongTeleport(target))
        {
            Object.Position = target;
            return;
        }
        TeleportInVFX?.Play();
        Run(AnimateTeleport(target, TimeStep * spacesToMoveThrough));
    }

    /// <summary>Hides the model in the middle of the teleport, and shows it again at the target.</summary>
    protected virtual IEnumerator<Wait> AnimateTeleport(Vector3 target, float seconds)
    {
        if (TeleportOutVFX is { } effect)
        {
            effect.Play(Config.DelayBeforeTeleportVFXStarts);
            effect.Object.Position = target;
        }
        yield return Wait.Seconds((seconds - TeleportHiddenSeconds) / 2);
        HideForTeleport(target);
        yield return Wait.Seconds(TeleportHiddenSeconds);
        ShowModel(true);
        Object.Position = target;
    }

    protected virtual void HideForTeleport(Vector3 target) => ShowModel(false);

    void ShowModel(bool shown)
    {
        if (_anim is not null)
            _anim.Object.Active = shown;
    }

    protected virtual void HandleVehicleCloned(Vector3 target, int spacesToMoveThrough, Action? callback)
    {
        CloneVFX?.Play();
        Object.LocalScale = Vector3.Zero;
        Object.ScaleTo(LevelArt.CellSize, new Motion(CloneGrowSeconds, Ease.OutBack));
    }

    void HandleActorRewind()
    {
        World.Tweens.Stop(Object);
        CancelRoutines();
    }

    /// <summary>Cancels a pending hit or teleport, which must not reach into the next run.</summary>
    void CancelRoutines()
    {
        StopRoutines();
        ShowModel(true);
    }

    protected void StopMoveAnimation() => Set(ActorState.Move, false);

    protected virtual void FadeOutMoveSound() => FadeOutSFX(Config.SFXData.GetActorSFX(ActorState.Move));

    /// <summary>Plays one of a state's sounds, unless the actor is a ghost.</summary>
    protected override void PlaySFX(ActorState state, float delay = 0, float volume = 1)
    {
        if (!IsSilent)
            base.PlaySFX(state, delay, volume);
    }

    protected virtual bool IsSilent => _ghostMode;

    protected void FadeInMoveSound(float volume, bool loop)
    {
        if (!IsSilent && Config.SFXData.GetActorSFX(ActorState.Move) is { Count: > 0 } sounds)
            Services.Sound.SFXChannel.FadeInAndPlay(sounds.Random(), SoundFadeSeconds, volume, loop);
    }
}
