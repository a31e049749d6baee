/*
 * Follows the road from the start tile and checks where it ends, which cell is blamed and which
 * path is recorded. Check runs ValidateTrack and turns its callbacks into a short text, and PathOf
 * does the same for the path that this run leaves in the grid, so Check has to come first where
 * the path depends on it. Most layouts use the Premade mode, because the sandbox accepts a road
 * that breaks off.
 */
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class PathCheckTests
{
    /// <summary>
    /// The path lists cells as column,row with the height after ^ if it isn't 0. A road that breaks
    /// off repeats its last cell, as in "1,3 1,3". An empty next cell is reported as missing,
    /// whereas a piece that doesn't connect puts the blame on the last cell reached. Road3 adds all
    /// three of its cells, and a Cross can be passed twice.
    /// </summary>
    [Theory]
    [InlineData("", "0,3", "wrong 0,3")]
    [InlineData("RoadH 1 3", "0,3 1,3 1,3", "missing 2,3")]
    [InlineData("RoadH 1 3, RoadV 2 3", "0,3 1,3 1,3", "wrong 1,3")]
    [InlineData("Road3 2 3, FinishU 4 3", "0,3 1,3 2,3 3,3 4,3", "finish")]
    [InlineData("CornerDL 1 3, RoadV 1 4, RoadV 1 5", "0,3 1,3 1,4 1,5 1,5", "wrong 1,5")]
    // A car can drop half a level, but neither a whole one nor climb a step.
    [InlineData("JumpR 1 3, RoadH 2 3, Finish 3 3", "0,3 1,3^0.5 2,3 3,3", "finish")]
    [InlineData("RampR 1 3, BridgeH 2 3, RampL 3 3, Finish 4 3", "0,3 1,3^1 2,3^1 3,3 4,3", "finish")]
    [InlineData("RampR 1 3, RoadH 2 3", "0,3 1,3^1 1,3^1", "wrong 1,3")]
    [InlineData("RoadH 1 3, BridgeH 2 3", "0,3 1,3 1,3", "wrong 1,3")]
    [InlineData("JumpR 1 3, Cross 2 3, JumpL 3 3", "0,3 1,3^0.5 2,3 2,3", "wrong 2,3")]
    [InlineData(
        "Cross 1 3, CornerLU 2 3, CornerDL 2 2, CornerRD 1 2, Finish 1 4",
        "0,3 1,3 2,3 2,2 1,2 1,3 1,4",
        "finish"
    )]
    public void The_road_is_followed_until_it_ends(string pieces, string path, string outcome)
    {
        using var designer = new DesignerGrid(RacingEngineMode.Premade);
        // With no further pieces the text would end in a comma and a space, which are trimmed to
        // leave "Start 0 3".
        designer.Lay(("Start 0 3, " + pieces).TrimEnd(',', ' '));

        Assert.Equal(outcome, Check(designer.Grid));
        Assert.Equal(path, PathOf(designer.Grid));
        Assert.Equal(outcome == "finish", designer.Grid.TrackHasBeenVerified);

        // The sandbox records the same path but reports the finish even for a broken road.
        DesignerGrid.Progress.Racing.CurrentMode = RacingEngineMode.Sandbox;
        Assert.Equal("finish", Check(designer.Grid));
        Assert.Equal(path, PathOf(designer.Grid));
    }

    [Fact]
    public void A_broken_path_ends_halfway_to_the_gap_and_a_wrong_movable_piece_takes_the_blame()
    {
        using var designer = new DesignerGrid(RacingEngineMode.Premade);
        designer.Lay("Start 0 3, RoadH 1 3");
        Check(designer.Grid);
        Assert.Equal(
            GridGeometry.Centre(1, 3).X + GridGeometry.TILE_WIDTH / 2,
            designer.Grid.GeneratedPath[^1].Position.X,
            1e-4
        );

        // In the table above, the same layout blames (1, 3). Here RoadV is laid as a usable piece
        // that the player can move, so it gets the blame itself.
        designer.Grid.PlaceUsableTiles(true);
        designer.Lay("RoadV 2 3");
        Assert.Equal("wrong 2,3", Check(designer.Grid));
    }

    [Fact]
    public void A_road_that_circles_through_a_fork_ends()
    {
        using var designer = new DesignerGrid(RacingEngineMode.Premade);
        // The road goes up through (1, 2), round by (1, 1), (2, 1) and (2, 2), and comes back into
        // (1, 2) from the right. Following it must stop there and not go round for ever.
        designer.Lay("Start 0 3, CornerLU 1 3, CornerRD 1 1, CornerDL 2 1, CornerLU 2 2");
        var fork = DesignerGrid.Piece("Cross").Clone();
        // The clone gets a new array with three of the four directions open, which makes a fork
        // out of the Cross.
        fork.Direction = [0, 1, 1, 1];
        designer.Grid.DroppedTileOnGrid(1, 2, fork, out _, out _);

        Assert.Equal("wrong 1,2", Check(designer.Grid));
    }

    [Fact]
    public void Self_turning_pieces_follow_the_road_but_not_once_it_has_passed_them()
    {
        using var designer = new DesignerGrid();
        // The corners turn so that the road goes down, left and then up, back to (2, 3). That
        // piece has already been passed and stays AutoRoadH, so the road ends at (2, 4). The
        // turned variants show up as piece names in the export.
        designer.Lay("Start 0 3, AutoRoadH 1 3, AutoRoadH 2 3, AutoRightDL 3 3, AutoRightDL 3 4, AutoRightDL 2 4");

        var tiles = SerializedRacingGrid.Parse(designer.Grid.ExportTrackLayout())!.Tiles!;
        Assert.Equal(
            ["AutoRoadH", "AutoRightDL", "AutoRightLU", "AutoRightUR"],
            new[] { (2, 3), (3, 3), (3, 4), (2, 4) }.Select(cell =>
                tiles[GridGeometry.IndexOf(cell.Item1, cell.Item2)].TileDataName
            )
        );
        Assert.Equal("0,3 1,3 2,3 3,3 3,4 2,4 2,4", PathOf(designer.Grid));
    }

    static string Check(TrackDesignerGridManager grid)
    {
        // Both callbacks append, so a second report or a finish after an error would show in the
        // text. It is returned at once, which relies on ValidateTrack calling back before it
        // returns.
        var outcome = "";
        grid.ValidateTrack(
            (_, cell, isMissing) =>
                outcome += $"{(isMissing ? "missing" : "wrong")} {cell.GridPoint.x},{cell.GridPoint.y}",
            _ => outcome += "finish"
        );
        return outcome;
    }

    /// <summary>
    /// Heights are written with a point in any culture. A height of 0 is cut off: "1,3^0" becomes
    /// "1,3", while "1,3^0.5" stays.
    /// </summary>
    static string PathOf(TrackDesignerGridManager grid) =>
        string.Join(
            ' ',
            grid.GeneratedPath.Select(item => item.GridPoint)
                .Select(point => FormattableString.Invariant($"{point.x},{point.y}^{point.z}"))
                .Select(text => text.EndsWith("^0", StringComparison.Ordinal) ? text[..^2] : text)
        );
}
