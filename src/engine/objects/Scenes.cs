namespace Engine;

/// <summary>
/// Registers, loads and unloads scenes. A requested scene enters the world at the start of the next frame, or once its
/// background build has finished.
/// </summary>
public sealed class Scenes
{
    readonly World _world;
    readonly Dictionary<string, Func<IEnumerable<SceneObject>>> _builders = [];
    readonly List<SceneLoad> _loads = [];
    readonly List<Scene> _loaded = [];

    internal Scenes(World world) => _world = world;

    /// <summary>The scene that was last loaded non-additively. New root objects join it.</summary>
    public Scene Active { get; private set; } = new("");

    public IReadOnlyList<Scene> Loaded => _loaded;

    /// <summary>Raised when a scene's creation hooks have run, before its start hooks.</summary>
    public Signal<Scene> SceneLoaded { get; } = new();

    /// <summary>Registers a scene under a name, with the function that builds its root objects.</summary>
    public void Add(string name, Func<IEnumerable<SceneObject>> build) => _builders[name] = build;

    public bool Has(string name) => _builders.ContainsKey(name);

    /// <summary>Requests a scene, which replaces all loaded scenes unless it is additive.</summary>
    /// <param name="name">The name that the scene was registered under.</param>
    /// <param name="additive">True keeps the scenes that are already loaded.</param>
    /// <param name="inBackground">
    /// True builds the scene on a worker thread while the game goes on, if the world <see cref="World.RunsInRealTime"/>.
    /// </param>
    public SceneLoad Load(string name, bool additive = false, bool inBackground = false)
    {
        var load = new SceneLoad(name, additive);
        if (!_builders.TryGetValue(name, out var build))
        {
            _world.Log.Error($"There is no scene \"{name}\"");
            load.Finish(null);
            return load;
        }
        load.Objects = new Task<List<SceneObject>>(() => build().ToList());
        if (inBackground && _world.RunsInRealTime)
            load.Objects.Start(TaskScheduler.Default);
        _loads.Add(load);
        return load;
    }

    /// <summary>Unloads an additively loaded scene; its objects are destroyed at the end of the frame.</summary>
    public void Unload(Scene scene)
    {
        foreach (var root in scene.Roots)
            root.Destroy();
        _loaded.Remove(scene);
    }

    internal void ProcessLoads()
    {
        // A load requested by a creation hook waits for the next frame, so that this scene's start hooks run first.
        for (var count = _loads.Count; count > 0; count--)
        {
            var load = _loads[0];
            if (load.Objects!.Status == TaskStatus.Created)
                load.Objects.RunSynchronously(TaskScheduler.Default);
            if (!load.Objects.IsCompleted)
                return;
            _loads.RemoveAt(0);
            CompleteLoad(load);
        }
    }

    void CompleteLoad(SceneLoad load)
    {
        List<SceneObject> roots;
        try
        {
            roots = load.Objects!.GetAwaiter().GetResult();
            roots.ForEach(World.ThrowIfAttached);
        }
        catch (Exception failure)
        {
            _world.Log.Error($"Scene \"{load.Name}\"", failure);
            load.Finish(null);
            return;
        }
        if (!load.IsAdditive)
        {
            foreach (var root in _world.Roots.ToArray())
                if (root.RootScene is not null)
                    root.Destroy(immediately: true);
            _loaded.Clear();
        }
        var scene = new Scene(load.Name);
        _loaded.Add(scene);
        if (!load.IsAdditive)
            Active = scene;
        _world.Add(roots, scene);
        _world.Log.Info($"Scene \"{scene.Name}\"");
        SceneLoaded.Raise(scene);
        load.Finish(scene);
    }
}

/// <summary>A request to load a scene. Poll <see cref="IsDone"/> or subscribe to <see cref="Done"/>.</summary>
public sealed class SceneLoad(string name, bool additive)
{
    internal Task<List<SceneObject>>? Objects { get; set; }

    internal bool IsAdditive { get; } = additive;

    public string Name { get; } = name;

    public bool IsDone { get; private set; }

    /// <summary>The loaded scene; null while loading and after a failure.</summary>
    public Scene? Scene { get; private set; }

    /// <summary>Raised when the scene has loaded (before its start hooks run) or has failed to load.</summary>
    public Signal Done { get; } = new();

    /// <param name="scene">Null if the scene has failed to load.</param>
    internal void Finish(Scene? scene)
    {
        Scene = scene;
        IsDone = true;
        Done.Raise();
    }
}
