/*
 * Drives components through their creation, enable, start, per-frame, disable and destroy hooks,
 * with the flags IsCreated, IsOn and IsStarted recording how far each has come. Switching an
 * object or refreshing a component creates it, then enables it; an enabled one waits in _starting
 * until Start has run its start hook, and only then enters the hook lists that Step, Animate,
 * Frame and Late run. Destroy ends a thing at once or queues it in _doomed for Bury. Flags change
 * before their hook is called, so a hook that calls back in here finds the new state.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>Calls the hooks of a world's components in their order, and takes destroyed objects away.</summary>
sealed class Life(World world)
{
    static readonly ConcurrentDictionary<Type, (HookKinds, int)> _hooks = new();

    readonly HookList _steps = new(world, "step", static component => component.OnStep());
    readonly HookList _animations = new(world, "animation", static component => component.OnAnimate());
    readonly HookList _frames = new(world, "frame", static component => component.OnFrame());
    readonly HookList _lates = new(world, "late", static component => component.OnLate());
    /// <summary>
    /// Enabled components whose start hook is due. One that is enabled, disabled and enabled again
    /// before Start is in here twice; Start skips the second entry, as IsStarted is true by then.
    /// </summary>
    readonly List<Component> _starting = [];
    readonly List<Thing> _doomed = [];
    readonly Stack<List<Component>> _spareLists = new();
    int _created;

    public void Step() => _steps.Run();

    public void Animate() => _animations.Run();

    public void Frame() => _frames.Run();

    public void Late() => _lates.Run();

    /// <summary>Runs the start hooks that are due, those of objects made by them included.</summary>
    public void Start()
    {
        // By index, because a start hook may enable further components, which append to the list;
        // a foreach would throw on that.
        for (var i = 0; i < _starting.Count; i++)
        {
            var component = _starting[i];
            if (!component.IsOn || component.IsStarted)
                continue;
            component.IsStarted = true;
            Call(component, static started => started.OnStarted(), "start");
            if (component.IsOn)
                AddHooks(component);
        }
        _starting.Clear();
    }

    /// <summary>Switches an object and all below it on or off.</summary>
    public void Switch(SceneObject thing, bool active) => SwitchAll([thing], active);

    public void SwitchAll(ReadOnlySpan<SceneObject> things, bool active)
    {
        // A hook called below may switch other objects, so each nested call takes a list of its
        // own while this one is still being read.
        var changed = _spareLists.Count > 0 ? _spareLists.Pop() : [];
        foreach (var thing in things)
            thing.SetActiveInTree(active, changed);
        // All are created before the first is enabled, so that each finds the others ready.
        if (active)
            foreach (var component in changed)
                Create(component);
        foreach (var component in changed)
            RefreshOn(component);
        changed.Clear();
        _spareLists.Push(changed);
    }

    /// <summary>Brings a component's hooks in line with its switches.</summary>
    public void Refresh(Component component)
    {
        Create(component);
        RefreshOn(component);
    }

    void Create(Component component)
    {
        // Only the object's state in the tree counts here, so a component whose own IsActive is
        // false is still created; RefreshOn then leaves it off.
        if (component.IsCreated || component.IsDestroyed || !component.Object.ActiveInTree)
            return;
        component.IsCreated = true;
        component.CreationPlace = ++_created;
        Call(component, static created => created.OnCreated(), "creation");
    }

    void RefreshOn(Component component)
    {
        // IsCreated is false before creation and again once the destroy hook has begun, so neither
        // a new nor a destroyed component is switched on, whatever IsActive says.
        var on = component.IsCreated && component.IsActive;
        if (on == component.IsOn)
            return;
        component.IsOn = on;
        component.Switched(on);
        if (on)
        {
            Call(component, static enabled => enabled.OnEnabled(), "enable");
            // The hook may have switched it off again.
            if (!component.IsOn)
                return;
            if (component.IsStarted)
                AddHooks(component);
            else
                _starting.Add(component);
        }
        else
        {
            // For a component that never started there is no entry to take out, since AddHooks
            // runs only after the start.
            RemoveHooks(component);
            Call(component, static disabled => disabled.OnDisabled(), "disable");
        }
    }

    void AddHooks(Component component)
    {
        var (kinds, order) = Hooks(component.GetType());
        if ((kinds & HookKinds.Step) != 0)
            _steps.Add(component, order);
        if ((kinds & HookKinds.Animate) != 0)
            _animations.Add(component, order);
        if ((kinds & HookKinds.Frame) != 0)
            _frames.Add(component, order);
        if ((kinds & HookKinds.Late) != 0)
            _lates.Add(component, order);
    }

    void RemoveHooks(Component component)
    {
        var (kinds, order) = Hooks(component.GetType());
        if ((kinds & HookKinds.Step) != 0)
            _steps.Remove(component, order);
        if ((kinds & HookKinds.Animate) != 0)
            _animations.Remove(component, order);
        if ((kinds & HookKinds.Frame) != 0)
            _frames.Remove(component, order);
        if ((kinds & HookKinds.Late) != 0)
            _lates.Remove(component, order);
    }

    /// <summary>Takes an object or a component away, at once or when the frame ends.</summary>
    public void Destroy(Thing thing, bool atOnce)
    {
        // Read before the mark is set, so that a second Destroy doesn't queue the thing twice. One
        // that is queued and then destroyed at once stays in _doomed, and End returns early for
        // it.
        var known = thing.IsDoomed;
        thing.IsDoomed = true;
        if (atOnce)
            End(thing);
        else if (!known)
            _doomed.Add(thing);
    }

    /// <summary>Takes away what has been destroyed since the last time, also what the destroy hooks destroy.</summary>
    public void Bury()
    {
        for (var i = 0; i < _doomed.Count; i++)
            End(_doomed[i]);
        _doomed.Clear();
    }

    void End(Thing thing)
    {
        if (thing is SceneObject tree)
            End(tree);
        else
            End((Component)thing);
    }

    void End(SceneObject thing)
    {
        if (thing.IsDestroyed)
            return;
        // The disable hooks of the whole tree run before the first destroy hook, and components
        // are gathered only afterwards, so that changes made by the disable hooks count.
        if (thing.ActiveInTree)
            Switch(thing, false);
        var components = new List<Component>();
        thing.GetTree(components);
        foreach (var component in components)
            // The hook of one before may have saved it by giving it another parent.
            if (component.Object.IsBelow(thing))
                EndHooks(component);
        thing.End();
        world.TreeChanged();
    }

    void End(Component component)
    {
        if (component.IsDestroyed)
            return;
        if (component.IsOn)
        {
            // Set directly, as RefreshOn goes by IsActive, which may still be true here.
            component.IsOn = false;
            component.Switched(false);
            RemoveHooks(component);
            Call(component, static disabled => disabled.OnDisabled(), "disable");
        }
        EndHooks(component);
        // Set only after the hooks, so that OnDisabled and OnDestroyed run on a component that is
        // still attached and not yet destroyed.
        component.IsDestroyed = true;
        component.Object.Remove(component);
    }

    void EndHooks(Component component)
    {
        if (!component.IsCreated || component.IsDestroyed)
            return;
        component.IsCreated = false;
        Call(component, static destroyed => destroyed.OnDestroyed(), "destroy");
    }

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
    /// A type that overrides OnStep and OnLate and has no FrameOrder gives kinds 1 | 8 = 9 and
    /// order 0.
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

    /// <summary>
    /// An override inherited from a class between counts too, because its declaring type isn't
    /// Component. The lookup finds non-public methods only, so the hooks must stay non-public.
    /// </summary>
    static HookKinds Kind(Type type, string hook, HookKinds kind) =>
        type.GetMethod(hook, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType == typeof(Component)
            ? HookKinds.None
            : kind;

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
