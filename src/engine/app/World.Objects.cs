namespace Engine;

// Adding and finding a world's objects.
public sealed partial class World
{
    internal List<SceneObject> Roots { get; } = [];

    /// <summary>Layer numbers by name.</summary>
    public Dictionary<string, int> Layers { get; } =
        new()
        {
            ["Default"] = 0,
            ["Ignored by rays"] = 2,
            ["UI"] = 5,
        };

    /// <summary>Incremented whenever the hierarchy changes.</summary>
    internal int TreeVersion { get; private set; }

    internal void TreeChanged() => TreeVersion++;

    /// <summary>Adds a tree to the active scene. The creation hooks of its active objects have run on return.</summary>
    public SceneObject Add(SceneObject root)
    {
        ThrowIfAttached(root);
        Add([root], Scenes.Active);
        return root;
    }

    /// <summary>
    /// Creates an empty object as a child of the given parent, or else as a root of the active scene.
    /// </summary>
    public SceneObject Create(string name, SceneObject? parent = null)
    {
        var created = new SceneObject(name);
        if (parent is null)
            Add(created);
        else
            parent.Add(created);
        return created;
    }

    internal static void ThrowIfAttached(SceneObject root)
    {
        if (root.World is not null || root.Parent is not null || root.IsDestroyed)
            throw new InvalidOperationException($"{root} is already in a world, has a parent, or is destroyed.");
    }

    /// <summary>Adds several trees to a scene. All are in the world before the first creation hook runs.</summary>
    internal void Add(List<SceneObject> roots, Scene scene)
    {
        foreach (var root in roots)
        {
            root.RootScene = scene;
            Roots.Add(root);
            root.SetWorld(this);
        }
        TreeChanged();
        Lifecycle.SetAllActive(roots.Where(static root => root.Active).ToArray(), true);
    }

    /// <summary>Returns the first component of this type on an active object, in tree order, or null.</summary>
    public T? Find<T>()
        where T : class
    {
        foreach (var root in Roots)
            if (root.GetInChildren<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Like <see cref="Find{T}"/>, for a component that has to be there.</summary>
    /// <exception cref="InvalidOperationException">No active object has the component.</exception>
    public T Require<T>()
        where T : class =>
        Find<T>()
        ?? throw new InvalidOperationException($"Scene \"{Scenes.Active.Name}\" has no active {typeof(T).Name}.");

    public List<T> FindAll<T>(bool includeInactive = false)
        where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots)
            root.GetAllInChildren(found, includeInactive);
        return found;
    }

    /// <summary>Returns the first active object with this tag, or null.</summary>
    public SceneObject? FindTagged(string tag) =>
        Find(tag, static (candidate, tag) => candidate.Tag == tag ? candidate : null);

    /// <summary>
    /// Returns the first active object at a path such as "Menu/Panel", or null. The path may start at any depth.
    /// </summary>
    public SceneObject? Find(string path) => Find(path, MatchPath);

    static SceneObject? MatchPath(SceneObject candidate, string path)
    {
        var slash = path.IndexOf('/');
        if (!path.AsSpan(0, slash < 0 ? path.Length : slash).SequenceEqual(candidate.Name))
            return null;
        return slash < 0 ? candidate
            : candidate.Find(path.AsSpan(slash + 1)) is { ActiveInTree: true } found ? found
            : null;
    }

    SceneObject? Find(string key, Func<SceneObject, string, SceneObject?> match)
    {
        foreach (var root in Roots)
            if (Find(root, key, match) is { } found)
                return found;
        return null;
    }

    static SceneObject? Find(SceneObject at, string key, Func<SceneObject, string, SceneObject?> match)
    {
        if (!at.Active || at.IsMarkedForDestruction)
            return null;
        if (match(at, key) is { } own)
            return own;
        foreach (var child in at.ChildList)
            if (Find(child, key, match) is { } found)
                return found;
        return null;
    }
}
