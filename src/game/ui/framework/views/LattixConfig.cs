namespace Lattix;

/// <summary>Where views come from, where they live, and which one opens each scene.</summary>
public sealed class LattixConfig
{
    /// <summary>Folders of templates. A template in a later one wins over one of its name in an earlier one.</summary>
    public List<string> LattixResourcesPath = [];

    /// <summary>The object below which all views stand, as a path.</summary>
    public string LattixInstantiatePath = "Views/";

    /// <summary>All of a view is switched on before its set-up: what is to be hidden at first, the view hides itself.</summary>
    public bool LattixEnableAllObjects = true;

    public List<LattixStartingView> StartingView = [];

    /// <summary>The resource "LXConfig". Without it nothing could ever be shown, so the program carries a copy in itself.</summary>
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

    /// <summary>The folder that has this view's template; "/" when none has.</summary>
    public string ViewTemplatePath(string viewName) =>
        LattixResourcesPath
            .Select(FolderInResources)
            .LastOrDefault(folder => World.Current.Templates.Find(folder, viewName) is not null, "/");

    /// <summary>A folder may be given as it lies in a project.</summary>
    static string FolderInResources(string path)
    {
        const string Resources = "Resources";
        var at = path.IndexOf(Resources, StringComparison.Ordinal);
        if (at >= 0)
            path = path[(at + Resources.Length)..].TrimStart('/');
        return path.EndsWith('/') ? path : path + "/";
    }

    /// <summary>The object below which all views stand, made when it isn't there yet.</summary>
    public SceneObject DetermineParentObjectPath()
    {
        SceneObject? parent = null;
        foreach (var name in LattixInstantiatePath.Split('/', StringSplitOptions.RemoveEmptyEntries))
            parent =
                (parent is null ? World.Current.Find(name) : parent.Find(name)) ?? World.Current.Create(name, parent);
        parent!.GetOrAdd<LattixSingleObject>();
        return parent;
    }
}

/// <summary>The view that a scene opens with, when none stands in it.</summary>
public sealed class LattixStartingView
{
    public string SceneName = "";

    /// <summary>The whole name of its class.</summary>
    public string StartingViewName = "";

    public ViewType StartingViewType;
}

public enum ViewType
{
    View = 0,
    Overlay = 1,
}
