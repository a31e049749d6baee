using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// Shows the walking hero: it moves him from cell to cell in the time that his steps take, and says so to his animator,
/// the loudspeaker, the effects and the hand that holds the device.
/// </summary>
public class SideOnPlatformerCharacterDisplay : AbstractCharacterDisplay
{
    /// <summary>Seconds on the ground before a jump leaves it.</summary>
    const float JumpDelay = 0.5f;

    /// <summary>Steps of a jump over two rows.</summary>
    const int SuperJump = 3;

    /// <summary>A fall of two rows or more takes this part of the time that its steps have; the rest is for the landing.</summary>
    const float LongFall = 0.4f;

    /// <summary>World units from which on he is seen falling.</summary>
    const float LeastFall = 1;

    /// <summary>Seconds that he takes at most for a row that he loses while he walks on.</summary>
    const float FallWhileMoving = 0.2f;

    /// <summary>Seconds that a failed hero stands still.</summary>
    const float FailTime = 1;

    /// <summary>Seconds that he is gone on a long way back.</summary>
    const float TeleportHidden = 0.4f;

    const float SoundFade = 0.2f;

    /// <summary>Less than this share of a cell, or of a second, is rounding.</summary>
    const float Rounding = 0.001f;

    /// <summary>The animator's pace of walking.</summary>
    internal const string SpeedMultiplier = nameof(SpeedMultiplier);

    /// <summary>The animator's flag for a jump that hasn't arrived yet.</summary>
    internal const string InTheAir = nameof(InTheAir);

    /// <summary>Its trigger for a run that fails without a bump.</summary>
    internal const string Disappointed = nameof(Disappointed);

    public ActorConfiguration Config = new();

    public BaseVFX? ImpactVFX;

    /// <summary>For a jump over two rows.</summary>
    public BaseVFX? PowerupVFX;
    public BaseVFX? AttackVFX;

    /// <summary>Where a long way back begins.</summary>
    public BaseVFX? TeleportInVFX;

    /// <summary>Where it ends.</summary>
    public BaseVFX? TeleportOutVFX;
    public BaseVFX? ResizeVFX;
    public BaseVFX? CelebrationVFX;

    Tween? _moveTween;
    Tween? _fallTween;
    Tween? _bounceTween;
    Vector3 _initialScale;
    float _speedModifier = 1;

    /// <summary>Moves since he last stood still.</summary>
    int _stepCount;

    float TimeStep => _actor.TimeStep;

    float CellHeight => _actor.CellHeight;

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
        FadeOutSFX(Config.SFXData.GetActorSFX(ActorState.Move));
        SetSpeed(1);
        if (_anim is null)
            return;
        _anim.Speed = 1;
        _anim.Object.LocalPosition = _originalPlayerPosition;
    }

    /// <summary>Drops whatever he is in the middle of.</summary>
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

    /// <summary>One a cell. A large hero takes fewer, and a very large one only with every second move.</summary>
    void PlayFootsteps(int cells)
    {
        var size = _actor.CurrentScaleModifier;
        if (!IsAwake || (size > 2 && _stepCount % 2 == 1))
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

    /// <summary>A fall that has no time left ends where it leads to.</summary>
    void EndFall() => _fallTween?.Stop(complete: true);

    void HandleOnCharacterMoveFail(Vector3 target, Collidable? hitItem, Action callback)
    {
        var gone = (Object.Position.X - target.X) / CellHeight;
        World.Tweens.Stop(Object);
        hitItem?.Collision();
        if (!_ghostMode)
            ImpactVFX?.Play();
        PlaySFX(ActorState.Impact);
        Impact(HapticImpact.Heavy);
        StopWalking();
        Trigger(ActorState.Impact);
        var seconds = TimeStep * MathF.Max(0, 1 - gone);
        _bounceTween = Object.MoveTo(target, new Motion(seconds, Ease.Linear) { Done = callback });
    }

    void HandleCharacterFallWhileMoving(Vector3 target, int cells, Action? next)
    {
        _fallTween?.Stop();
        var seconds = MathF.Min(_moveTween?.Remaining ?? 0, FallWhileMoving * cells);
        _fallTween = Object.MoveYTo(target.Y, new Motion(seconds > 0 ? seconds : TimeStep * cells, Ease.InQuad));
    }

    void HandleOnCharacterFall(Vector3 target, int rows, Action? next)
    {
        _moveTween?.Stop();
        var way = Object.Position.Y - target.Y;
        if (way <= LeastFall)
        {
            if (MathF.Abs(way) <= Rounding)
                return;
            // The ground is a little lower here, or higher.
            Trigger(ActorState.Land);
            _fallTween = Object.MoveYTo(target.Y, new Motion(FallWhileMoving, Ease.InQuad));
            return;
        }
        var cells = way / CellHeight;
        var steps = MathF.Ceiling(cells - Rounding);
        var seconds = cells * TimeStep * (steps >= 2 ? LongFall : 1);
        var pause = TimeStep * steps - seconds;
        StopWalking();
        Set(ActorState.Fall, true);
        _fallTween = Object.MoveYTo(target.Y, new Motion(seconds, Ease.InQuad) { Done = () => Land(pause) });
    }

    /// <param name="pause">Seconds until he goes on; the longer, the harder he has come down.</param>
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
        if (cells == SuperJump && !_ghostMode)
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
        // He still bounces back from what he has run into.
        if (_bounceTween is not { IsRunning: true })
            World.Tweens.Stop(Object);
        if (!_actor.HitObjectWhileMoving)
            _anim?.Trigger(Disappointed);
        Run(CallAfter(FailTime, completed));
    }

    static IEnumerator<Wait> CallAfter(float seconds, Action call)
    {
        yield return Wait.Seconds(seconds);
        call();
    }

    /// <summary>He stands, or comes down first.</summary>
    void HandleActorStopped()
    {
        StopWalking();
        _moveTween?.Stop();
    }

    void HandleCharacterTeleport(Vector3 target, int cells, Action? next)
    {
        if (Object.Position.X - target.X < CellHeight - Rounding)
        {
            Object.Position = target;
            return;
        }
        TeleportInVFX?.Play();
        Run(Teleport(target, (TimeStep * cells - TeleportHidden) / 2));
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
        yield return Wait.Seconds(TeleportHidden);
        ShowModel(true);
        Object.Position = target;
    }

    /// <summary>His feet stay where they are.</summary>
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
        SetSpeed(size == 1 ? 1 : 1 / (size * 0.6f));
        if (animate && !_ghostMode)
            ResizeVFX?.Play();
    }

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

    /// <summary>Stops in the middle of whatever he does, and goes on with it.</summary>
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

    /// <summary>Frozen, he begins nothing new.</summary>
    bool IsAwake => _anim is { Speed: > 0 };

    void Trigger(ActorState state)
    {
        if (IsAwake)
            _anim!.Trigger(Config.GetActorAnimation(state));
    }

    void Set(ActorState state, bool on)
    {
        if (!on || IsAwake)
            _anim?.Set(Config.GetActorAnimation(state), on);
    }

    static void Impact(HapticImpact strength) => Services.NativeUtils.Haptics.Impact(strength);

    void PlaySFX(ActorState state, float delay = 0) => PlaySFX(Config.SFXData.GetActorSFX(state), delay);

    /// <summary>One of the sounds, by chance.</summary>
    protected static void PlaySFX(List<string>? sounds, float delay)
    {
        if (sounds is { Count: > 0 })
            Services.Sound.SFXChannel.Play(sounds.Random(), delay: delay);
    }

    protected static void FadeOutSFX(List<string>? sounds)
    {
        foreach (var sound in sounds ?? [])
            Services.Sound.SFXChannel.FadeOutAndStop(sound, SoundFade);
    }
}
