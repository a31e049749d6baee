using System.Collections;
using System.Numerics;

namespace Engine;

/// <summary>
/// A named place in a tree, with components that make it something. Outside a world it is a template: plain data whose
/// hooks never run. It comes alive when it is added to a world, or to an object that is in one.
/// <code>new SceneObject("Star") { new Image { ... }, new SceneObject("Glow") { ... } }</code>
/// </summary>
public sealed partial class SceneObject : Thing, IEnumerable<SceneObject>
{
    readonly List<SceneObject> _children = [];
    readonly List<Component> _components = [];
    bool _active = true;

    public SceneObject(
        string name = "",
        Vector3 at = default,
        float turn = 0,
        float scale = 1,
        bool active = true,
        string tag = "",
        int layer = 0
    )
    {
        Name = name;
        _active = active;
        Tag = tag;
        Layer = layer;
        _position = at;
        _scale = new Vector3(scale);
        if (turn != 0)
            LocalAngles = new Vector3(0, 0, turn);
    }

    /// <summary>The world that it lives in, or none for a template.</summary>
    public World? World { get; internal set; }

    /// <summary>The scene whose end it shares, or none when it outlives them all.</summary>
    public Scene? Scene => Root.OwnScene;

    internal Scene? OwnScene;

    public string Tag { get; set; }

    public int Layer { get; set; }

    public SceneObject? Parent { get; private set; }

    public SceneObject Root => Parent is null ? this : Parent.Root;

    /// <summary>The names from the root down to this object, joined by slashes.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    // The same lists, for loops that run each frame: they can be walked without garbage.
    internal List<SceneObject> ChildList => _children;

    internal List<Component> ComponentList => _components;

    /// <summary>Its own switch. Objects below an inactive one are off too, whatever their own switch says.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value)
                return;
            _active = value;
            RefreshActive();
        }
    }

    public bool ActiveInTree { get; private set; }

    /// <summary>Counts how often it was switched off, with or below another; what runs on it ends with that.</summary>
    internal int TimesHidden { get; private set; }

    /// <summary>Place among the parent's children; the last one is drawn on top.</summary>
    public int Place
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            Parent?.Rect?.LayoutChanged();
            World?.TreeChanged();
        }
    }

    List<SceneObject> Siblings => Parent?._children ?? World?.Roots ?? [this];

    /// <summary>Adds a component, for building trees as literals.</summary>
    public void Add(Component component)
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"{this} has been destroyed.");
        if (component.IsAdded)
            throw new InvalidOperationException($"{component} belongs to an object already.");
        component.Object = this;
        _components.Add(component);
        Added(component);
        World?.TreeChanged();
        World?.Life.Refresh(component);
    }

    /// <summary>Adds a child, for building trees as literals.</summary>
    public void Add(SceneObject child) => child.SetParent(this, keepPlace: false);

    /// <summary>Adds a component; its creation hook has run when the call returns, if the object is active.</summary>
    public T Add<T>()
        where T : Component, new()
    {
        var component = new T();
        Add(component);
        return component;
    }

    public T? Get<T>()
        where T : class
    {
        foreach (var component in _components)
            if (component is T found && !component.IsDoomed)
                return found;
        return null;
    }

    /// <summary>The component of this kind, added when there is none.</summary>
    public T GetOrAdd<T>()
        where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>Own components first, then the children's, depth first.</summary>
    public T? GetBelow<T>(bool inactiveToo = false)
        where T : class
    {
        if ((!Active && !inactiveToo) || IsDoomed)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in _children)
            if (child.GetBelow<T>(inactiveToo) is { } found)
                return found;
        return null;
    }

    public List<T> GetAllBelow<T>(bool inactiveToo = false)
        where T : class
    {
        var found = new List<T>();
        GetAllBelow(found, inactiveToo);
        return found;
    }

    public void GetAllBelow<T>(List<T> found, bool inactiveToo = false)
        where T : class
    {
        if ((!Active && !inactiveToo) || IsDoomed)
            return;
        foreach (var component in _components)
            if (component is T match && !component.IsDoomed)
                found.Add(match);
        foreach (var child in _children)
            child.GetAllBelow(found, inactiveToo);
    }

    /// <summary>On the object itself or the nearest one above it.</summary>
    public T? GetAbove<T>()
        where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The child at a path such as "Panel/Buttons/Play", inactive ones included.</summary>
    public SceneObject? Find(ReadOnlySpan<char> path)
    {
        var at = this;
        foreach (var part in path.Split('/'))
        {
            at = at.Child(path[part]);
            if (at is null)
                return null;
        }
        return at;
    }

    /// <summary>Like <see cref="Find"/>, for a child that has to be there.</summary>
    /// <exception cref="InvalidOperationException">There is no child at this path.</exception>
    public SceneObject Require(string path) =>
        Find(path) ?? throw new InvalidOperationException($"\"{Path}\" has no child \"{path}\".");

    /// <summary>Like <see cref="Get"/>, for a component that has to be there.</summary>
    /// <exception cref="InvalidOperationException">The object has no such component.</exception>
    public T Require<T>()
        where T : class => Get<T>() ?? throw new InvalidOperationException($"\"{Path}\" has no {typeof(T).Name}.");

    /// <summary>Returns a component of the child at a path; both have to be there.</summary>
    /// <exception cref="InvalidOperationException">The child or its component is missing.</exception>
    public T Require<T>(string path)
        where T : class => Require(path).Require<T>();

    SceneObject? Child(ReadOnlySpan<char> name)
    {
        foreach (var child in _children)
            if (!child.IsDoomed && name.SequenceEqual(child.Name))
                return child;
        return null;
    }

    /// <summary>The first object below with this tag, depth first, inactive ones included.</summary>
    public SceneObject? FindTagged(string tag)
    {
        foreach (var child in _children)
        {
            if (child.IsDoomed)
                continue;
            if (child.Tag == tag)
                return child;
            if (child.FindTagged(tag) is { } found)
                return found;
        }
        return null;
    }

    public void SetLayer(int layer, bool childrenToo = false)
    {
        Layer = layer;
        if (childrenToo)
            foreach (var child in _children)
                child.SetLayer(layer, true);
    }

    public bool IsBelow(SceneObject other)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at == other)
                return true;
        return false;
    }

    /// <summary>Moves it below another object, or to the top when there is none.</summary>
    /// <param name="parent">The object that it comes to hang on.</param>
    /// <param name="keepPlace">Stays where it is in the world; otherwise it keeps its place relative to its parent.</param>
    public void SetParent(SceneObject? parent, bool keepPlace = true)
    {
        if (parent == Parent)
            return;
        if (IsDestroyed || parent is { IsDestroyed: true })
            throw new InvalidOperationException($"{(IsDestroyed ? this : parent)} has been destroyed.");
        if (parent is not null && parent.IsBelow(this))
            throw new InvalidOperationException($"{this} can't hang below itself.");
        if (World is not null && parent is not null && parent.World != World)
            throw new InvalidOperationException($"{this} lives and can't hang below a template.");

        var (position, rotation, scale) = keepPlace ? (Position, Rotation, WorldScale) : default;
        var world = parent?.World ?? World;
        var scene = Scene;
        Siblings.Remove(this);
        Parent?.Rect?.LayoutChanged();
        Parent = parent;
        OwnScene = parent is null ? scene : null;
        if (parent is not null)
            parent._children.Add(this);
        else
            world?.Roots.Add(this);
        ParentChanged();
        if (keepPlace)
        {
            (Position, Rotation) = (position, rotation);
            WorldScale = scale;
        }
        if (world is not null && World is null)
            Enter(world);
        parent?.Rect?.LayoutChanged();
        world?.TreeChanged();
        RefreshActive();
    }

    /// <summary>Makes it a root of the world that outlives its scene, with all below it.</summary>
    public void Keep()
    {
        SetParent(null);
        OwnScene = null;
    }

    /// <summary>At the end of the frame, or at once. A second time is harmless.</summary>
    public void Destroy(bool atOnce = false)
    {
        if (!IsDestroyed)
            (World ?? World.Current).Life.Destroy(this, atOnce);
    }

    /// <summary>A copy of the whole tree, from a template or a living object, alive when the call returns.</summary>
    public SceneObject Copy(SceneObject? parent = null, string? name = null)
    {
        var copy = Copier.Copy(this);
        copy.Name = name ?? Name;
        if (parent is not null)
            copy.SetParent(parent, keepPlace: false);
        else
            (World ?? World.Current).Add(copy);
        return copy;
    }

    internal void Enter(World world)
    {
        World = world;
        foreach (var child in _children)
            child.Enter(world);
    }

    internal void RefreshActive()
    {
        if (World is null)
            return;
        var active = _active && Parent?.ActiveInTree != false;
        if (active == ActiveInTree)
            return;
        World.Life.Switch(this, active);
    }

    internal void SetActiveInTree(bool active, List<Component> changed)
    {
        ActiveInTree = active;
        if (!active)
            TimesHidden++;
        changed.AddRange(_components);
        foreach (var child in _children)
            if (child._active && child.ActiveInTree != active)
                child.SetActiveInTree(active, changed);
    }

    /// <summary>All components of the tree, own first, then depth first, whatever their state.</summary>
    internal void GetTree(List<Component> found)
    {
        found.AddRange(_components);
        foreach (var child in _children)
            child.GetTree(found);
    }

    /// <summary>Cuts the tree off its parent; nothing in it exists any more.</summary>
    internal void End()
    {
        Siblings.Remove(this);
        Parent = null;
        MarkDestroyed();
    }

    void MarkDestroyed()
    {
        IsDestroyed = true;
        World = null;
        foreach (var component in _components)
            component.IsDestroyed = true;
        foreach (var child in _children)
            child.MarkDestroyed();
    }

    internal void Remove(Component component)
    {
        _components.Remove(component);
        World?.TreeChanged();
    }

    IEnumerator<SceneObject> IEnumerable<SceneObject>.GetEnumerator() => _children.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => _children.GetEnumerator();
}
