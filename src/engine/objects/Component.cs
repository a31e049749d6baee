namespace Engine;

/// <summary>
/// What a scene object can do. The hooks run on the world's thread; those that a class doesn't override cost nothing.
/// </summary>
public abstract class Component : Thing
{
    bool _enabled = true;

    // Set by the object that it is added to.
    SceneObject? _object;

    public SceneObject Object
    {
        get => _object ?? throw new InvalidOperationException($"{GetType().Name} has not been added to an object.");
        internal set => _object = value;
    }

    internal bool IsAdded => _object is not null;

    /// <summary>Its object's name.</summary>
    [NotAuthored]
    public override string Name
    {
        get => _object?.Name ?? "";
        set => Object.Name = value;
    }

    public World World => Object.World ?? World.Current;

    /// <summary>Its own switch; its object's switch is another thing.</summary>
    [NotAuthored]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value)
                return;
            _enabled = value;
            _object?.World?.Life.Refresh(this);
        }
    }

    /// <summary>Enabled, on an object that is active in its tree, in a world.</summary>
    public bool IsActive => _enabled && !IsDestroyed && _object is { ActiveInTree: true, World: not null };

    internal bool IsCreated;
    internal int CreationPlace;
    internal bool IsOn;
    internal bool IsStarted;
    internal bool IsCopyChecked;

    /// <summary>Once, when its object is first active: inside the call that adds or activates it.</summary>
    protected internal virtual void OnCreated() { }

    /// <summary>Each time it becomes active and enabled.</summary>
    protected internal virtual void OnEnabled() { }

    /// <summary>Once, before its first frame.</summary>
    protected internal virtual void OnStarted() { }

    /// <summary>At each physics step, unless game time stands still.</summary>
    protected internal virtual void OnStep() { }

    /// <summary>Once a frame before the interface's events: for what plays a motion from its own data.</summary>
    protected internal virtual void OnAnimate() { }

    /// <summary>Once a frame, also while the game is paused.</summary>
    protected internal virtual void OnFrame() { }

    /// <summary>Once a frame, after everything else has moved.</summary>
    protected internal virtual void OnLate() { }

    /// <summary>Each time it stops being active and enabled, also before it is destroyed.</summary>
    protected internal virtual void OnDisabled() { }

    /// <summary>Once, when it goes; only if it had been created.</summary>
    protected internal virtual void OnDestroyed() { }

    /// <summary>The engine's own classes enter and leave their lists here, so that game classes needn't call a base.</summary>
    internal virtual void Switched(bool on) { }

    /// <summary>On a fresh copy, when all of its tree has been copied and before any hook runs.</summary>
    protected internal virtual void OnCopied(Component original) { }

    /// <summary>Runs the routine's first piece at once and the rest over the frames to come.</summary>
    public Routine Run(IEnumerator<Wait> steps) => World.Routines.Start(this, steps);

    public void StopRoutines() => World.Routines.StopRoutines(this);

    /// <summary>Calls back after some game time; several calls of one action may wait at once.</summary>
    public void CallLater(Action action, double seconds) => World.Routines.Call(this, action, seconds);

    /// <summary>Drops the waiting calls of this action, or all of them.</summary>
    public void CancelCalls(Action? action = null) => World.Routines.CancelCalls(this, action);

    /// <summary>Takes only this component away, at the end of the frame or at once.</summary>
    public void Destroy(bool atOnce = false) => (_object?.World ?? World.Current).Life.Destroy(this, atOnce);
}
