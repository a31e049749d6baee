using System.Numerics;

namespace Zorvane;

/// <summary>
/// Objects that scenes are built from. Most scenes hold only cameras; their starting view adds the rest.
/// </summary>
public static class GameScenes
{
    static readonly Color _sky = Color.Hex("#74CEF8");

    /// <summary>
    /// Builds the main camera and the UI camera. Views are placed far above the scene, out of the main one's sight.
    /// </summary>
    public static SceneObject Cameras() =>
        new("GameCamera", at: new Vector3(0, 0, -1000), tag: "MainCamera")
        {
            new Camera { Background = _sky },
            UiCamera(),
        };

    public static SceneObject UiCamera() =>
        new("UICamera", at: new Vector3(0, 10_000, 0), tag: "UICamera")
        {
            new Camera { Order = 10, ClearMode = ClearMode.Depth },
        };

    /// <summary>
    /// Builds the objects that the service registry looks for, and last the controller that starts it.
    /// </summary>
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
