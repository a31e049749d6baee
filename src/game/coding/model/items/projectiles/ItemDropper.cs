using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Lets a few things fall one after the other, mostly presents. One that is lost fails the run. What it has dropped goes
/// with the next reset, or with itself.
/// </summary>
public sealed partial class ItemDropper : PlayStateItem
{
    const string IdleTrigger = "Idle";

    /// <summary>Cells downwards in each tick.</summary>
    [LevelEditorVariable]
    public int MoveY = 1;

    /// <summary>Cells to the left in each tick.</summary>
    [LevelEditorVariable]
    public int MoveX;

    /// <summary>What can be seen of the things before they fall, in their order.</summary>
    public List<SceneObject> ItemsToDisableWhenDropping = [];

    /// <summary>They are copied, and may be templates of their own.</summary>
    public List<Bullet> ItemsToDrop = [];

    /// <summary>Has no effect; level files have it.</summary>
    [LevelEditorVariable]
    public float FireRate = 1;

    /// <summary>Seconds that a thing takes from one cell to the next; no more than a tick.</summary>
    [LevelEditorVariable]
    public float FireSpeed = 0.5f;

    /// <summary>The tick in which the first thing falls.</summary>
    [LevelEditorVariable]
    public int TicksBeforeStarting;

    /// <summary>Ticks left out between two things.</summary>
    [LevelEditorVariable]
    public int TicksBetweenDrops;

    // "" for none.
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
        _animator = Object.GetBelow<Animator>(inactiveToo: true);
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

    /// <summary>The next tick drops something.</summary>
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
        var item = Make(ItemsToDrop[_currentDroppingItem++]);
        item.Enable();
        Play(AnimatorTriggerToPlay);
        PlaySFX();
    }

    Bullet Make(Bullet template)
    {
        var item = template.Object.Copy().Get<Bullet>()!;
        item.Object.Position = Object.Position;
        item.Object.LocalScale = new Vector3(_gridManager!.CellHeight);
        (item.GridManager, item.Actor) = (_gridManager, _actor);
        (item.MoveX, item.MoveY, item.Speed) = (MoveX, MoveY, FireSpeed);
        item.BulletFailed.Add(HandleBulletDisabled);
        item.BulletResetFailed.Add(HandleBulletResetFailed);
        _droppedItems.Add(item);
        // Should it be lost, the camera looks there.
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
