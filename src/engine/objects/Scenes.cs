namespace Engine;

/// <summary>The scenes that the game can load, and those that are. A loaded scene comes alive at the next frame's start.</summary>
public sealed class Scenes
{
    readonly World _world;
    readonly Dictionary<string, Func<IEnumerable<SceneObject>>> _builders = [];
    readonly List<SceneLoad> _loads = [];
    readonly List<Scene> _loaded = [];

    internal Scenes(World world) => _world = world;

    /// <summary>The scene loaded last in place of others.</summary>
    public Scene Active { get; private set; } = new("");

    public IReadOnlyList<Scene> Loaded => _loaded;

    /// <summary>Raised when a scene's creation hooks have run, before its start hooks.</summary>
    public Signal<Scene> CameAlive { get; } = new();

    /// <summary>Makes a scene known by its name, with the method that builds its objects.</summary>
    public void Add(string name, Func<IEnumerable<SceneObject>> build) => _builders[name] = build;

    public bool Has(string name) => _builders.ContainsKey(name);

    /// <summary>Loads a scene in place of all others, or beside them.</summary>
    /// <param name="name">The name that it was added under.</param>
    /// <param name="beside">The scenes that are loaded stay.</param>
    /// <param name="inBackground">Builds it on a worker thread while the game goes on.</param>
    public SceneLoad Load(string name, bool beside = false, bool inBackground = false)
    {
        var load = new SceneLoad(name, beside);
        if (!_builders.TryGetValue(name, out var build))
        {
            _world.Log.Error($"There is no scene \"{name}\"");
            load.Fail();
            return load;
        }
        load.Objects = inBackground
            ? Task.Run(() => build().ToList())
            : new Task<List<SceneObject>>(() => build().ToList());
        _loads.Add(load);
        return load;
    }

    /// <summary>Takes away a scene that was loaded beside others.</summary>
    public void Unload(Scene scene)
    {
        foreach (var root in scene.Roots)
            root.Destroy();
        _loaded.Remove(scene);
    }

    internal void BringAlive()
    {
        // What is asked for while a scene comes alive waits for the next frame, so that this one starts.
        for (var count = _loads.Count; count > 0; count--)
        {
            var load = _loads[0];
            if (load.Objects!.Status == TaskStatus.Created)
                load.Objects.RunSynchronously();
            // With nobody watching there is nothing to keep moving meanwhile, and every run comes out the same.
            if (!load.Objects.IsCompleted && _world.Screen is not null)
                return;
            _loads.RemoveAt(0);
            BringAlive(load);
        }
    }

    void BringAlive(SceneLoad load)
    {
        List<SceneObject> roots;
        try
        {
            roots = load.Objects!.GetAwaiter().GetResult();
            roots.ForEach(World.MustBeFree);
        }
        catch (Exception failure)
        {
            _world.Log.Error($"Scene \"{load.Name}\"", failure);
            load.Fail();
            return;
        }
        if (!load.Beside)
        {
            foreach (var root in _world.Roots.ToArray())
                if (root.OwnScene is not null)
                    root.Destroy(atOnce: true);
            _loaded.Clear();
        }
        var scene = new Scene(load.Name);
        _loaded.Add(scene);
        if (!load.Beside)
            Active = scene;
        _world.Add(roots, scene);
        _world.Log.Info($"Scene \"{scene.Name}\"");
        CameAlive.Raise(scene);
        load.Finish(scene);
    }
}

/// <summary>A scene on its way: wait for it in a routine, or be told.</summary>
public sealed class SceneLoad(string name, bool beside)
{
    internal Task<List<SceneObject>>? Objects { get; set; }

    internal bool Beside { get; } = beside;

    public string Name { get; } = name;

    public bool IsDone { get; private set; }

    /// <summary>None when it could not be loaded.</summary>
    public Scene? Scene { get; private set; }

    /// <summary>Raised when it is alive or has failed, before its start hooks run.</summary>
    public Signal Done { get; } = new();

    internal void Finish(Scene scene)
    {
        Scene = scene;
        Fail();
    }

    internal void Fail()
    {
        IsDone = true;
        Done.Raise();
    }
}
