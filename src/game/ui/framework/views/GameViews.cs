namespace Zorvane;

/// <summary>Registers views, and the scenes that open with one. Each folder's module calls these for its own.</summary>
public static class GameViews
{
    /// <summary>The template folder in which the view manager looks for views.</summary>
    public const string Folder = "Views/";

    /// <summary>Registers the template of a screen, overlay or popup under the name of its class.</summary>
    public static void AddView<T>(this World world, Func<SceneObject> template)
        where T : AbstractView => world.Templates.Add(Folder, typeof(T).Name, template);

    /// <summary>
    /// Registers a scene, and the view that opens in it when it contains none and none was requested.
    /// </summary>
    public static void AddScene<TStartingView>(
        this World world,
        string name,
        Func<IEnumerable<SceneObject>> build,
        ViewType opensAs = ViewType.View
    )
        where TStartingView : AbstractView
    {
        world.Scenes.Add(name, build);
        world.Singleton<StartingViews>().ByScene[name] = new LattixStartingView
        {
            SceneName = name,
            StartingViewName = typeof(TStartingView).FullName!,
            StartingViewType = opensAs,
        };
    }

    /// <summary>Returns the class of the view that is registered under this name, or null if there is none.</summary>
    public static Type? Find(string name) => World.Current.Templates.Find(Folder, name)?.Get<AbstractView>()?.GetType();

    /// <summary>Returns the starting view that a scene was registered with, or null.</summary>
    internal static LattixStartingView? StartingViewOf(string scene) =>
        World.Current.Singleton<StartingViews>().ByScene.GetValueOrDefault(scene);

    /// <summary>Returns true if a scene was registered with a starting view.</summary>
    internal static bool StartsWithView(this World world, string scene) =>
        world.Singleton<StartingViews>().ByScene.ContainsKey(scene);

    sealed class StartingViews
    {
        public Dictionary<string, LattixStartingView> ByScene { get; } = [];
    }
}
