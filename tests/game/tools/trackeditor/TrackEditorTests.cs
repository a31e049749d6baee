/*
 * Drives the track designer as a player would, through drags, taps on named buttons and test
 * drives, and then reads the grid, the panel or the exported file. A DesignerPlayer holds the game
 * for each test; the developer device and a null track together bring up the TrackDesignerEditor
 * panel that two of the tests work with.
 */
using System.Numerics;
using Zorvane.LevelEditor;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class TrackEditorTests
{
    static readonly Device _developer = MenuPlayer.Device with { Development = true };

    [Theory]
    [InlineData(true, null, true)]
    [InlineData(true, "1", false)]
    [InlineData(false, null, false)]
    public void The_panel_is_for_developers_on_the_test_track(bool isDeveloper, string? track, bool isShown)
    {
        using var player = new DesignerPlayer(track, device: isDeveloper ? _developer : null);
        Assert.Equal(isShown, player.World.Find<TrackDesignerEditor>() is not null);
    }

    [Fact]
    public void The_scenery_of_an_empty_cell_stays_where_it_is()
    {
        using var player = new DesignerPlayer(null, device: _developer);
        // Looks for a cell that holds nothing but the default decoration. Dragging it off the grid
        // must leave it placed.
        var (x, y) = GridGeometry.Cells.First(cell =>
            player.Grid.GetDataFromTile(cell.X, cell.Y)?.Name == RacingTrackBuilder.DefaultDecoration
        );
        player.Drag(player.Cell(x, y), player.Outside);
        Assert.True(player.Grid.HasTileBeenPlaced(x, y));
    }

    [Fact]
    public void Opponents_are_added_moved_kept_through_regeneration_and_exported()
    {
        using var player = new DesignerPlayer(null, device: _developer);
        var editor = player.World.Find<TrackDesignerEditor>()!;
        var (before, pieces) = (player.Grid.Opponents?.Count ?? 0, Pieces());
        Press("Layout/+ Opponent");
        Press("Layout/+ Opponent");
        Press("Layout/- Opponent");
        // Two added and one removed leave one more than before. Names count from zero, so with 2
        // opponents at first the new one is "Opponent 2".
        Assert.Equal($"Opponent {before}", editor.OpponentDataRenderers[^1].Name);

        Press("LeftLayout/Opponents");
        var start = player.Grid.SplinePath[0];
        var from = player.World.FindTagged("MainCamera")!.Require<Camera>().WorldToScreen(start).AsVector2();
        var opponents = player.Grid.Opponents!.ToList();
        player.Drag(from, from + new Vector2(90, 0));
        // Opponents are compared with the list copied before the drag, so exactly one may differ.
        // The piece count below shows that the drag moved no track.
        var moved = Assert.Single(player.Grid.Opponents!.Except(opponents));
        Assert.InRange(Vector3.Distance(start, moved.Position.Vector()), 0.1f, 0.5f);
        Assert.Equal(pieces, Pieces());

        opponents = [.. player.Grid.Opponents!];
        Press("Layout/New items");
        Press("Layout/Export");
        var exported = SerializedRacingGrid.Parse(File.ReadAllText(Path.Combine(player.Game.Data, "MyTrack.json")))!;
        // The parsed opponents are new objects, so this needs them to compare by value. They must
        // be the ones from before the regeneration, the moved one included.
        Assert.Equal(opponents, exported.OpponentData.OpponentData);

        int Pieces() => GridGeometry.Cells.Count(cell => player.Grid.HasTileBeenPlaced(cell.X, cell.Y));

        // Taps the button's place on the screen, so the press goes through input like a player's.
        // Require fails on a wrong path.
        void Press(string path) =>
            player.Tap(ZVRobotController.ScreenPointOf(editor.Object.Require("UICanvas/" + path)).AsVector2());
    }

    [Fact]
    public void Editing_goes_on_however_often_the_test_track_is_driven()
    {
        using var player = new DesignerPlayer(null, device: _developer);
        player.Solve();
        Assert.False(player.TestDrive());
        player.World.Find<TrackDesignerEditor>()!.Export();
        Assert.False(player.TestDrive());
        player.Menus.Until(() => player.CanPlay && player.List.CanScroll);
        Assert.Contains("TestSuccess", player.Menus.Said);
    }
}
