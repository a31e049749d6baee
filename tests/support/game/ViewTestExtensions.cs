using System.Numerics;

namespace Zorvane.Tests;

/// <summary>Gives a test's views a UI camera, and taps on them.</summary>
public static class ViewTestExtensions
{
    public static void AddCamera(this GameWorld game) =>
        game.World.Add(
            new SceneObject("GameCamera", at: new Vector3(0, 0, -1000)) { new SceneObject("UICamera") { new Camera() } }
        );

    /// <summary>Taps where an object of a canvas is on the screen.</summary>
    public static void Tap(this GameWorld game, SceneObject target)
    {
        game.World.Ui.UpdateLayout();
        var point = target.RequireInParents<Canvas>().Camera!.WorldToScreen(target.Position).AsVector2();
        var units = (point - game.World.Display.Size / 2) / Display.PointsPerUnit;
        game.Tap(units.X, units.Y);
    }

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
