using System.Numerics;
using Zorvane.UI;

namespace Zorvane.Core;

/// <summary>What every level is played in, with a screen around it or without one.</summary>
public static class CodingScene
{
    /// <summary>From here the grid is as large as the interface: its columns stand over their slots.</summary>
    const float Distance = 1522;

    /// <summary>From here one sees some seven cells.</summary>
    const float CloseDistance = 900;

    static readonly Color _sky = Color.Hex("#74CEF8");

    /// <summary>New objects for a scene, or for a part of one.</summary>
    public static IEnumerable<SceneObject> Build() => [Cameras(), Engine(), InstructionBar.Template()];

    /// <summary>The one that is moved from view to view, and the interface's, which stays.</summary>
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
                new Camera { Order = 10, Clearing = Clearing.Depth },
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
            View("PlayerCamera", player, CloseDistance),
            View("LevelCamera", level, Distance),
            View("EditorCamera", editor, Distance),
        };
    }

    static SceneObject View(string name, VirtualCamera camera, float distance) =>
        new(name, at: new Vector3(0, 0, -distance)) { camera, new GameCameraAspectFitter() };
}
