using System.Numerics;
using Zorvane.Core;

namespace Zorvane;

/// <summary>The game's scenes. Most hold little: their first view brings the rest.</summary>
public static class GameScenes
{
    static readonly Color _sky = Color.Hex("#74CEF8");

    public static void Register(World world)
    {
        world.Scenes.Add(TWScene.Loader, () => [Cameras(), new SceneObject("Loader") { new AppLoader() }]);
        world.Scenes.Add(TWScene.SplashScene, () => [Cameras(), .. Start()]);
        world.Scenes.Add(TWScene.GameScene, () => [CodingScene.Cameras()]);
        foreach (var menu in (string[])[TWScene.MainApp, TWScene.GameMenu, TWScene.LevelSelect])
            world.Scenes.Add(menu, () => [Cameras()]);
        world.Scenes.Add(TWScene.EmptyScene, () => [Cameras(), new SceneObject("EmptyScene") { new EmptyScene() }]);
    }

    /// <summary>
    /// One camera for what the scene holds, and one for all views, which stand far above it where the first can't see
    /// them.
    /// </summary>
    public static SceneObject Cameras() =>
        new("GameCamera", at: new Vector3(0, 0, -1000), tag: "MainCamera")
        {
            new Camera { Background = _sky },
            new SceneObject("UICamera", at: new Vector3(0, 10_000, 0), tag: "UICamera")
            {
                new Camera { Order = 10, Clearing = Clearing.Depth },
            },
        };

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
