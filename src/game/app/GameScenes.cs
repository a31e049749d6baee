namespace Zorvane;

/// <summary>The game's scenes. Most hold little: their first view brings the rest.</summary>
public static class GameScenes
{
    public static void Register(World world)
    {
        world.Scenes.Add(TWScene.Loader, () => [new SceneObject("Loader") { new AppLoader() }]);
        world.Scenes.Add(TWScene.SplashScene, Start);
        world.Scenes.Add(TWScene.EmptyScene, () => [new SceneObject("EmptyScene") { new EmptyScene() }]);
    }

    /// <summary>What the services need to find, and last the controller that starts them.</summary>
    public static IEnumerable<SceneObject> Start()
    {
        var services = new GameService();
        return
        [
            new SceneObject("Input") { new InputManager() },
            new SceneObject("Views manager") { new ViewManager() },
            new SceneObject("Deep links") { new DeepLinkService() },
            new SceneObject("Services") { services },
            new SceneObject("Controller") { new BaseAppController { StartupItems = [services] } },
        ];
    }
}
