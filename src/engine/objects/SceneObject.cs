using System.Collections;
using System.Numerics;

namespace Engine;

/// <summary>
/// A named node of the hierarchy, with a transform and components. A tree that is in no world is a template: plain data
/// whose hooks never run. Its hooks start when it is added to a world, or to an object in one.
/// </summary>
/// <example><code>new SceneObject("Star") { new Image { ... }, new SceneObject("Glow") { ... } }</code></example>
public sealed partial class SceneObject : EngineObject, IEnumerable<SceneObject>
{
    readonly List<SceneObject> _children = [];
    readonly List<Component> _components = [];
    bool _active = true;

    public SceneObject(
        string name = "",
        Vector3 at = default,
        float angle = 0,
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
        if (angle != 0)
            LocalAngles = new Vector3(0, 0, angle);
    }

    /// <summary>The world that the object is in; null for a template and after destruction.</summary>
    public World? World { get; internal set; }

    /// <summary>The scene that the object is unloaded with; null if it is kept across scenes.</summary>
    public Scene? Scene => Root.RootScene;

    internal Scene? RootScene;

    public string Tag { get; set; }

    public int Layer { get; set; }

    public SceneObject? Parent { get; private set; }

    public SceneObject Root => Parent is null ? this : Parent.Root;

    /// <summary>The names from the root down to this object, joined by slashes.</summary>
    public string Path => Parent is null ? Name : $"{Parent.Path}/{Name}";

    public IReadOnlyList<SceneObject> Children => _children;

    public IReadOnlyList<Component> Components => _components;

    // The same lists as concrete types, so that per-frame loops can enumerate them without allocating.
    internal List<SceneObject> ChildList => _children;

    internal List<Component> ComponentList => _components;

    /// <summary>
    /// The object's own active flag. It takes effect only while all ancestors are active too: see
    /// <see cref="ActiveInTree"/>.
    /// </summary>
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

    /// <summary>How often the object has become inactive in the tree. A routine ends when this count changes.</summary>
    internal int DeactivationCount { get; private set; }

    /// <summary>The object's index among its parent's children; later siblings are drawn on top.</summary>
    public int SiblingIndex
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

    /// <summary>
    /// Adds a component. Collection initializers call this, so that trees can be written as literals.
    /// </summary>
    public void Add(Component component)
    {
        if (IsDestroyed)
            throw new InvalidOperationException($"{this} has been destroyed.");
        if (component.IsAdded)
            throw new InvalidOperationException($"{component} has already been added to an object.");
        component.Object = this;
        _components.Add(component);
        OnComponentAdded(component);
        World?.TreeChanged();
        World?.Lifecycle.Refresh(component);
    }

    /// <summary>Adds a child, which keeps its local transform. Collection initializers call this.</summary>
    public void Add(SceneObject child) => child.SetParent(this, keepWorldTransform: false);

    /// <summary>Adds a new component. If the object is active in a world, <c>OnCreated</c> has run on return.</summary>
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
            if (component is T found && !component.IsMarkedForDestruction)
                return found;
        return null;
    }

    /// <summary>Returns the component of this type, adding one if there is none.</summary>
    public T GetOrAdd<T>()
        where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>
    /// Returns the first component of this type on this object or a descendant, depth first, or null.
    /// </summary>
    public T? GetInChildren<T>(bool includeInactive = false)
        where T : class
    {
        if ((!Active && !includeInactive) || IsMarkedForDestruction)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in _children)
            if (child.GetInChildren<T>(includeInactive) is { } found)
                return found;
        return null;
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        GetAllInChildren(found, includeInactive);
        return found;
    }

    public void GetAllInChildren<T>(List<T> found, bool includeInactive = false)
        where T : class
    {
        if ((!Active && !includeInactive) || IsMarkedForDestruction)
            return;
        foreach (var component in _components)
            if (component is T match && !component.IsMarkedForDestruction)
                found.Add(match);
        foreach (var child in _children)
            child.GetAllInChildren(found, includeInactive);
    }

    /// <summary>
    /// Returns the component of this type on this object or the nearest ancestor that has one, or null.
    /// </summary>
    public T? GetInParents<T>()
        where T : class
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Returns the descendant, active or not, at a path such as "Panel/Buttons/Play", or null.</summary>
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

    /// <summary>Like <see cref="GetInParents"/>, for a component that has to be there.</summary>
    /// <exception cref="InvalidOperationException">Neither the object nor an ancestor has the component.</exception>
    public T RequireInParents<T>()
        where T : class =>
        GetInParents<T>() ?? throw new InvalidOperationException($"\"{Path}\" is not inside a {typeof(T).Name}.");

    SceneObject? Child(ReadOnlySpan<char> name)
    {
        foreach (var child in _children)
            if (!child.IsMarkedForDestruction && name.SequenceEqual(child.Name))
                return child;
        return null;
    }

    /// <summary>Returns the first descendant with this tag, depth first, active or not, or null.</summary>
    public SceneObject? FindTagged(string tag)
    {
        foreach (var child in _children)
        {
            if (child.IsMarkedForDestruction)
                continue;
            if (child.Tag == tag)
                return child;
            if (child.FindTagged(tag) is { } found)
                return found;
        }
        return null;
    }

    public void SetLayer(int layer, bool includeChildren = false)
    {
        Layer = layer;
        if (includeChildren)
            foreach (var child in _children)
                child.SetLayer(layer, true);
    }

    public bool IsSelfOrDescendantOf(SceneObject other)
    {
        for (var at = this; at is not null; at = at.Parent)
            if (at == other)
                return true;
        return false;
    }

    /// <summary>Makes the object the last child of another object, or a root.</summary>
    /// <param name="parent">The new parent, or null to become a root.</param>
    /// <param name="keepWorldTransform">
    /// True keeps the world position, rotation and scale; false keeps the local ones.
    /// </param>
    public void SetParent(SceneObject? parent, bool keepWorldTransform = true)
    {
        if (parent == Parent)
            return;
        if (IsDestroyed || parent is { IsDestroyed: true })
            throw new InvalidOperationException($"{(IsDestroyed ? this : parent)} has been destroyed.");
        if (parent is not null && parent.IsSelfOrDescendantOf(this))
            throw new InvalidOperationException($"{this} can't become its own descendant.");
        if (World is not null && parent is not null && parent.World != World)
            throw new InvalidOperationException($"{this} is in a world, and its new parent isn't in that world.");

        var (position, rotation, scale) = keepWorldTransform ? (Position, Rotation, WorldScale) : default;
        var world = parent?.World ?? World;
        var scene = Scene;
        Siblings.Remove(this);
        Parent?.Rect?.LayoutChanged();
        Parent = parent;
        RootScene = parent is null ? scene : null;
        if (parent is not null)
            parent._children.Add(this);
        else
            world?.Roots.Add(this);
        ParentChanged();
        if (keepWorldTransform)
        {
            (Position, Rotation) = (position, rotation);
            WorldScale = scale;
        }
        if (world is not null && World is null)
            SetWorld(world);
        parent?.Rect?.LayoutChanged();
        world?.TreeChanged();
        RefreshActive();
    }

    /// <summary>Makes the object a root that, with its descendants, survives scene changes.</summary>
    public void KeepAcrossScenes()
    {
        SetParent(null);
        RootScene = null;
    }

    /// <summary>
    /// Destroys the object and its descendants at the end of the frame, or immediately. A second call is harmless.
    /// </summary>
    public void Destroy(bool immediately = false)
    {
        if (!IsDestroyed)
            (World ?? World.Current).Lifecycle.Destroy(this, immediately);
    }

    /// <summary>
    /// Copies this tree, which may be a template or in a world. The copy is added to <paramref name="parent"/>, or else
    /// to the active scene; if it is then active in a world, its creation hooks have run on return.
    /// </summary>
    /// <remarks>
    /// Copied are the components' public fields, public auto-properties with a public setter, public get-only
    /// collections, and fields marked <see cref="AuthoredAttribute"/>. Arrays, lists, dictionaries, hash sets, queues
    /// and stacks are duplicated. References into the tree are redirected to the copy, also inside those collections,
    /// structs and records. Other objects, such as sprites, are shared. Handlers and private state start fresh.
    /// While <see cref="Engine.World.ChecksCopies"/> is true, an error is logged if the copy still refers to the
    /// original tree, shares a mutable collection with it, or lacks data of a component whose hooks have never run.
    /// </remarks>
    public SceneObject Copy(SceneObject? parent = null, string? name = null)
    {
        var copy = Copier.Copy(this);
        copy.Name = name ?? Name;
        if (parent is not null)
            copy.SetParent(parent, keepWorldTransform: false);
        else
            (World ?? World.Current).Add(copy);
        return copy;
    }

    internal void SetWorld(World world)
    {
        World = world;
        foreach (var child in _children)
            child.SetWorld(world);
    }

    internal void RefreshActive()
    {
        if (World is null)
            return;
        var active = _active && Parent?.ActiveInTree != false;
        if (active == ActiveInTree)
            return;
        World.Lifecycle.SetActive(this, active);
    }

    internal void SetActiveInTree(bool active, List<Component> changed)
    {
        ActiveInTree = active;
        if (!active)
            DeactivationCount++;
        changed.AddRange(_components);
        foreach (var child in _children)
            if (child._active && child.ActiveInTree != active)
                child.SetActiveInTree(active, changed);
    }

    /// <summary>Appends all components of the tree to the list, depth first, whatever their state.</summary>
    internal void CollectComponents(List<Component> found)
    {
        found.AddRange(_components);
        foreach (var child in _children)
            child.CollectComponents(found);
    }

    /// <summary>Detaches the tree from its parent and marks all its objects and components as destroyed.</summary>
    internal void DetachAndMarkDestroyed()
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
