namespace Lattix;

/// <summary>The view manager's configuration: template folders, the views' parent object, and starting views.</summary>
public sealed class LattixConfig
{
    /// <summary>The folders searched for view templates. If several have a template, the last folder wins.</summary>
    public List<string> LattixResourcesPath = [];

    /// <summary>The path of the object that is the parent of all views.</summary>
    public string LattixInstantiatePath = "Views/";

    /// <summary>The path of the object that is the parent of all models.</summary>
    public string LattixModelInstantiatePath = "Model/";

    /// <summary>
    /// True to activate a view's whole hierarchy before its set-up. The view then has to deactivate the parts that
    /// start hidden.
    /// </summary>
    public bool LattixEnableAllObjects = true;

    /// <summary>Starting views that take precedence over those that the scenes were registered with.</summary>
    public List<LattixStartingView> StartingView = [];

    /// <summary>The table that a <see cref="FlowController"/> follows.</summary>
    public List<FlowItem> FlowInfo = [];

    /// <summary>
    /// Loads the resource "LXConfig". No view can open without it, so a damaged one gives the defaults.
    /// </summary>
    public static LattixConfig Load()
    {
        const string Name = "LXConfig";
        if (World.Current.Resource<LattixConfig>(Name) is { LattixResourcesPath.Count: > 0 } config)
            return config;
        World.Current.Log.Error($"{Name} is missing or damaged; using the defaults.");
        return new LattixConfig { LattixResourcesPath = [GameViews.Folder] };
    }

    public LattixStartingView GetViewDataForScene(string sceneName) =>
        StartingView.Find(view => view.SceneName == sceneName)
        ?? GameViews.StartingViewOf(sceneName)
        ?? new LattixStartingView { SceneName = sceneName };

    /// <summary>Returns the folder that has the view's template, or "/" if none has it.</summary>
    public string ViewTemplatePath(string viewName) =>
        LattixResourcesPath
            .Select(FolderInResources)
            .LastOrDefault(folder => World.Current.Templates.Find(folder, viewName) is not null, "/");

    /// <summary>Strips everything up to and including "Resources" from a path, and adds a trailing slash.</summary>
    static string FolderInResources(string path)
    {
        const string Resources = "Resources";
        var index = path.IndexOf(Resources, StringComparison.Ordinal);
        if (index >= 0)
            path = path[(index + Resources.Length)..].TrimStart('/');
        return path.EndsWith('/') ? path : path + "/";
    }

    /// <summary>Returns the parent object of all views, creating it if necessary.</summary>
    public SceneObject DetermineParentObjectPath() => FindOrCreate(LattixInstantiatePath);

    /// <summary>Returns the parent object of all models, creating it if necessary.</summary>
    public SceneObject DetermineParentModelObjectPath() => FindOrCreate(LattixModelInstantiatePath);

    static SceneObject FindOrCreate(string path)
    {
        SceneObject? parent = null;
        foreach (var name in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
            parent =
                (parent is null ? World.Current.Find(name) : parent.Find(name)) ?? World.Current.Create(name, parent);
        parent!.GetOrAdd<LattixSingleObject>();
        return parent;
    }
}

/// <summary>Names the view that opens with a scene if the scene contains no view itself.</summary>
public sealed class LattixStartingView
{
    public string SceneName = "";

    /// <summary>The name of the view's class, including its namespace.</summary>
    public string StartingViewName = "";

    public ViewType StartingViewType;
}

public enum ViewType
{
    View = 0,
    Overlay = 1,
}
