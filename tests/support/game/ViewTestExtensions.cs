using System.Numerics;

namespace Zorvane.Tests;

/// <summary>Gives a test's views a UI camera, and taps on them.</summary>
public static class ViewTestExtensions
{
    public static void AddCamera(this GameWorld game) =>
        game.World.Add(
            new SceneObject("GameCamera", at: new Vector3(0, 0, -1000)) { new SceneObject("UICamera") { new Camera() } }
        );

    /// <summary>Taps at a position in UI units from the centre of the screen.</summary>
    public static void Tap(this GameWorld game, float x, float y)
    {
        var point = game.World.Display.Size / 2 + new Vector2(x, y) * Display.PointsPerUnit;
        game.World.Input.Press(0, point);
        game.Frames(2);
        game.World.Input.Release(0, point);
        game.Frames(2);
    }
}
