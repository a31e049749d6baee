using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Core.Actors;

/// <summary>
/// A figure that the child's program moves. An instruction fills its queue with actions; the engine's ticks release them
/// one by one. It knows only cells and steps: a display beside it answers its events and moves it.
/// </summary>
public abstract partial class BaseActor : VelmoBehaviour, IContact
{
    /// <summary>Grid steps that everybody waits while an egg is celebrated.</summary>
    public const int TIME_TO_PAUSE_FOR_EASTER_EGG = 4;

    /// <summary>Which hero this template is.</summary>
    public Character Character;

    const int NoLoop = -2;

    // Run-time state that the engine, the instructions and the display read.

    /// <summary>Seconds that a grid step takes.</summary>
    [NotAuthored]
    public float TimeStep;

    /// <summary>An instruction is being carried out.</summary>
    [NotAuthored]
    public bool Animating;

    [NotAuthored]
    public bool Failed;

    /// <summary>Counts only when a loop ends.</summary>
    [NotAuthored]
    public bool FailedInLoop;

    /// <summary>It stands at the exit.</summary>
    [NotAuthored]
    public bool StageComplete;

    [NotAuthored]
    public bool CameraZoomIn;

    /// <summary>The engine looks in each frame whether it has lost its ground.</summary>
    [NotAuthored]
    public bool CanFall;

    [NotAuthored]
    public bool Rewinding;

    /// <summary>The instruction that the cell just entered calls for; "" for any.</summary>
    [NotAuthored]
    public string InstructionRequired = "";

    /// <summary>The solution, slot by slot.</summary>
    [NotAuthored]
    public List<string> InstructionList = [];

    /// <summary>Its size.</summary>
    [NotAuthored]
    public float CurrentScaleModifier = 1;

    // The loop that it is in. Loops are never within each other.
    [NotAuthored]
    public int CachedLoopStartX;

    [NotAuthored]
    public int CachedLoopStartY;

    /// <summary>The slot with the end of the loop that it is in or has been in last.</summary>
    [NotAuthored]
    public int CurrentLoopEndX = NoLoop;

    [NotAuthored]
    public bool IsCurrentLoopShallow;

    [NotAuthored]
    public bool HasEnteredLoop;

    /// <summary>It has been sent back at least once.</summary>
    [NotAuthored]
    public bool IsLooping;

    readonly Queue<QueuedInstruction> _queue = [];
    SceneObject? _cameraFollowTransform;
    Vector3 _colliderCenter;
    int _startX;
    int _startY;

    protected GridManager? _gridManager;
    protected Collider? _collider;

    /// <summary>The child with the animator.</summary>
    protected SceneObject? _animatedChild;

    /// <summary>Seconds that are left of the running action.</summary>
    protected float _timeForAction;
    protected int _x;
    protected int _y;

    /// <summary>Where it stood when the instruction began.</summary>
    protected int _prevX;
    protected int _prevY;
    protected bool _ghostMode;
    protected bool _isClone;

    /// <summary>Set while a platform carries it.</summary>
    protected bool _ignoreMovementCollisions;

    public Signal OnActorReset { get; } = new();
    public Signal OnActorStopped { get; } = new();
    public Signal OnActorCelebrate { get; } = new();
    public Signal OnActorRewind { get; } = new();
    public ActorEvent OnEasterEggUnlocked { get; } = new();
    public CloneEvent OnClonedActorDestroyed { get; } = new();
    public CloneEvent OnCollectEasterEgg { get; } = new();
    public GhostEvent OnCreateGhost { get; } = new();
    public Signal OnRemoveGhost { get; } = new();

    public int CellHeight => _gridManager?.CellHeight ?? 1;
    public SceneObject? CameraFollowTarget => _cameraFollowTransform.OrNull();
    public int StarsCollected { get; private set; }
    public int EmblemsCollected { get; private set; }
    public int EasterEggsCollected { get; private set; }
    public bool IsClone => _isClone;
    public bool IsGhost => _ghostMode;
    public int X => _x;
    public int Y => _y;
    public int PrevX => _prevX;
    public int PrevY => _prevY;

    /// <summary>Puts it on its start cell, ready to run.</summary>
    public void Setup(GridManager gridManager, int x, int y)
    {
        _cameraFollowTransform.OrNull()?.Destroy();
        _cameraFollowTransform = World.Create("CameraFollow", Object);
        _animatedChild = Object.GetBelow<Animator>(inactiveToo: true)?.Object;
        _collider = Object.Get<Collider>();
        if (_collider is not null)
            _collider.IsTrigger = true;
        if (_collider is BoxCollider box)
            _colliderCenter = box.Center;
        _gridManager = gridManager;
        (_startX, _startY) = (_x, _y) = (x, y);
        CameraZoomIn = false;
        Object.Position = gridManager.GetCellPosition(x, y);
        _recorded.Clear();
        Reset();
    }

    /// <summary>Back to the start cell. Emblems and eggs stay counted.</summary>
    public virtual void Reset()
    {
        (_x, _y) = (_prevX, _prevY) = (_startX, _startY);
        Object.Position = _gridManager!.GetCellPosition(_x, _y);
        AttachCameraFollow();
        IsLooping = IsCurrentLoopShallow = HasEnteredLoop = false;
        CurrentLoopEndX = NoLoop;
        Failed = FailedInLoop = false;
        CurrentScaleModifier = 1;
        _queue.Clear();
        _timeForAction = 0;
        StarsCollected = 0;
        InstructionRequired = "";
        if (_collider is not null)
            _collider.Enabled = true;
        if (_collider is BoxCollider box)
            box.Center = _colliderCenter;
        HitObjectWhileMoving = StageComplete = CameraZoomIn = false;
        OnActorReset.Raise();
    }

    void AttachCameraFollow()
    {
        if (CameraFollowTarget is not { } target)
            return;
        target.SetParent(Object);
        target.LocalPosition = Vector3.Zero;
    }

    public virtual void SetAsClone() => _isClone = true;

    public virtual void AddMoveToQueue(Action<int, int> action, int xDir, int yDir) =>
        _queue.Enqueue(
            new QueuedInstruction
            {
                Method = action,
                xDir = xDir,
                yDir = yDir,
            }
        );

    public virtual void AddMoveToQueue(Action<float> action, float value) =>
        _queue.Enqueue(new QueuedInstruction { FloatMethod = action, floatParms = value });

    public virtual void AddMoveToQueue(Action<int> action, int value) =>
        _queue.Enqueue(new QueuedInstruction { IntMethod = action, intParms = value });

    public virtual void AddMoveToQueue(Action<string> action, string value) =>
        _queue.Enqueue(new QueuedInstruction { StringMethod = action, stringParms = value });

    public virtual void AddMoveToQueue(Action<Action> action, Action callback) =>
        _queue.Enqueue(new QueuedInstruction { CallbackMethod = action, actionParms = callback });

    public virtual void AddMoveToQueue(Action action) => _queue.Enqueue(new QueuedInstruction { BasicMethod = action });

    /// <summary>Begins the instruction whose actions have been queued.</summary>
    public virtual void ExecuteMove()
    {
        (_prevX, _prevY) = (_x, _y);
        Animating = true;
        RunQueue();
    }

    /// <summary>Runs the next action, or ends the instruction when there is none.</summary>
    public virtual void RunQueue()
    {
        _ignoreMovementCollisions = false;
        Animating = true;
        if (_queue.Count == 0)
            UpdateGravity(FinishQueue);
        else if (!Failed)
            _queue.Dequeue().Run();
    }

    protected void ClearQueue() => _queue.Clear();

    public virtual void FinishQueue()
    {
        if (!Rewinding)
            CheckForLevelComplete();
        Animating = false;
    }

    /// <summary>Falls if there is nothing below, then goes on.</summary>
    public virtual void UpdateGravity(Action? callback) => callback?.Invoke();

    /// <summary>Each frame while it may fall in the middle of a move.</summary>
    public virtual void UpdateGravity() { }

    /// <summary>A time step of the engine has passed. When the running action is over, the next one begins.</summary>
    public virtual void Tick()
    {
        _timeForAction -= TimeStep;
        if (_timeForAction > 0)
            return;
        _timeForAction = 0;
        if (!Failed)
            CameraZoomIn = false;
        RunQueue();
    }

    /// <summary>Has the running action take so long. One that takes no time leads on at once.</summary>
    protected void SetTimeForAction(float time, Action next)
    {
        if (time > 0)
            _timeForAction = time;
        else
            next();
    }

    protected void TakeSteps(int steps) => SetTimeForAction(TimeStep * steps, RunQueue);

    /// <summary>The running action ends with the next tick.</summary>
    public virtual bool OnLastTick() => true;

    // What instructions ask for. A kind of actor can do what it overrides.

    public virtual void Move(int xDir, int yDir) { }

    public virtual void Jump(int xDir, int yDir) { }

    public virtual void Wait(int spacesToWait) { }

    public virtual void Attack() { }

    public virtual void AddItem(string item) { }

    public virtual void Boost(int xDir, int yDir) { }

    /// <summary>What an empty slot does.</summary>
    public virtual void Default() => ActorFailed();

    public virtual void Celebrate() { }

    public virtual void Clone() { }

    public virtual void Zap(int spacesToWait) { }

    public virtual void MoveWithPlatform(int xDir, int yDir) { }

    public virtual void Resize(int dir) => Resize(dir, animate: true);

    /// <summary>A whole size up or down; below the usual size by quarters, down to the last one.</summary>
    public virtual void Resize(int dir, bool animate)
    {
        if (dir >= 1)
            CurrentScaleModifier++;
        else
            CurrentScaleModifier = MathF.Max(0.25f, CurrentScaleModifier - (CurrentScaleModifier > 1 ? 1 : 0.25f));
    }

    public virtual void PauseForEasterEgg() { }

    public virtual void PauseWhileCloneCollectsEasterEgg() { }

    protected void WaitForEasterEgg()
    {
        _timeForAction += TimeStep * TIME_TO_PAUSE_FOR_EASTER_EGG;
        OnEasterEggUnlocked.Raise(Object.Position, TIME_TO_PAUSE_FOR_EASTER_EGG, null);
    }

    /// <summary>Remembers the loop that begins in this column.</summary>
    public void SaveStartLoopPosition()
    {
        (CachedLoopStartX, CachedLoopStartY) = (_x + 1, _y);
        var end = InstructionList.IndexOf(
            InstructionManifest.LoopEndInstruction,
            Math.Min(CachedLoopStartX, InstructionList.Count)
        );
        IsCurrentLoopShallow = end < 0 || end - CachedLoopStartX < 2;
        if (end >= 0)
            CurrentLoopEndX = end;
        HasEnteredLoop = true;
    }

    /// <summary>Back to the loop's first column, in the row where it is.</summary>
    public virtual void RestartLoop(int spaces)
    {
        IsLooping = true;
        _x = CachedLoopStartX;
        CachedLoopStartY = _y;
    }

    public virtual void ExitLoop() => IsLooping = IsCurrentLoopShallow = HasEnteredLoop = false;

    public virtual bool EnteredShallowLoop() => IsCurrentLoopShallow;

    /// <summary>On the last column of a loop's body, or beyond.</summary>
    public virtual bool IsAtEndOfLoop() => HasEnteredLoop && CurrentLoopEndX - _x < 2;

    public virtual bool EnteredLoop() => HasEnteredLoop;

    public virtual void CheckForLevelComplete()
    {
        if (StageComplete)
            return;
        var grid = _gridManager!;
        StageComplete = grid.GetCellItemSubType(_x, _y) == ItemType.EndFlag;
        if (!StageComplete)
            return;
        var reached = grid.GetCell(_x, _y).Object.GetBelow<ExitFlag>();
        if (_ghostMode)
        {
            reached?.GhostReachedGoal();
            return;
        }
        reached?.ReachedGoal();
        OnActorCelebrate.Raise();
        foreach (var flag in grid.GetAllItemsOfType<ExitFlag>())
            if (GameService.Data.ZVData.IsEasterEggLevel)
                flag.ReachedGoal();
            else
                flag.SilentReachedGoal();
    }

    public virtual bool CheckForEasterEgg() => _gridManager!.GetCellItemSubType(_x, _y) == ItemType.EasterEgg;

    /// <summary>Leaves the camera where it happened.</summary>
    public void ActorFailed()
    {
        World.Log.Info("---- ActorFailed");
        CameraFollowTarget?.SetParent(Object.Parent);
        Animating = false;
        Failed = true;
    }

    public void ActorFailedInLoop() => FailedInLoop = true;

    public void ResetActorFailedInLoop() => FailedInLoop = false;

    /// <summary>Its action stays as it is, and goes on with the next tick.</summary>
    public void Stop()
    {
        CanFall = Animating = Failed = FailedInLoop = false;
        OnActorStopped.Raise();
    }

    /// <param name="instructionName">The one that was called for; "" for none.</param>
    /// <param name="completeCallback">Waits for the end of the animation.</param>
    public abstract void PlayFailAnimation(string instructionName, Action completeCallback);

    /// <summary>From now on a ghost shows the way: it meets and collects nothing.</summary>
    /// <param name="onlyGhost">There is no actor beside it.</param>
    public void CreateGhost(bool onlyGhost)
    {
        World.Log.Info("Creating Ghost " + Object.Parent?.Name);
        _ghostMode = true;
        OnCreateGhost.Raise(onlyGhost);
    }

    public void RemoveGhost()
    {
        World.Log.Info("Removing Ghost");
        _ghostMode = false;
        OnRemoveGhost.Raise();
    }
}
