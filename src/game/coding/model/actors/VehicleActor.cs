using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Core.Actors;

/// <summary>
/// The hero's vehicle in maze and top-down levels. It drives from cell to cell, never falls, and can create clones that
/// execute the remaining instructions too.
/// </summary>
public sealed class VehicleActor : BaseActor
{
    /// <summary>Row offsets to try, in order, when looking for a free cell for a clone.</summary>
    static readonly int[] _cloneRowOffsets = [1, -1, 2, -2, 3, -3, 4];

    /// <summary>
    /// If true, a collision always bounces the vehicle back to its previous row. If false, a vehicle that is still in
    /// its previous column stays in the row that it has reached.
    /// </summary>
    public bool CanMoveBackWhenHittingObjectsAboveOrBelow;

    public Signal OnVehicleReset { get; } = new();
    public ActorEvent OnVehicleMove { get; } = new();
    public ActorEvent OnVehicleBoost { get; } = new();
    public ActorCollisionEvent OnVehicleMoveFail { get; } = new();
    public ActorEvent OnVehicleWait { get; } = new();
    public ActorDualCallbackkEvent OnVehicleAttack { get; } = new();
    public ActorCallbackEvent OnVehicleFail { get; } = new();
    public Signal OnVehicleSuccess { get; } = new();
    public ActorEvent OnVehicleTeleport { get; } = new();
    public ActorEvent OnVehicleClone { get; } = new();
    public ActorEvent OnVehicleSpawnedFromClone { get; } = new();

    public override void Reset()
    {
        base.Reset();
        OnVehicleReset.Raise();
    }

    public override bool OnLastTick() => _timeForAction == 0;

    public override void Move(int xDir, int yDir) => Drive(xDir, yDir, OnVehicleMove, ActorHitObject);

    /// <summary>Like <see cref="Move"/>, but the display shows it as a boost.</summary>
    public override void Boost(int xDir, int yDir) => Drive(xDir, yDir, OnVehicleBoost, ActorFailed);

    void Drive(int xDir, int yDir, ActorEvent moveEvent, Action onLeftGrid)
    {
        if (StageComplete)
            return;
        (_x, _y) = (_x + xDir, _y + yDir);
        if (_y < 0 || _y >= _gridManager!.Rows)
        {
            onLeftGrid();
            return;
        }
        if (Failed)
            return;
        moveEvent.Raise(_gridManager.GetCellPosition(_x, _y), xDir + yDir, null);
        TakeSteps(Math.Abs(xDir) + Math.Abs(yDir) + (CheckForEasterEgg() ? 2 : 0));
    }

    public override void Wait(int spacesToWait)
    {
        OnVehicleWait.Raise(Object.Position, 0, null);
        TakeSteps(spacesToWait);
    }

    public override void Attack()
    {
        var target = Object.Position;
        if (!EnteredLoop() && World.Physics.Raycast(target, Vector3.UnitX, CellHeight / 2) is { } hit)
            target = hit.Point;
        OnVehicleAttack.Raise(target, AttackCallback, DestroyGridItem);
    }

    void AttackCallback(int timesteps)
    {
        // While the camera is zoomed in, the vehicle is already waiting for something else.
        if (!CameraZoomIn)
            TakeSteps(timesteps);
    }

    void DestroyGridItem() => DestroyBlock(_x, _y);

    public override void Clone()
    {
        foreach (var rows in _cloneRowOffsets)
        {
            var y = _y + rows;
            if (!IsFree(_x, y))
                continue;
            _gridManager!.SpawnCharacter(_x, y);
            OnVehicleClone.Raise(_gridManager.GetCellPosition(_x, y), 1, null);
            TakeSteps(1);
            return;
        }
        ActorFailed();
    }

    /// <summary>Returns true if the cell is inside the grid and holds neither an item nor another vehicle.</summary>
    bool IsFree(int x, int y) =>
        _gridManager!.IsPositionWithinBounds(x, y)
        && _gridManager.GetCell(x, y).Child is null
        && !Array.Exists(_gridManager.GetAllItemsOfType<VehicleActor>(), other => (other.X, other.Y) == (x, y));

    public override void SetAsClone()
    {
        base.SetAsClone();
        OnVehicleSpawnedFromClone.Raise(Vector3.Zero, 1, null);
    }

    public override void RestartLoop(int spaces)
    {
        base.RestartLoop(spaces);
        OnVehicleTeleport.Raise(_gridManager!.GetCellPosition(_x, _y), spaces, RunQueue);
    }

    public override void PauseForEasterEgg()
    {
        CameraZoomIn = true;
        WaitForEasterEgg();
    }

    public override void PauseWhileCloneCollectsEasterEgg() => WaitForEasterEgg();

    public override void ActorHitObject(Collidable? collidable)
    {
        base.ActorHitObject(collidable);
        CameraZoomIn = true;
        var row = _prevY;
        if (
            !CanMoveBackWhenHittingObjectsAboveOrBelow
            && _gridManager!.GetCellForPosition(Object.Position) is { } cell
            && cell.X == _prevX
        )
            row = cell.Y;
        OnVehicleMoveFail.Raise(_gridManager!.GetCellPosition(_prevX, row), collidable, ActorFailed);
    }

    /// <summary>Fails the vehicle because it has left the grid's rows.</summary>
    public override void ActorHitObject()
    {
        base.ActorHitObject();
        OnVehicleMoveFail.Raise(Object.Position, null, ActorFailed);
    }

    public override void PlayFailAnimation(string instructionName, Action completeCallback)
    {
        CameraZoomIn = true;
        OnVehicleFail.Raise(completeCallback);
    }

    public override void CheckForLevelComplete()
    {
        base.CheckForLevelComplete();
        if (StageComplete)
            OnVehicleSuccess.Raise();
    }
}
