using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Drops a list of items, usually presents, one after another. A missed present fails the run. Dropped items are
/// destroyed when the dropper is reset or destroyed.
/// </summary>
public sealed partial class ItemDropper : PlayStateItem
{
    const string IdleTrigger = "Idle";

    /// <summary>Cells that a dropped item moves down per tick.</summary>
    [LevelEditorVariable]
    public int MoveY = 1;

    /// <summary>Cells that a dropped item moves left per tick.</summary>
    [LevelEditorVariable]
    public int MoveX;

    /// <summary>The objects that represent the items before they are dropped, in drop order.</summary>
    public List<SceneObject> ItemsToDisableWhenDropping = [];

    /// <summary>The items to copy and drop, in order. They may belong to other templates.</summary>
    public List<Bullet> ItemsToDrop = [];

    /// <summary>Unused; kept because level files contain it.</summary>
    [LevelEditorVariable]
    public float FireRate = 1;

    /// <summary>Duration of one move of a dropped item, in seconds. Should not exceed one tick.</summary>
    [LevelEditorVariable]
    public float FireSpeed = 0.5f;

    /// <summary>The tick in which the first item is dropped.</summary>
    [LevelEditorVariable]
    public int TicksBeforeStarting;

    /// <summary>Ticks skipped between two drops.</summary>
    [LevelEditorVariable]
    public int TicksBetweenDrops;

    // Animator triggers; "" for none.
    public string AnimatorTriggerToPlay = "";
    public string AnimatorTriggerToPlayOneTickBeforeDropping = "";

    readonly List<Bullet> _droppedItems = [];
    Animator? _animator;
    int _tickCount;
    int _currentDroppingItem;
    int _tickBetweenDropsCount;
    bool _startedDropping;
    bool _hasFailed;

    protected override void OnCreated()
    {
        _animator = Object.GetInChildren<Animator>(includeInactive: true);
        Object.GetOrAdd<BulletRewinder>().Bullets = _droppedItems;
        base.OnCreated();
    }

    public override void Tick()
    {
        _tickCount++;
        if (_tickCount < TicksBeforeStarting)
        {
            if (_tickCount == TicksBeforeStarting - 1)
                Announce();
        }
        else if (_startedDropping && _tickBetweenDropsCount < TicksBetweenDrops)
        {
            if (++_tickBetweenDropsCount == TicksBetweenDrops)
                Announce();
        }
        else
        {
            Drop();
            (_startedDropping, _tickBetweenDropsCount) = (true, 0);
        }
        foreach (var item in _droppedItems)
            item.Tick();
    }

    /// <summary>Plays the warning animation one tick before a drop, if any items are left.</summary>
    void Announce()
    {
        if (_currentDroppingItem < ItemsToDrop.Count)
            Play(AnimatorTriggerToPlayOneTickBeforeDropping);
    }

    void Drop()
    {
        if (_currentDroppingItem >= ItemsToDrop.Count)
            return;
        if (_currentDroppingItem < ItemsToDisableWhenDropping.Count)
            ItemsToDisableWhenDropping[_currentDroppingItem].Active = false;
        var item = CreateItem(ItemsToDrop[_currentDroppingItem++]);
        item.Enable();
        Play(AnimatorTriggerToPlay);
        PlaySFX();
    }

    Bullet CreateItem(Bullet template)
    {
        var item = template.Object.Copy().Require<Bullet>();
        item.Object.Position = Object.Position;
        item.Object.LocalScale = new Vector3(_gridManager!.CellHeight);
        (item.GridManager, item.Actor) = (_gridManager, _actor);
        (item.MoveX, item.MoveY, item.Speed) = (MoveX, MoveY, FireSpeed);
        item.BulletFailed.Add(HandleBulletDisabled);
        item.BulletResetFailed.Add(HandleBulletResetFailed);
        _droppedItems.Add(item);
        // If this item is missed, the camera follows it.
        MoveCameraFollow(item.Object);
        return item;
    }

    void MoveCameraFollow(SceneObject parent)
    {
        if (CameraFollowTarget is not { } target)
            return;
        target.SetParent(parent);
        target.LocalPosition = Vector3.Zero;
    }

    void Play(string trigger)
    {
        if (trigger != "")
            _animator?.Trigger(trigger);
    }

    void HandleBulletDisabled()
    {
        World.Log.Info("HandleBulletDisabled");
        _hasFailed = true;
    }

    void HandleBulletResetFailed() => _hasFailed = false;

    public override bool HasFailedDuringLoop() => _hasFailed;

    public override void Stop()
    {
        foreach (var item in _droppedItems)
            item.Stop();
    }

    public override void Reset()
    {
        base.Reset();
        _tickCount = _currentDroppingItem = _tickBetweenDropsCount = 0;
        _startedDropping = _hasFailed = false;
        MoveCameraFollow(Object);
        DestroyItems();
        foreach (var item in ItemsToDisableWhenDropping)
            item.Active = true;
        Play(IdleTrigger);
    }

    void DestroyItems()
    {
        foreach (var item in _droppedItems)
            item.Object.Destroy();
        _droppedItems.Clear();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DestroyItems();
    }
}
