namespace Engine;

/// <summary>
/// Base class of the behaviour and data attached to a <see cref="SceneObject"/>. Hooks run on the world's thread; those
/// that a class doesn't override cost nothing.
/// </summary>
public abstract class Component : EngineObject
{
    bool _enabled = true;

    SceneObject? _object;

    public SceneObject Object
    {
        get => _object ?? throw new InvalidOperationException($"{GetType().Name} has not been added to an object.");
        internal set => _object = value;
    }

    internal bool IsAdded => _object is not null;

    /// <summary>The name of the component's object.</summary>
    [NotAuthored]
    public override string Name
    {
        get => _object?.Name ?? "";
        set => Object.Name = value;
    }

    public World World => Object.World ?? World.Current;

    /// <summary>The component's own enabled flag, independent of whether its object is active.</summary>
    [NotAuthored]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            _object?.World?.Lifecycle.Refresh(this);
        }
    }

    /// <summary>True while the component is enabled and its object is active in a world.</summary>
    public bool IsActive => _enabled && !IsDestroyed && _object is { ActiveInTree: true, World: not null };

    internal bool IsCreated;
    internal int CreationOrder;
    internal bool HooksEnabled;
    internal bool IsStarted;
    internal bool IsCopyChecked;

    /// <summary>
    /// Called once, inside the call that first makes the component's object active in a world, even if the component is
    /// disabled.
    /// </summary>
    protected internal virtual void OnCreated() { }

    /// <summary>Called each time the component becomes both active and enabled.</summary>
    protected internal virtual void OnEnabled() { }

    /// <summary>Called once, after the first <see cref="OnEnabled"/> and before any per-frame hook.</summary>
    protected internal virtual void OnStarted() { }

    /// <summary>Called at each physics step: once a frame, except while the game is paused.</summary>
    protected internal virtual void OnStep() { }

    /// <summary>Called once a frame, before UI events and tweens. Meant for playing animations.</summary>
    protected internal virtual void OnAnimate() { }

    /// <summary>Called once a frame, also while the game is paused.</summary>
    protected internal virtual void OnFrame() { }

    /// <summary>Called once a frame, after the frame hooks and routines and before rendering.</summary>
    protected internal virtual void OnLate() { }

    /// <summary>Called each time the component stops being active and enabled, also on destruction.</summary>
    protected internal virtual void OnDisabled() { }

    /// <summary>Called once when the component is destroyed, provided that <see cref="OnCreated"/> has run.</summary>
    protected internal virtual void OnDestroyed() { }

    /// <summary>
    /// Called just before <see cref="OnEnabled"/> and <see cref="OnDisabled"/>. Engine components register with their
    /// systems here, so that subclasses needn't call a base hook.
    /// </summary>
    internal virtual void OnActiveChanged(bool on) { }

    /// <summary>Called on a new copy after its whole tree has been copied, before any other hook.</summary>
    protected internal virtual void OnCopied(Component original) { }

    /// <summary>Starts a routine: runs it up to its first wait now, and resumes it in later frames.</summary>
    public Routine Run(IEnumerator<Wait> steps) => World.Routines.Start(this, steps);

    public void StopRoutines() => World.Routines.StopRoutines(this);

    /// <summary>Calls an action after a delay in game time. The same action may be scheduled several times.</summary>
    public void CallLater(Action action, double seconds) => World.Routines.Call(this, action, seconds);

    /// <summary>Cancels this component's scheduled calls of an action, or all its scheduled calls.</summary>
    public void CancelCalls(Action? action = null) => World.Routines.CancelCalls(this, action);

    /// <summary>Destroys this component but not its object, at the end of the frame or immediately.</summary>
    public void Destroy(bool immediately = false) =>
        (_object?.World ?? World.Current).Lifecycle.Destroy(this, immediately);
}
