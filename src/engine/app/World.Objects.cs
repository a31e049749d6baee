namespace Engine;

// The objects of a world and how they are found.
public sealed partial class World
{
    internal List<SceneObject> Roots { get; } = [];

    /// <summary>Numbers of the layers that have names.</summary>
    public Dictionary<string, int> Layers { get; } =
        new()
        {
            ["Default"] = 0,
            ["Ignored by rays"] = 2,
            ["UI"] = 5,
        };

    /// <summary>Moves on whenever the tree changes its shape.</summary>
    internal int TreeVersion { get; private set; }

    internal void TreeChanged() => TreeVersion++;

    /// <summary>Brings a tree to life in the active scene. Its creation hooks have run when the call returns.</summary>
    public SceneObject Add(SceneObject root)
    {
        MustBeFree(root);
        Add([root], Scenes.Active);
        return root;
    }

    /// <summary>A new, empty object in the active scene.</summary>
    public SceneObject Create(string name, SceneObject? parent = null)
    {
        var made = new SceneObject(name);
        if (parent is null)
            Add(made);
        else
            parent.Add(made);
        return made;
    }

    internal static void MustBeFree(SceneObject root)
    {
        if (root.World is not null || root.Parent is not null || root.IsDestroyed)
            throw new InvalidOperationException($"{root} lives already, or is a part of something else.");
    }

    /// <summary>All of them exist before the first creation hook runs.</summary>
    internal void Add(List<SceneObject> roots, Scene scene)
    {
        foreach (var root in roots)
        {
            root.OwnScene = scene;
            Roots.Add(root);
            root.Enter(this);
        }
        TreeChanged();
        Life.SwitchAll(roots.Where(static root => root.Active).ToArray(), true);
    }

    /// <summary>The first active component of a class or interface, in order of the tree.</summary>
    public T? Find<T>()
        where T : class
    {
        foreach (var root in Roots)
            if (root.GetBelow<T>() is { } found)
                return found;
        return null;
    }

    public List<T> FindAll<T>(bool inactiveToo = false)
        where T : class
    {
        var found = new List<T>();
        foreach (var root in Roots)
            root.GetAllBelow(found, inactiveToo);
        return found;
    }

    /// <summary>The first active object with this tag.</summary>
    public SceneObject? FindTagged(string tag) => Find(tag, static (thing, tag) => thing.Tag == tag ? thing : null);

    /// <summary>The first active object at a path such as "Menu/Panel", whose first name may stand anywhere.</summary>
    public SceneObject? Find(string path) => Find(path, Follow);

    static SceneObject? Follow(SceneObject thing, string path)
    {
        var slash = path.IndexOf('/');
        if (!path.AsSpan(0, slash < 0 ? path.Length : slash).SequenceEqual(thing.Name))
            return null;
        return slash < 0 ? thing
            : thing.Find(path.AsSpan(slash + 1)) is { ActiveInTree: true } found ? found
            : null;
    }

    SceneObject? Find(string what, Func<SceneObject, string, SceneObject?> match)
    {
        foreach (var root in Roots)
            if (Find(root, what, match) is { } found)
                return found;
        return null;
    }

    static SceneObject? Find(SceneObject at, string what, Func<SceneObject, string, SceneObject?> match)
    {
        if (!at.Active || at.IsDoomed)
            return null;
        if (match(at, what) is { } own)
            return own;
        foreach (var child in at.ChildList)
            if (Find(child, what, match) is { } found)
                return found;
        return null;
    }
}
