/*
 * Moves components through creation, enable, start, per-frame, disable and destroy hooks, and
 * keeps the per-frame hook lists in line with their state. SetAllActive and Refresh create
 * components and then enable them; RunStartHooks starts those that wait in _starting, which puts
 * them into the lists of the hooks that their class overrides. Destroy marks a target and either
 * destroys it or leaves it to RemoveDestroyed. Hooks may call back into this class at nearly any
 * point, so flags are set before the hook runs, and the two queues are read by index while they
 * grow.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Calls the hooks of a world's components in order, and removes destroyed objects.</summary>
sealed class Lifecycle(World world)
{
    /// <summary>
    /// Static, so that the reflection result for a component type serves all worlds.
    /// </summary>
    static readonly ConcurrentDictionary<Type, (HookKinds, int)> _hooks = new();

    readonly HookList _stepHooks = new(world, "step", static component => component.OnStep());
    readonly HookList _animateHooks = new(world, "animation", static component => component.OnAnimate());
    readonly HookList _frameHooks = new(world, "frame", static component => component.OnFrame());
    readonly HookList _lateHooks = new(world, "late", static component => component.OnLate());
    readonly List<Component> _starting = [];
    readonly List<EngineObject> _markedForDestruction = [];
    /// <summary>
    /// Emptied lists for SetAllActive to use again. There can be several, because a hook may
    /// activate other objects while an outer call still reads its list.
    /// </summary>
    readonly Stack<List<Component>> _spareLists = new();
    int _created;

    public void RunStepHooks() => _stepHooks.Run();

    public void RunAnimateHooks() => _animateHooks.Run();

    public void RunFrameHooks() => _frameHooks.Run();

    public void RunLateHooks() => _lateHooks.Run();

    /// <summary>Runs the pending start hooks, including those of components that these hooks create.</summary>
    public void RunStartHooks()
    {
        for (var i = 0; i < _starting.Count; i++)
        {
            var component = _starting[i];
            // A component disabled before its start is dropped here; RefreshEnabled queues it
            // again when it is next enabled.
            if (!component.HooksEnabled || component.IsStarted)
                continue;
            component.IsStarted = true;
            Call(component, static started => started.OnStarted(), "start");
            // If the start hook disabled and enabled the component, its entries exist already, and
            // HookList.Add ignores the second attempt.
            if (component.HooksEnabled)
                AddHooks(component);
        }
        _starting.Clear();
    }

    /// <summary>Activates or deactivates an object and its descendants, and runs the resulting hooks.</summary>
    public void SetActive(SceneObject target, bool active) => SetAllActive([target], active);

    public void SetAllActive(ReadOnlySpan<SceneObject> targets, bool active)
    {
        var changed = _spareLists.Count > 0 ? _spareLists.Pop() : [];
        foreach (var target in targets)
            target.SetActiveInTree(active, changed);
        // All components are created before the first is enabled, so that OnEnabled finds the others ready.
        if (active)
            foreach (var component in changed)
                Create(component);
        foreach (var component in changed)
            RefreshEnabled(component);
        // Cleared before it goes back, so that the next call starts empty and the pool keeps no
        // components alive.
        changed.Clear();
        _spareLists.Push(changed);
    }

    /// <summary>Runs the creation, enable or disable hooks that a component's current state calls for.</summary>
    public void Refresh(Component component)
    {
        Create(component);
        RefreshEnabled(component);
    }

    void Create(Component component)
    {
        if (component.IsCreated || component.IsDestroyed || !component.Object.ActiveInTree)
            return;
        component.IsCreated = true;
        // The lists sort by this number among equal frame orders. It is given before the hook
        // runs, so if OnCreated of number 5 creates another component, that one gets 6.
        component.CreationOrder = ++_created;
        Call(component, static created => created.OnCreated(), "creation");
    }

    void RefreshEnabled(Component component)
    {
        var on = component.IsCreated && component.IsActive;
        if (on == component.HooksEnabled)
            return;
        // Must precede RemoveHooks: a running HookList keeps the entry, skips it because
        // HooksEnabled is false, and drops it after the run by the same flag.
        component.HooksEnabled = on;
        component.OnActiveChanged(on);
        if (on)
        {
            // Runs before the component is queued or listed, so no start or per-frame hook comes
            // ahead of OnEnabled.
            Call(component, static enabled => enabled.OnEnabled(), "enable");
            // The hook may have disabled the component again.
            if (!component.HooksEnabled)
                return;
            if (component.IsStarted)
                AddHooks(component);
            else
                _starting.Add(component);
        }
        else
        {
            RemoveHooks(component);
            Call(component, static disabled => disabled.OnDisabled(), "disable");
        }
    }

    void AddHooks(Component component)
    {
        var (kinds, order) = Hooks(component.GetType());
        if ((kinds & HookKinds.Step) != 0)
            _stepHooks.Add(component, order);
        if ((kinds & HookKinds.Animate) != 0)
            _animateHooks.Add(component, order);
        if ((kinds & HookKinds.Frame) != 0)
            _frameHooks.Add(component, order);
        if ((kinds & HookKinds.Late) != 0)
            _lateHooks.Add(component, order);
    }

    void RemoveHooks(Component component)
    {
        var (kinds, order) = Hooks(component.GetType());
        if ((kinds & HookKinds.Step) != 0)
            _stepHooks.Remove(component, order);
        if ((kinds & HookKinds.Animate) != 0)
            _animateHooks.Remove(component, order);
        if ((kinds & HookKinds.Frame) != 0)
            _frameHooks.Remove(component, order);
        if ((kinds & HookKinds.Late) != 0)
            _lateHooks.Remove(component, order);
    }

    /// <summary>Destroys an object or a component, immediately or at the end of the frame.</summary>
    public void Destroy(EngineObject target, bool immediately)
    {
        // Also true for a target that is already destroyed, so that one isn't queued again.
        var wasMarked = target.IsMarkedForDestruction;
        target.IsMarkedForDestruction = true;
        if (immediately)
            DestroyNow(target);
        else if (!wasMarked)
            _markedForDestruction.Add(target);
    }

    /// <summary>Destroys everything that is marked for destruction, including what the destroy hooks mark.</summary>
    public void RemoveDestroyed()
    {
        // Count is read anew on each pass: if the hooks of the only entry mark two more targets,
        // the loop goes on to indexes 1 and 2.
        for (var i = 0; i < _markedForDestruction.Count; i++)
            DestroyNow(_markedForDestruction[i]);
        _markedForDestruction.Clear();
    }

    void DestroyNow(EngineObject target)
    {
        // Anything but a scene object must be a component; the cast throws for other engine
        // objects, such as textures.
        if (target is SceneObject tree)
            DestroyNow(tree);
        else
            DestroyNow((Component)target);
    }

    void DestroyNow(SceneObject target)
    {
        if (target.IsDestroyed)
            return;
        if (target.ActiveInTree)
            SetActive(target, false);
        // A new list, filled after the disable hooks have run, so that it reflects what they added
        // or moved.
        var components = new List<Component>();
        target.CollectComponents(components);
        foreach (var component in components)
            // An earlier destroy hook may have moved the component's object out of this tree.
            if (component.Object.IsSelfOrDescendantOf(target))
                RunDestroyHook(component);
        target.DetachAndMarkDestroyed();
        world.TreeChanged();
    }

    void DestroyNow(Component component)
    {
        if (component.IsDestroyed)
            return;
        if (component.HooksEnabled)
        {
            // Done here and not through RefreshEnabled, which would find the component unchanged
            // if IsActive is still true.
            component.HooksEnabled = false;
            component.OnActiveChanged(false);
            RemoveHooks(component);
            Call(component, static disabled => disabled.OnDisabled(), "disable");
        }
        RunDestroyHook(component);
        component.IsDestroyed = true;
        // Comes last, so that the hooks above can still use the component's object.
        component.Object.Remove(component);
    }

    void RunDestroyHook(Component component)
    {
        // A component that was never created gets no destroy hook. IsCreated is cleared before the
        // call, so that a nested Destroy doesn't run the hook again.
        if (!component.IsCreated || component.IsDestroyed)
            return;
        component.IsCreated = false;
        Call(component, static destroyed => destroyed.OnDestroyed(), "destroy");
    }

    /// <summary>
    /// An exception in one hook is logged and goes no further, so the other components still get
    /// theirs. The flags stay as set, so a failed start hook isn't tried again.
    /// </summary>
    void Call(Component component, Action<Component> hook, string name)
    {
        try
        {
            hook(component);
        }
        catch (Exception failure)
        {
            world.Log.Error($"{component} ({name} hook)", failure);
        }
    }

    /// <summary>
    /// The frame order is also found on base classes, so a subclass without the attribute inherits
    /// it.
    /// </summary>
    static (HookKinds Kinds, int Order) Hooks(Type type) =>
        _hooks.GetOrAdd(
            type,
            static type =>
                (
                    Kind(type, nameof(Component.OnStep), HookKinds.Step)
                        | Kind(type, nameof(Component.OnAnimate), HookKinds.Animate)
                        | Kind(type, nameof(Component.OnFrame), HookKinds.Frame)
                        | Kind(type, nameof(Component.OnLate), HookKinds.Late),
                    type.GetCustomAttribute<FrameOrderAttribute>()?.Order ?? 0
                )
        );

    static HookKinds Kind(Type type, string hook, HookKinds kind) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType == typeof(Component)
            ? HookKinds.None
            : kind;

    /// <summary>
    /// Each value is one bit, so that a set fits in one number: Step | Frame is 5, and testing it
    /// for Late gives 0.
    /// </summary>
    [Flags]
    enum HookKinds
    {
        None = 0,
        Step = 1,
        Animate = 2,
        Frame = 4,
        Late = 8,
    }
}
