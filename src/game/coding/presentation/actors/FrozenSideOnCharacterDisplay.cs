using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// Displays a walking hero who starts in an ice cube. Each zap under a <see cref="Zapper"/> melts one stage. A loop
/// fails if it leaves the hero partly thawed, and a zap too many fails at once.
/// </summary>
public sealed class FrozenSideOnCharacterDisplay : SideOnPlatformerCharacterDisplay
{
    /// <summary>Number of zaps that free the hero.</summary>
    public int FrozenAmount;
    public SceneObject? IceCube;

    /// <summary>Trigger of the cube's animator that makes the cube whole.</summary>
    public string IdleAnimation = "";

    /// <summary>Triggers of the cube's animator, indexed by the number of zaps still needed.</summary>
    public List<string> IceCubeAnimationsToPlay = [];
    public BaseVFX? ThawVFX;

    /// <summary>Number of zaps still needed.</summary>
    int _frozenAmount;
    Animator? _iceCubeAnimator;

    /// <summary>Number of zaps that the ghost still needs to leave its copy of the cube. It has no effect on a run.</summary>
    int _ghostFrozenAmount;

    Animator? GhostIceCube => IceCube is null ? null : _anim?.Object.Find(IceCube.Name)?.Get<Animator>();

    bool IsUnderZapper => World.Physics.Raycast(Object.Position, Vector3.UnitY)?.Object.Get<Zapper>() is not null;

    protected override void OnCreated()
    {
        base.OnCreated();
        _frozenAmount = FrozenAmount;
        var actor = (CharacterActor)_actor;
        actor.OnCharacterZap.Add(HandleCharacterZapped);
        actor.OnCharacterFall.Add(HandleCharacterFall);
        _anim?.Speed = 0;
        _iceCubeAnimator = IceCube?.Get<Animator>();
    }

    protected override void HandleReset(int section)
    {
        base.HandleReset(section);
        Trigger(ActorState.Idle);
        // A stopped animator keeps its triggers, and would play the last failure when the hero thaws.
        _anim?.ClearTrigger(Disappointed);
        // He freezes as he stands at the start. A transition would keep the pose of the last run, as it needs time.
        _anim?.Play("idle");
        _anim?.Speed = 0;
        foreach (var trigger in IceCubeAnimationsToPlay)
            _iceCubeAnimator?.ClearTrigger(trigger);
        _frozenAmount = FrozenAmount;
        _iceCubeAnimator?.Trigger(IdleAnimation);
        if (_ghostMode && _ghostFrozenAmount < FrozenAmount)
            GhostIceCube?.Trigger(IdleAnimation);
        _ghostFrozenAmount = FrozenAmount;
    }

    protected override void CreateGhost(bool createOnlyGhost)
    {
        base.CreateGhost(createOnlyGhost);
        _anim?.Speed = 0;
        _ghostFrozenAmount = FrozenAmount;
    }

    void HandleCharacterFall(Vector3 target, int cells, Action? next)
    {
        if (_anim is { Speed: 0 })
            PlaySFX(ActorState.AlternateLand);
    }

    void HandleCharacterZapped(Vector3 position, int cells, Action? next)
    {
        if (_ghostMode)
        {
            ThawGhost();
            return;
        }
        if (!IsUnderZapper)
        {
            _actor.ActorFailedInLoop();
            return;
        }
        StandStill();
        if (--_frozenAmount < 0)
        {
            _frozenAmount = FrozenAmount;
            _actor.ActorFailed();
        }
        _anim?.Speed = _frozenAmount == 0 ? 1 : 0;
        ShowIce();
        ThawVFX?.Play(0);
        if (_frozenAmount == 0)
            _actor.ResetActorFailedInLoop();
        else
            _actor.ActorFailedInLoop();
    }

    /// <summary>Melts the ghost's cube, so that the ghost walks on as the hero will.</summary>
    void ThawGhost()
    {
        if (_ghostFrozenAmount == 0 || !IsUnderZapper)
            return;
        StandStill();
        _ghostFrozenAmount--;
        if (_ghostFrozenAmount < IceCubeAnimationsToPlay.Count)
            GhostIceCube?.Trigger(IceCubeAnimationsToPlay[_ghostFrozenAmount]);
        _anim?.Speed = _ghostFrozenAmount == 0 ? 1 : 0;
    }

    /// <summary>Leaves only the idle animation pending, even while the animator is stopped.</summary>
    void StandStill()
    {
        Set(ActorState.Move, false);
        foreach (var state in (ReadOnlySpan<ActorState>)[ActorState.Move, ActorState.Land, ActorState.Fall])
            _anim?.ClearTrigger(Config.GetActorAnimation(state));
        _anim?.Trigger(Config.GetActorAnimation(ActorState.Idle));
    }

    void ShowIce()
    {
        if (_frozenAmount >= IceCubeAnimationsToPlay.Count)
            return;
        if (_frozenAmount >= 1)
            _iceCubeAnimator?.ClearTrigger(IceCubeAnimationsToPlay[_frozenAmount - 1]);
        _iceCubeAnimator?.Trigger(IceCubeAnimationsToPlay[_frozenAmount]);
    }
}
