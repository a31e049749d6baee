using System.Numerics;
using Zorvane.UI;

namespace Zorvane.Core;

/// <summary>Builds the objects that a level needs (cameras, engine, bar and palette), with or without a view.</summary>
public static class CodingScene
{
    /// <summary>
    /// Camera distance at which the grid has the UI's scale, so that each column lines up with its slot.
    /// </summary>
    internal const float Distance = 1522;

    /// <summary>Distance of the close-up camera, which shows about seven cells.</summary>
    internal const float CloseDistance = 900;

    static readonly Color _sky = Color.Hex("#74CEF8");

    /// <summary>Returns new root objects, to add to a scene or to a parent in one.</summary>
    public static IEnumerable<SceneObject> Build() => [Cameras(), Engine(), InstructionBar.Template()];

    /// <summary>Builds the main camera, which follows the virtual cameras, the fixed UI camera and the light.</summary>
    internal static SceneObject Cameras() =>
        new("GameCamera")
        {
            new SceneObject("LevelView", at: new Vector3(0, 0, -Distance), tag: "MainCamera")
            {
                new Camera { Orthographic = false, Background = _sky },
                new CameraDirector(),
                new ScanlinesEffect(),
                new DigitalGlitch(),
                new CameraVFX(),
            },
            new SceneObject("UICamera", at: new Vector3(0, 10_000, 0), tag: "UICamera")
            {
                new Camera { Order = 10, ClearMode = ClearMode.Depth },
            },
            new SceneObject("Light") { new SceneLight() },
        };

    internal static SceneObject Engine()
    {
        var (player, level, editor) = (new VirtualCamera(), new VirtualCamera(), new VirtualCamera { Priority = 10 });
        return new SceneObject("GameEngine")
        {
            new GridManager(),
            new InstructionBGManager(),
            new GameEngine
            {
                PlayerCamera = player,
                LevelCamera = level,
                EditorCamera = editor,
            },
            VirtualCameraObject("PlayerCamera", player, CloseDistance),
            VirtualCameraObject("LevelCamera", level, Distance),
            VirtualCameraObject("EditorCamera", editor, Distance),
        };
    }

    internal static SceneObject VirtualCameraObject(string name, VirtualCamera camera, float distance) =>
        new(name, at: new Vector3(0, 0, -distance)) { camera, new GameCameraAspectFitter() };
}
