using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Zorvane.Instructions;

namespace Zorvane;

/// <summary>
/// Displays the walking hero: moves it from cell to cell in time with the actor's ticks, and plays its animations,
/// sounds, effects and haptics.
/// </summary>
public class SideOnPlatformerCharacterDisplay : AbstractCharacterDisplay
{
    /// <summary>Seconds between the start of a jump and the take-off.</summary>
    const float JumpDelay = 0.5f;

    /// <summary>Duration in ticks that identifies a two-row jump.</summary>
    const int SuperJumpTicks = 3;

    /// <summary>
    /// Fraction of the normal fall time used for a fall of two or more rows. The rest is spent landing.
    /// </summary>
    const float LongFallFactor = 0.4f;

    /// <summary>Drops of up to this many world units don't play the fall animation.</summary>
    const float MinFallDistance = 1;

    /// <summary>Maximum seconds per row for a fall in the middle of a move.</summary>
    const float QuickFallSeconds = 0.2f;

    /// <summary>Animator parameter for the speed of the walk cycle.</summary>
    internal const string SpeedMultiplier = nameof(SpeedMultiplier);

    /// <summary>Animator flag that is true until a jump reaches its target.</summary>
    internal const string InTheAir = nameof(InTheAir);

    public BaseVFX? ImpactVFX;

    /// <summary>Effect for a two-row jump.</summary>
    public BaseVFX? PowerupVFX;
    public BaseVFX? AttackVFX;

    /// <summary>Effect at the position that a teleport leaves.</summary>
    public BaseVFX? TeleportInVFX;

    /// <summary>Effect at the position where a teleport arrives.</summary>
    public BaseVFX? TeleportOutVFX;
    public BaseVFX? ResizeVFX;
    public BaseVFX? CelebrationVFX;

    Tween? _moveTween;
    Tween? _fallTween;
    Tween? _bounceTween;
    Vector3 _initialScale;
    float _speedModifier = 1;

    /// <summary>Number of moves since the hero last stood still.</summary>
    int _stepCount;

    protected override void OnCreated()
    {
        base.OnCreated();
        _initialScale = Object.LocalScale;
        var actor = (CharacterActor)_actor;
        actor.OnCharacterReset.Add(HandleReset);
        actor.OnCharacterMove.Add(HandleOnCharacterMove);
        actor.OnCharacterMoveFail.Add(HandleOnCharacterMoveFail);
        actor.OnCharacterFall.Add(HandleOnCharacterFall);
        actor.OnCharacterJump.Add(HandleOnCharacterJump);
        actor.OnCharacterJumpFail.Add(HandleJumpFail);
        actor.OnCharacterAttack.Add(HandleCharacterAttack);
        actor.OnCharacterWait.Add(HandleCharacterWait);
        actor.OnCharacterFail.Add(HandleCharacterFailed);
        actor.OnCharacterSuccess.Add(StopWalking);
        actor.OnCharacterFallWhileMoving.Add(HandleCharacterFallWhileMoving);
        actor.OnCharacterTeleport.Add(HandleCharacterTeleport);
        actor.OnCharacterResize.Add(HandleCharacterResize);
        actor.OnCharacterMovedWithPlatform.Add(HandleOnCharacterMovedWithPlatform);
        actor.OnActorStopped.Add(HandleActorStopped);
        actor.OnActorCelebrate.Add(HandleActorCelebrate);
        actor.OnEasterEggUnlocked.Add(HandleEasterEggUnlocked);
        actor.OnActorRewind.Add(StopMoving);
    }

    protected virtual void HandleReset(int section)
    {
        StopMoving();
        StopWalking();
        // Loading it during a run would delay a frame.
        if (World.Find<GridManager>()?.LevelUses(InstructionManifest.GrowInstruction) == true)
            LoadGiantAtlas();
        FadeOutSFX(Config.SFXData.GetActorSFX(ActorState.Move));
        SetSpeed(1);
        if (_anim is null)
            return;
        _anim.Speed = 1;
        _anim.Object.LocalPosition = _originalPlayerPosition;
    }

    /// <summary>Cancels the hero's tweens and routines, and makes the model visible.</summary>
    void StopMoving()
    {
        World.Tweens.Stop(Object);
        if (_anim is not null)
            World.Tweens.Stop(_anim.Object);
        StopRoutines();
        Set(ActorState.Fall, false);
        ShowModel(true);
    }

    void ShowModel(bool shown)
    {
        if (_anim?.Object.Get<Drawable>() is { } model)
            model.Enabled = shown;
    }

    void StopWalking()
    {
        Set(ActorState.Move, false);
        _stepCount = 0;
    }

    void HandleOnCharacterMove(Vector3 target, int cells, Action? next)
    {
        EndFall();
        _moveTween = Object.MoveXTo(target.X, new Motion(TimeStep * cells, Ease.Linear));
        Set(ActorState.Fall, false);
        Set(ActorState.Move, true);
        PlayFootsteps(cells);
        _stepCount++;
    }

    /// <summary>
    /// Plays one footstep per cell, divided by the hero's size. Above double size, every second move is silent.
    /// </summary>
    void PlayFootsteps(int cells)
    {
        var size = _actor.CurrentScaleModifier;
        if (!CanAnimate || (size > 2 && _stepCount % 2 == 1))
            return;
        for (var i = 0; i < MathF.Ceiling(cells / size); i++)
            PlaySFX(ActorState.Move, TimeStep * i / _speedModifier);
    }

    void HandleOnCharacterMovedWithPlatform(Vector3 target, int cells, Action? next)
    {
        EndFall();
        Object.MoveYTo(target.Y, new Motion(TimeStep * cells, Ease.InOutQuad));
        Set(ActorState.Fall, false);
        Set(ActorState.Move, true);
    }

    /// <summary>Completes a running fall at once, placing the hero at the fall's target height.</summary>
    void EndFall() => _fallTween?.Stop(complete: true);

    void HandleOnCharacterMoveFail(Vector3 target, Collidable? hitItem, Action callback)
    {
        World.Tweens.Stop(Object);
        hitItem?.Collision();
        if (!_ghostMode)
            ImpactVFX?.Play();
        PlaySFX(ActorState.Impact);
        Impact(HapticImpact.Heavy);
        StopWalking();
        Trigger(ActorState.Impact);
        _bounceTween = Object.MoveTo(target, new Motion(BounceSeconds(target), Ease.Linear) { Done = callback });
    }

    void HandleCharacterFallWhileMoving(Vector3 target, int cells, Action? next)
    {
        _fallTween?.Stop();
        var seconds = MathF.Min(_moveTween?.Remaining ?? 0, QuickFallSeconds * cells);
        _fallTween = Object.MoveYTo(target.Y, new Motion(seconds > 0 ? seconds : TimeStep * cells, Ease.InQuad));
    }

    void HandleOnCharacterFall(Vector3 target, int rows, Action? next)
    {
        _moveTween?.Stop();
        var drop = Object.Position.Y - target.Y;
        if (drop <= MinFallDistance)
        {
            if (MathF.Abs(drop) <= Rounding)
                return;
            // The ground is only slightly lower or higher here.
            Trigger(ActorState.Land);
            _fallTween = Object.MoveYTo(target.Y, new Motion(QuickFallSeconds, Ease.InQuad));
            return;
        }
        var cells = drop / CellHeight;
        var steps = MathF.Ceiling(cells - Rounding);
        var seconds = cells * TimeStep * (steps >= 2 ? LongFallFactor : 1);
        var pause = TimeStep * steps - seconds;
        StopWalking();
        Set(ActorState.Fall, true);
        _fallTween = Object.MoveYTo(target.Y, new Motion(seconds, Ease.InQuad) { Done = () => Land(pause) });
    }

    /// <summary>Plays the landing animation, and for a hard landing also a sound and a haptic pulse.</summary>
    /// <param name="pause">Seconds until the next action. A longer pause means a harder landing.</param>
    void Land(float pause)
    {
        Set(ActorState.Fall, false);
        Trigger(ActorState.Land);
        if (pause <= Rounding)
            return;
        PlaySFX(ActorState.Land);
        Impact(pause > 0.3f ? HapticImpact.Heavy : HapticImpact.Medium);
    }

    void HandleOnCharacterJump(Vector3 target, int cells, Action? next)
    {
        var seconds = MathF.Max(TimeStep * cells - JumpDelay, JumpDelay);
        if (cells == SuperJumpTicks && !_ghostMode)
        {
            PlaySFX(ActorState.MoveSpecial, JumpDelay);
            PowerupVFX?.Play(Config.AttackDelayBeforeVFXStarts);
        }
        PlaySFX(ActorState.Jump, JumpDelay);
        Object.MoveYTo(target.Y, new Motion(seconds, Config.JumpCurveY) { Delay = JumpDelay });
        Object.MoveXTo(target.X, new Motion(seconds, Config.JumpCurveX) { Delay = JumpDelay, Done = Arrive });
        _anim?.Set(InTheAir, true);
        StopWalking();
        Trigger(ActorState.Jump);
    }

    void Arrive() => _anim?.Set(InTheAir, false);

    /// <summary>Moves the hero half-way to the target and higher than it, and then onto it.</summary>
    void HandleJumpFail(Vector3 target, Collidable? hitItem, Action callback)
    {
        World.Tweens.Stop(Object);
        var way = target - Object.Position;
        var (bounce, settle) = (new Motion(0.2f, Ease.OutQuad), new Motion(0.1f, Ease.InQuad));
        Object.MoveXTo(target.X - way.X / 2, bounce with { Done = () => Object.MoveXTo(target.X, settle) });
        Object.MoveYTo(
            target.Y + way.Y / 4,
            bounce with
            {
                Done = () => Object.MoveYTo(target.Y, settle with { Done = callback }),
            }
        );
        Trigger(ActorState.Impact);
        PlaySFX(ActorState.Impact);
    }

    void HandleCharacterWait(Vector3 position, int cells, Action? next) => StopWalking();

    void HandleCharacterAttack(Vector3 target, Action<int> takeSteps, Action destroyBlock)
    {
        StopWalking();
        Trigger(ActorState.Attack);
        PlaySFX(ActorState.Attack, Config.AttackDelayBeforeMovingIntoAttack);
        takeSteps(Config.AttackLengthTimeSteps);
        if (_ghostMode)
            return;
        AttackVFX?.Play(Config.AttackDelayBeforeVFXStarts);
        Run(CallAfter(Config.AttackDelayBeforeComplete, destroyBlock));
    }

    void HandleCharacterFailed(Action completed)
    {
        StopWalking();
        // Let a bounce from a collision finish.
        if (_bounceTween is not { IsRunning: true })
            World.Tweens.Stop(Object);
        HoldAfterFailure(completed);
    }

    /// <summary>Stops the walk but lets a running fall finish.</summary>
    void HandleActorStopped()
    {
        StopWalking();
        _moveTween?.Stop();
    }

    void HandleCharacterTeleport(Vector3 target, int cells, Action? next)
    {
        if (!IsLongTeleport(target))
        {
            Object.Position = target;
            return;
        }
        TeleportInVFX?.Play();
        Run(Teleport(target, (TimeStep * cells - TeleportHiddenSeconds) / 2));
    }

    IEnumerator<Wait> Teleport(Vector3 target, float delay)
    {
        if (TeleportOutVFX is { } effect)
        {
            effect.Play(Config.DelayBeforeTeleportVFXStarts);
            effect.Object.Position = target;
        }
        yield return Wait.Seconds(delay);
        ShowModel(false);
        yield return Wait.Seconds(TeleportHiddenSeconds);
        ShowModel(true);
        Object.Position = target;
    }

    /// <summary>Scales the hero, keeping its feet on the ground.</summary>
    void HandleCharacterResize(Vector3 scale, int cells, Action? next, bool animate)
    {
        var size = scale.X;
        var motion = new Motion(animate ? TimeStep * cells : 0, Ease.InOutQuad);
        var height = _originalPlayerPosition.Y / size;
        StopWalking();
        Object.ScaleTo(_initialScale * size, motion);
        _anim?.Object.MoveLocalYTo(height, motion);
        if (_collider is BoxCollider box)
            box.Center = box.Center with { Y = 0.5f + height };
        if (size > 1)
            Object.GetInChildren<Character>()?.ChangeAtlas(LoadGiantAtlas());
        SetSpeed(size == 1 ? 1 : 1 / (size * 0.6f));
        // With a delay, even of 0, it starts afresh if it is still playing.
        if (animate && !_ghostMode)
            ResizeVFX?.Play(0);
    }

    Atlas LoadGiantAtlas() => HeroArt.GiantAtlas(Heroes.ArtName(_actor.Character));

    void SetSpeed(float speed)
    {
        _speedModifier = speed;
        _anim?.Set(SpeedMultiplier, speed);
    }

    void HandleActorCelebrate()
    {
        StopWalking();
        Trigger(ActorState.Celebrate);
        PlaySFX(ActorState.Celebrate);
        CelebrationVFX?.Play();
    }

    void HandleEasterEggUnlocked(Vector3 position, int cells, Action? next) =>
        Run(CelebrateEasterEgg(TimeStep * cells));

    /// <summary>Pauses the hero's movement, plays the celebration, and then resumes the movement.</summary>
    IEnumerator<Wait> CelebrateEasterEgg(float seconds)
    {
        World.Tweens.Pause(Object);
        Trigger(ActorState.Celebrate);
        Set(ActorState.Fall, false);
        StopWalking();
        yield return Wait.Seconds(seconds);
        World.Tweens.Pause(Object, paused: false);
        if (_moveTween is { IsRunning: true })
            Set(ActorState.Move, true);
    }
}
