using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Core.Actors;

/// <summary>
/// The walking hero of side-on levels. Each action updates the hero's cell, raises an event for the display, and lasts
/// as many ticks as the display needs to show it.
/// </summary>
public sealed partial class CharacterActor : BaseActor
{
    /// <summary>
    /// For each section, the number of resize steps that the hero starts with; negative values shrink it.
    /// </summary>
    public List<int> ResizeAmountPerSection = [];

    /// <summary>World Y to use for move targets instead of the cell's Y; 0 for no override.</summary>
    public float OverrideY;

    readonly List<Hit> _hitsBelow = [];

    /// <summary>True from a collision until the next reset; ticks are ignored meanwhile.</summary>
    bool _stopTick;

    Vector3? _initialScale;

    public ActorSectionEvent OnCharacterReset { get; } = new();
    public ActorEvent OnCharacterMove { get; } = new();
    public ActorEvent OnCharacterMovedWithPlatform { get; } = new();
    public ActorEvent OnCharacterTeleport { get; } = new();
    public ActorCollisionEvent OnCharacterMoveFail { get; } = new();
    public ActorEvent OnCharacterJump { get; } = new();

    /// <summary>
    /// Makes the display bounce off the target of a jump. The actor raises <see cref="OnCharacterMoveFail"/> instead.
    /// </summary>
    public ActorCollisionEvent OnCharacterJumpFail { get; } = new();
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
        var resizeSteps = ResizeAmountPerSection.ElementAtOrDefault(section);
        for (var i = 0; i < Math.Abs(resizeSteps); i++)
            Resize(Math.Sign(resizeSteps), animate: false);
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

    /// <summary>Extra ticks for a move that ends on an easter egg.</summary>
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
        // A move down must take as long as a move up; a signed sum would make it instant.
        var steps = xDir + Math.Abs(yDir);
        OnCharacterMove.Raise(Target, steps, RunQueue);
        TakeSteps(steps + StepsForEasterEgg);
    }

    /// <summary>
    /// Moves the hero with the lift under it. Fails if there is no lift, or if the target row is the bottom row or
    /// outside the grid.
    /// </summary>
    public override void MoveWithPlatform(int xDir, int yDir)
    {
        if (StageComplete || Failed)
            return;
        CanFall = false;
        _ignoreMovementCollisions = true;
        Animating = true;
        World.Physics.Raycast(Object.Position + new Vector3(0, CellHeight, 0), -Vector3.UnitY, _hitsBelow);
        var isOnPlatform = _hitsBelow.Exists(static hit => hit.Object.Get<ExtendablePlatform>() is not null);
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
        // A collision after the ride bounces the hero back onto the lift, not into it.
        (_prevX, _prevY) = (_x, _y);
        var steps = xDir + Math.Abs(yDir);
        OnCharacterMovedWithPlatform.Raise(Target, steps, RunQueue);
        TakeSteps(steps + StepsForEasterEgg);
    }

    /// <summary>Jumps by the given columns and rows. Gravity finds the landing cell afterwards.</summary>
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

    /// <summary>Attacks the cell ahead. The display reports the duration and the moment of the hit.</summary>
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

    /// <summary>Fails the hero and bounces it back to the cell in which the instruction began.</summary>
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
