using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Core.Actors;

/// <summary>
/// The walking hero of levels seen from the side. Each operation is one action: it changes the hero's cell, tells the
/// display, and takes as many ticks as the display needs to show it.
/// </summary>
public sealed partial class CharacterActor : BaseActor
{
    /// <summary>For each section the sizes that the hero begins it larger, or smaller when below 0.</summary>
    public List<int> ResizeAmountPerSection = [];

    /// <summary>Takes the place of the cells' height in the places that it moves to; 0 for none.</summary>
    public float OverrideY;

    readonly List<Hit> _below = [];

    /// <summary>After a collision, until the next reset.</summary>
    bool _stopTick;

    Vector3? _initialScale;

    public ActorSectionEvent OnCharacterReset { get; } = new();
    public ActorEvent OnCharacterMove { get; } = new();
    public ActorEvent OnCharacterMovedWithPlatform { get; } = new();
    public ActorEvent OnCharacterTeleport { get; } = new();
    public ActorCollisionEvent OnCharacterMoveFail { get; } = new();
    public ActorEvent OnCharacterJump { get; } = new();
    public ActorEvent OnCharacterWait { get; } = new();
    public ActorDualCallbackkEvent OnCharacterAttack { get; } = new();
    public ActorEvent OnCharacterFall { get; } = new();
    public ActorEvent OnCharacterFallWhileMoving { get; } = new();
    public ActorEventOptionalAnimations OnCharacterResize { get; } = new();
    public ActorEvent OnCharacterZap { get; } = new();
    public ActorCallbackEvent OnCharacterFail { get; } = new();
    public Signal OnCharacterSuccess { get; } = new();

    public override void Reset()
    {
        base.Reset();
        var section = _gridManager!.CurrentSection;
        OnCharacterReset.Raise(section);
        _stopTick = false;
        _lastCollidedObject = null;
        Object.LocalScale = _initialScale ??= Object.LocalScale;
        var sizes = ResizeAmountPerSection.ElementAtOrDefault(section);
        for (var i = 0; i < Math.Abs(sizes); i++)
            Resize(Math.Sign(sizes), animate: false);
    }

    public override void Tick()
    {
        if (!_stopTick)
            base.Tick();
    }

    public override bool OnLastTick() => _timeForAction < TimeStep;

    public override void RunQueue()
    {
        CanFall = true;
        base.RunQueue();
    }

    /// <summary>Steps that a move takes longer when it ends on an egg.</summary>
    int StepsForEasterEgg => CheckForEasterEgg() ? 2 : 0;

    Vector3 Target
    {
        get
        {
            var position = _gridManager!.GetCellPosition(_x, _y);
            return OverrideY == 0 ? position : position with { Y = OverrideY };
        }
    }

    public override void Move(int xDir, int yDir)
    {
        if (StageComplete)
            return;
        CanFall = true;
        _x += xDir;
        _y += yDir;
        if (_y < 0 || _y >= _gridManager!.Rows)
        {
            ActorFailed();
            return;
        }
        // Down takes as long as up, or it would be there at once.
        var steps = xDir + Math.Abs(yDir);
        OnCharacterMove.Raise(Target, steps, RunQueue);
        TakeSteps(steps + StepsForEasterEgg);
    }

    /// <summary>Rides the platform on which it stands; fails without one, and at the ends of the column.</summary>
    public override void MoveWithPlatform(int xDir, int yDir)
    {
        if (StageComplete || Failed)
            return;
        CanFall = false;
        _ignoreMovementCollisions = true;
        Animating = true;
        World.Physics.Ray(Object.Position + new Vector3(0, CellHeight, 0), -Vector3.UnitY, _below);
        var isOnPlatform = _below.Exists(static hit => hit.Object.Get<ExtendablePlatform>() is not null);
        if (isOnPlatform)
        {
            _x += xDir;
            _y += yDir;
        }
        if (!isOnPlatform || _y <= 0 || _y >= _gridManager!.Rows)
        {
            ClearQueue();
            ActorFailed();
            return;
        }
        var steps = xDir + Math.Abs(yDir);
        OnCharacterMovedWithPlatform.Raise(Target, steps, RunQueue);
        TakeSteps(steps + StepsForEasterEgg);
    }

    /// <summary>Up and over; what lies below is found when it has come down.</summary>
    public override void Jump(int xDir, int yDir)
    {
        CanFall = false;
        if (_y + yDir < 0)
        {
            ActorFailed();
            return;
        }
        var steps = xDir + yDir;
        OnCharacterJump.Raise(_gridManager!.GetOutOfBoundsCellPosition(_x + xDir, _y + yDir), steps, RunQueue);
        TakeSteps(Math.Max(2, steps));
        _x += xDir;
        _y += yDir;
    }

    public override void Wait(int spacesToWait)
    {
        OnCharacterWait.Raise(Object.Position, spacesToWait, null);
        TakeSteps(spacesToWait);
    }

    /// <summary>The display says how long it takes and when the blow falls.</summary>
    public override void Attack()
    {
        CanFall = false;
        OnCharacterAttack.Raise(Object.Position, TakeSteps, DestroyGridItem);
    }

    void DestroyGridItem() => DestroyBlock(_x, _y);

    public override void Default() => ActorFailed();

    public override void Zap(int spacesToWait) => OnCharacterZap.Raise(Object.Position, spacesToWait, null);

    public override void Resize(int dir, bool animate)
    {
        base.Resize(dir, animate);
        if (CameraFollowTarget is { } target)
            target.LocalPosition = new Vector3(0, 0.5f, 0);
        OnCharacterResize.Raise(new Vector3(CurrentScaleModifier), 1, null, animate);
    }

    public override void RestartLoop(int spaces)
    {
        base.RestartLoop(spaces);
        CanFall = true;
        OnCharacterTeleport.Raise(_gridManager!.GetCellPosition(_x, _y), spaces, RunQueue);
    }

    public override void PauseForEasterEgg()
    {
        CameraZoomIn = true;
        WaitForEasterEgg();
    }

    /// <summary>Bounces back to the cell from which the instruction began.</summary>
    public override void ActorHitObject(Collidable? collidable)
    {
        base.ActorHitObject(collidable);
        CameraZoomIn = true;
        _stopTick = true;
        (_x, _y) = (_prevX, _prevY);
        OnCharacterMoveFail.Raise(_gridManager!.GetCellPosition(_x, _y), collidable, ContinueAfterFailAnimation);
    }

    public override void ActorHitObject()
    {
        base.ActorHitObject();
        OnCharacterMoveFail.Raise(Object.Position, null, ActorFailed);
    }

    void ContinueAfterFailAnimation() => (Animating, Failed) = (false, true);

    public override void PlayFailAnimation(string instructionName, Action completeCallback)
    {
        CameraZoomIn = true;
        OnCharacterFail.Raise(completeCallback);
    }

    public override void CheckForLevelComplete()
    {
        base.CheckForLevelComplete();
        if (!StageComplete)
            return;
        CameraZoomIn = true;
        OnCharacterSuccess.Raise();
    }
}
