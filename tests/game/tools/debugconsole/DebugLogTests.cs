using System.Numerics;

namespace Zorvane.Tests;

public sealed class DebugLogTests
{
    [Fact]
    public void One_log_survives_scene_changes_and_shows_messages_until_it_is_cleared()
    {
        using var game = new GameWorld();
        var log = game.World.Add(DebugLog.Template());
        game.World.Scenes.Add("Second", () => [DebugLog.Template()]);
        game.World.Scenes.Load("Second");
        game.Frames(3);
        Assert.Same(log, Assert.Single(game.World.FindAll<DebugLog>()).Object);

        var panel = log.Require("Canvas/Panel");
        var text = panel.Require<Text>("Viewport/Content");
        var corner = game.World.Display.Size / Display.PointsPerUnit / 2 * new Vector2(1, -1);
        game.Tap(corner.X - 25, corner.Y + 25);
        game.World.Log.Info("plain");
        game.World.Log.Error("broken\n   at Somewhere()");
        game.TakeError();
        game.Frames(2);
        Assert.EndsWith("plain\n\nbroken\n   at Somewhere()\n", text.Value);
        using var picture = SoftwareRenderer.Render(game.World);
        SoftwareRenderer.SaveIfRequested(picture, "debug-log");

        game.Tap(corner.X - 77, corner.Y + 25);
        game.Frames(1);
        Assert.DoesNotContain("plain", text.Value);
        Assert.True(panel.Active);
    }
}
