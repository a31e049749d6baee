using System.Numerics;
using Zorvane.Core.Items;
using Zorvane.Instructions;
using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Core.Actors;

/// <summary>
/// A figure that the player's program moves. An instruction fills the actor's queue with actions, and the engine's
/// ticks run them one by one. The actor works in cells and ticks; a display component on the same object handles its
/// events and moves the object.
/// </summary>
public abstract partial class BaseActor : VelmoBehaviour, IContact
{
    /// <summary>Ticks that all actors wait while an easter egg is celebrated.</summary>
    public const int TIME_TO_PAUSE_FOR_EASTER_EGG = 4;

    /// <summary>The hero that this actor represents.</summary>
    public Character Character;

    const int NoLoop = -2;

    // Run-time state that the engine, the instructions and the display read.

    /// <summary>Seconds per tick.</summary>
    [NotAuthored]
    public float TimeStep;

    /// <summary>True while the actor is executing an instruction.</summary>
    [NotAuthored]
    public bool Animating;

    [NotAuthored]
    public bool Failed;

    /// <summary>A failure that the engine checks only at the end of a loop's last pass.</summary>
    [NotAuthored]
    public bool FailedInLoop;

    /// <summary>True once the actor has reached the exit.</summary>
    [NotAuthored]
    public bool StageComplete;

    [NotAuthored]
    public bool CameraZoomIn;

    /// <summary>While true, the engine calls <see cref="UpdateGravity()"/> every frame.</summary>
    [NotAuthored]
    public bool CanFall;

    [NotAuthored]
    public bool Rewinding;

    /// <summary>Name of the instruction that a marker requires next; "" if any instruction is allowed.</summary>
    [NotAuthored]
    public string InstructionRequired = "";

    /// <summary>The instruction names of the section's solution, one per slot.</summary>
    [NotAuthored]
    public List<string> InstructionList = [];

    /// <summary>The actor's size as a multiple of its normal size.</summary>
    [NotAuthored]
    public float CurrentScaleModifier = 1;

    // State of the current loop. Loops are never nested.
    [NotAuthored]
    public int CachedLoopStartX;

    [NotAuthored]
    public int CachedLoopStartY;

    /// <summary>Slot index of the end of the current or most recent loop.</summary>
    [NotAuthored]
    public int CurrentLoopEndX = NoLoop;

    [NotAuthored]
    public bool IsCurrentLoopShallow;

    [NotAuthored]
    public bool HasEnteredLoop;

    /// <summary>True once the current loop has restarted at least once.</summary>
    [NotAuthored]
    public bool IsLooping;

    readonly Queue<QueuedInstruction> _queue = [];
    SceneObject? _cameraFollowTransform;
    Vector3 _colliderCenter;
    int _startX;
    int _startY;

    protected GridManager? _gridManager;
    protected Collider? _collider;

    /// <summary>The descendant object that holds the animator.</summary>
    protected SceneObject? _animatedChild;

    /// <summary>Seconds left until the current action ends.</summary>
    protected float _timeForAction;
    protected int _x;
    protected int _y;

    /// <summary>The actor's column when the current instruction began.</summary>
    protected int _prevX;
    protected int _prevY;
    protected bool _ghostMode;
    protected bool _isClone;

    /// <summary>True while a lift carries the actor.</summary>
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

    /// <summary>Makes (x, y) the actor's start cell and resets the actor to it.</summary>
    public void Setup(GridManager gridManager, int x, int y)
    {
        _cameraFollowTransform.OrNull()?.Destroy();
        _cameraFollowTransform = World.Create("CameraFollow", Object);
        _animatedChild = Object.GetInChildren<Animator>(includeInactive: true)?.Object;
        _collider = Object.Get<Collider>();
        if (_collider is not null)
            _collider.IsTrigger = true;
        if (_collider is BoxCollider box)
            _colliderCenter = box.Center;
        _gridManager = gridManager;
        (_startX, _startY) = (_x, _y) = (x, y);
        CameraZoomIn = false;
        Object.Position = gridManager.GetCellPosition(x, y);
        _samples.Clear();
        Reset();
    }

    /// <summary>Returns the actor to its start cell and clears its run state. Emblem and egg counts are kept.</summary>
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

    /// <summary>Starts the instruction whose actions have been queued.</summary>
    public virtual void ExecuteMove()
    {
        (_prevX, _prevY) = (_x, _y);
        Animating = true;
        RunQueue();
    }

    /// <summary>Runs the next queued action, or ends the instruction if the queue is empty.</summary>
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

    /// <summary>Lets the actor fall if it has no ground under it, then invokes the callback.</summary>
    public virtual void UpdateGravity(Action? callback) => callback?.Invoke();

    /// <summary>
    /// Applies gravity in the middle of a move. Called every frame while <see cref="CanFall"/> is true.
    /// </summary>
    public virtual void UpdateGravity() { }

    /// <summary>Advances the current action by one tick, and starts the next action when its time is up.</summary>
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

    /// <summary>
    /// Sets the current action's duration in seconds. If it isn't positive, calls <paramref name="next"/> at once.
    /// </summary>
    protected void SetTimeForAction(float time, Action next)
    {
        if (time > 0)
            _timeForAction = time;
        else
            next();
    }

    protected void TakeSteps(int steps) => SetTimeForAction(TimeStep * steps, RunQueue);

    /// <summary>Returns true if the current action ends with the next tick.</summary>
    public virtual bool OnLastTick() => true;

    // The actions that instructions queue. Each kind of actor overrides those that it supports.

    public virtual void Move(int xDir, int yDir) { }

    public virtual void Jump(int xDir, int yDir) { }

    public virtual void Wait(int spacesToWait) { }

    public virtual void Attack() { }

    public virtual void AddItem(string item) { }

    public virtual void Boost(int xDir, int yDir) { }

    /// <summary>The action of an empty slot: fails the actor.</summary>
    public virtual void Default() => ActorFailed();

    public virtual void Celebrate() { }

    public virtual void Clone() { }

    public virtual void Zap(int spacesToWait) { }

    public virtual void MoveWithPlatform(int xDir, int yDir) { }

    public virtual void Resize(int dir) => Resize(dir, animate: true);

    /// <summary>
    /// Grows the actor by 1 if <paramref name="dir"/> is positive. Otherwise shrinks it by 1, or by 0.25 once it is at
    /// normal size or below, to a minimum of 0.25.
    /// </summary>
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

    /// <summary>
    /// Enters the loop that starts in the actor's column, and looks up the loop's end in the solution.
    /// </summary>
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

    /// <summary>Returns the actor to the first column of the loop's body, keeping its current row.</summary>
    public virtual void RestartLoop(int spaces)
    {
        IsLooping = true;
        _x = CachedLoopStartX;
        CachedLoopStartY = _y;
    }

    public virtual void ExitLoop() => IsLooping = IsCurrentLoopShallow = HasEnteredLoop = false;

    public virtual bool EnteredShallowLoop() => IsCurrentLoopShallow;

    /// <summary>Returns true if the actor is in a loop and in or beyond the last column of the loop's body.</summary>
    public virtual bool IsAtEndOfLoop() => HasEnteredLoop && CurrentLoopEndX - _x < 2;

    public virtual bool EnteredLoop() => HasEnteredLoop;

    public virtual void CheckForLevelComplete()
    {
        if (StageComplete)
            return;
        var grid = _gridManager!;
        // An actor that arrives just as an item fails the run has nothing to celebrate.
        StageComplete =
            grid.GetCellItemSubType(_x, _y) == ItemType.EndFlag
            && !Array.Exists(grid.GetAllItemsOfType<PlayStateItem>(), static item => item.HasFailedDuringLoop());
        if (!StageComplete)
            return;
        var reached = grid.GetCell(_x, _y).Object.GetInChildren<ExitFlag>();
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

    /// <summary>
    /// Fails the actor and detaches the camera target, so that the camera stays where the failure happened.
    /// </summary>
    public void ActorFailed()
    {
        World.Log.Info("---- ActorFailed");
        CameraFollowTarget?.SetParent(Object.Parent);
        Animating = false;
        Failed = true;
    }

    public void ActorFailedInLoop() => FailedInLoop = true;

    public void ResetActorFailedInLoop() => FailedInLoop = false;

    /// <summary>
    /// Stops the actor and clears its failure flags. Queued actions are kept and resume with the next tick.
    /// </summary>
    public void Stop()
    {
        CanFall = Animating = Failed = FailedInLoop = false;
        OnActorStopped.Raise();
    }

    /// <summary>Asks the display to play the failure animation.</summary>
    /// <param name="instructionName">The instruction that was required; "" for none.</param>
    /// <param name="completeCallback">Called when the animation ends.</param>
    public abstract void PlayFailAnimation(string instructionName, Action completeCallback);

    /// <summary>
    /// Turns the actor into a ghost that demonstrates the program. A ghost collides with and collects nothing.
    /// </summary>
    /// <param name="onlyGhost">True to hide the actor's own model and show only the ghost.</param>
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
