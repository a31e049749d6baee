/*
 * Checks how pieces are placed on, locked on and removed from the track designer's grid, and which
 * cells and pieces it then marks or suggests. A test builds a DesignerGrid, lays pieces from a
 * text such as "RoadH 1 3" (name, column, row), and asks the grid manager or the marker sprites
 * for the result. The grid has columns 0 to 11 and rows 0 to 5, with row 0 at the top. Order
 * matters in many tests: pieces laid before PlaceUsableTiles(true) can be locked by
 * LockExistingTiles, while those laid after it stay movable.
 */
using System.Numerics;
using Zorvane.Racing;
using static Zorvane.Tests.DesignerGrid;

namespace Zorvane.Tests;

public sealed class GridPlacementTests
{
    const string Hover = "Hover/HoverSprite";

    /// <summary>
    /// The neighbour on the right is tried first: (5, 2) gives (6, 2). With both sides locked the
    /// cell below is taken, (5, 3). In the last column the piece goes left. In the locked corner no
    /// neighbour is free and the drop fails.
    /// </summary>
    [Theory]
    [InlineData("5 2", 6, 2)]
    [InlineData("5 2, 6 2, 4 2", 5, 3)]
    [InlineData("11 2", 10, 2)]
    [InlineData("11 0, 10 0, 11 1, 10 1", -1, -1)]
    public void A_piece_dropped_on_a_locked_cell_slides_to_a_free_neighbour(string locked, int x, int y)
    {
        using var designer = new DesignerGrid(RacingEngineMode.Premade);
        // Puts the name before every cell: "5 2, 6 2" becomes "Pond 5 2, Pond 6 2".
        designer.Lay("Pond " + locked.Replace(", ", ", Pond "));
        designer.Grid.LockExistingTiles();
        // The first two parts are the first cell. Take stops before the empty part that ", "
        // leaves behind, which int.Parse would reject.
        var first = locked.Split(' ', ',').Take(2).Select(int.Parse).ToArray();

        Assert.Equal((x, y), designer.Drop("RoadH", first[0], first[1]) ?? (-1, -1));
    }

    [Fact]
    public void A_large_piece_needs_room_and_leaves_as_a_whole()
    {
        using var designer = new DesignerGrid();
        var grid = designer.Grid;
        // Road3 is laid by its middle cell, so column 0 would need column -1. Lake is laid by its
        // top left cell and is two by two, so row 5 would need row 6. A refused drop must not
        // count as a modification.
        Assert.Null(designer.Drop("Road3", 0, 2));
        Assert.Null(designer.Drop("Lake", 5, 5));
        Assert.False(grid.TrackHasBeenModified);

        designer.Lay("Lake 5 3");
        Assert.Equal(
            [(5, 3), (5, 4), (6, 3), (6, 4)],
            GridGeometry.Cells.Where(cell => grid.HasTileBeenPlaced(cell.X, cell.Y))
        );
        // (6, 4) is the corner of the lake opposite the cell it was laid by. Hitting any covered
        // cell has to remove the whole piece and report it once.
        grid.DroppedTileOnGrid(6, 4, Piece("Tent"), out _, out var replaced);
        Assert.True(Piece("Lake").Compare(Assert.Single(replaced)));
        Assert.False(grid.HasTileBeenPlaced(5, 3));

        designer.Lay("Lake 5 3");
        grid.ClearTile(6, 3);
        Assert.True(grid.IsGridEmpty());
    }

    [Fact]
    public void A_large_piece_replaces_all_that_it_covers_with_their_records()
    {
        using var designer = new DesignerGrid(RacingEngineMode.Premade);
        // From here on, laid pieces are also recorded in PrePlacedTiles, and those records must
        // stay in step with the cells.
        designer.Grid.PlaceUsableTiles(true);
        designer.Lay("RoadV 3 3, Lake 5 3, Pond 8 3");

        // The road covers (3, 3) to (5, 3), which takes out RoadV and one cell of the lake. The
        // lake must go entirely, with its record, while the pond at (8, 3) is not touched.
        designer.Grid.DroppedTileOnGrid(4, 3, Piece("Road3"), out _, out var replaced);

        Assert.Equal(["RoadV", "Lake"], replaced.Select(piece => piece.Name));
        Assert.Equal(["Pond", "Road3"], designer.Grid.PrePlacedTiles.Select(piece => piece.TileDataName));
        // This is the left end of the road and not the cell it was laid by, yet the record of the
        // road must go too.
        designer.Grid.ClearTile(3, 3);
        Assert.Equal(["Pond"], designer.Grid.PrePlacedTiles.Select(piece => piece.TileDataName));
    }

    [Fact]
    public void A_large_piece_is_locked_or_movable_as_a_whole()
    {
        using var designer = new DesignerGrid(RacingEngineMode.Premade);
        var grid = designer.Grid;
        designer.Lay("Road3 2 3");
        // Locking the middle cell locks all three. The second road is laid after
        // PlaceUsableTiles(true), so LockExistingTiles passes over it and none of its cells is in
        // the result.
        grid.LockTile(2, 3);
        grid.PlaceUsableTiles(true);
        designer.Lay("Road3 6 3");
        grid.LockExistingTiles();
        Assert.Equal([(1, 3), (2, 3), (3, 3)], GridGeometry.Cells.Where(cell => grid.IsTileLocked(cell.X, cell.Y)));
    }

    [Fact]
    public void There_is_one_start_and_one_finish_and_nothing_replaces_the_start()
    {
        using var designer = new DesignerGrid();
        var events = new List<string>();
        designer.Grid.OnPlacedStartTile.Add(() => events.Add("placed"));
        designer.Grid.OnRemovedStartTile.Add(() => events.Add("removed"));

        // The callback runs after the placed event. Laying the start again at (2, 1) then moves
        // it, which raises removed before placed.
        designer.Grid.PlaceStartTile(Piece("Start"), () => events.Add("done"));
        designer.Lay("Start 2 1, Finish 4 4, Finish 5 5");

        Assert.Equal(["placed", "done", "removed", "placed"], events);
        // Dropping a road on the start is refused, whereas the second finish has quietly taken the
        // place of the first.
        Assert.Null(designer.Drop("RoadH", 2, 1));
        Assert.Equal(
            [(2, 1), (5, 5)],
            GridGeometry.Cells.Where(cell => designer.Grid.HasTileBeenPlaced(cell.X, cell.Y))
        );
    }

    /// <summary>
    /// ValidateTrack sets the verified flag, and ExportTrackLayout clears the modified flag.
    /// Lifting a piece flips both, and putting the same piece back restores what they were before,
    /// so a track that was never exported still counts as modified.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Putting_a_lifted_piece_back_undoes_the_edit_but_keeps_unsaved_work(bool wasSaved)
    {
        using var designer = new DesignerGrid(RacingEngineMode.Premade);
        var grid = designer.Grid;
        designer.Lay("Start 0 3, RoadH 1 3, RoadH 2 3, Finish 3 3");
        grid.ValidateTrack((_, _, _) => { }, _ => { });
        if (wasSaved)
            grid.ExportTrackLayout();

        grid.ClearTile(1, 3);
        Assert.Equal((false, true), (grid.TrackHasBeenVerified, grid.TrackHasBeenModified));
        designer.Lay("RoadH 1 3");
        Assert.Equal((true, !wasSaved), (grid.TrackHasBeenVerified, grid.TrackHasBeenModified));

        // Any other edit in between needs a new test drive.
        grid.ClearTile(1, 3);
        grid.ClearTile(2, 3);
        // Only the piece lifted last returns. (1, 3) is still open, so the track differs from the
        // one that was verified.
        designer.Lay("RoadH 2 3");
        Assert.False(grid.TrackHasBeenVerified);
    }

    /// <summary>
    /// The level has two unlocked cells: (2, 3), where the wrong piece belongs, and (4, 3), a gap.
    /// On Easy the wrong piece is left out and a drop that doesn't fit the solution is refused. On
    /// Medium the wrong piece is there and marked, and a wrong drop is accepted.
    /// </summary>
    [Theory]
    [InlineData(Difficulty.Easy)]
    [InlineData(Difficulty.Medium)]
    public void A_level_leaves_gaps_and_its_wrong_piece_movable_except_on_Easy(Difficulty difficulty)
    {
        using var designer = new DesignerGrid(RacingEngineMode.Premade, difficulty);
        var grid = designer.Grid;
        var track = Bake.Tracks.TrackMap.Read(
            TrackMapTests.Map + "\nwrong: 1 ┐",
            Path.Combine(TestPaths.Repository, "assets")
        );
        grid.PlaceUsableTiles(true);
        // Locking is passed as the callback because it has to run when the tiles of the document
        // are in place. Usable tiles must be switched on before that, or the wrong piece would be
        // locked as well.
        grid.Load(track.ToJson(), useAllTiles: false, grid.LockExistingTiles);
        grid.HighlightIncorrectPlacedTiles();

        var isEasy = difficulty == Difficulty.Easy;
        Assert.Equal([(2, 3), (4, 3)], GridGeometry.Cells.Where(cell => !grid.IsTileLocked(cell.X, cell.Y)));
        Assert.Equal(isEasy ? null : "CornerDL", grid.GetDataFromTile(2, 3)?.Name);
        Assert.Equal(isEasy ? [] : [(2, 3)], designer.Marked("Highlight/HighlightSprite"));
        // The solution has CornerDL at (4, 3), as the two CorrectPlacement checks below confirm,
        // so RoadV is a wrong drop there.
        Assert.Equal(isEasy, designer.Drop("RoadV", 4, 3) is null);
        Assert.False(grid.CorrectPlacement(4, 3, Piece("RoadH")));
        Assert.True(grid.CorrectPlacement(4, 3, Piece("CornerDL")));

        // What the child has placed is still there, and movable, when she comes back.
        designer.Lay("RoadH 2 3, CornerDL 4 3");
        // Sends the layout through its own export. Movable pieces are then recognised by their
        // holo_ sprite, while the locked road at (1, 3) keeps the plain one.
        grid.Load(grid.ExportTrackLayout(), useAllTiles: false, grid.LockExistingTiles);
        Assert.False(grid.IsTileLocked(4, 3));
        Assert.Equal("holo_CornerDL", grid[4, 3].Object.Require<SpriteRenderer>("Tile/Layer1").Sprite!.Name);
        Assert.Equal("RoadH", grid[1, 3].Object.Require<SpriteRenderer>("Tile/Layer1").Sprite!.Name);
    }

    [Fact]
    public void Screen_positions_convert_to_the_cell_that_is_drawn_there()
    {
        using var designer = new DesignerGrid();
        // The loops nest. Two opposite corners are tried for each cell, 0.22 from its centre and
        // so still inside it. The check after the loops goes 0.23 to the left of the master cell
        // and must miss, so the edge lies between these two distances.
        foreach (var (x, y) in GridGeometry.Cells)
        foreach (var corner in (float[])[-0.22f, 0.22f])
        {
            var screen = designer.Camera.WorldToScreen(
                designer.Grid[x, y].Object.Position + new Vector3(corner, corner, 0)
            );
            Assert.True(designer.Grid.ConvertScreenPositionToGridPosition(screen, null, out var column, out var row));
            Assert.Equal((x, y), (column, row));
        }
        Assert.False(
            designer.Grid.ConvertWorldPositionToGridPosition(
                GridGeometry.MasterCell - new Vector3(0.23f, 0, 0),
                out _,
                out _
            )
        );
        // Columns end at 11, so 12 has no screen position. The size ratio of 2 matches 12 columns
        // by 6 rows.
        Assert.False(designer.Grid.ConvertGridPositionToScreenPosition(12, 0, out _));
        Assert.Equal(2, designer.Grid.GetGridSize().X / designer.Grid.GetGridSize().Y, 1e-3);
    }

    [Fact]
    public void A_dragged_piece_marks_the_cells_under_it_without_allocating()
    {
        using var designer = new DesignerGrid();
        var (grid, lake) = (designer.Grid, Piece("Lake"));
        designer.Lay("Pond 8 2");
        grid.LockTile(8, 2);

        grid.ShowHighlight(Between(3, 2), lake);
        // The second call must also take back the marks of the first, or (3, 2) and (3, 3) would
        // still be in the list.
        grid.ShowHighlight(Between(4, 2), lake);
        Assert.Equal([(4, 2), (4, 3), (5, 2), (5, 3)], designer.Marked(Hover));
        // Worked out before the measurement, so that only ShowHighlight itself is counted.
        var held = Between(4, 2);
        Assert.Equal(0, Allocations.Measure(() => grid.ShowHighlight(held, lake)));

        // The lake would cover columns 7 and 8, and (8, 2) is locked, so nothing is marked and the
        // old marks go.
        grid.ShowHighlight(Between(7, 2), lake);
        Assert.Empty(designer.Marked(Hover));
        // Brings the marks back first, so that the empty result for row 9, below the grid, shows
        // that they were cleared and not merely absent.
        grid.ShowHighlight(Between(4, 2), lake);
        grid.ShowHighlight(Between(4, 9), lake);
        Assert.Empty(designer.Marked(Hover));

        // The middle of the two-by-two block whose top left cell is (x, y), which is where the
        // lake is held to cover exactly that block.
        Vector3 Between(int x, int y) =>
            designer.HeldOver((GridGeometry.Centre(x, y) + GridGeometry.Centre(x + 1, y + 1)) / 2);
    }

    [Fact]
    public void The_sandbox_marks_the_next_cell_and_reports_whether_a_piece_helped()
    {
        using var designer = new DesignerGrid();
        designer.Grid.PlaceStartTile(Piece("Start"), null);
        var helped = new List<bool>();
        designer.Grid.OnPiecePlaced.Add(helped.Add);

        // The start lies at (0, 3), so the road needs (1, 3) and then (2, 3). RoadV can't be
        // entered from the left and doesn't help, CornerLU replaces it and does, and (3, 4) is off
        // the road. The corner leads up, so (2, 2) is marked next. The start was placed before the
        // listener was added and is not in the list.
        designer.Lay("RoadH 1 3, RoadV 2 3, CornerLU 2 3, RoadH 3 4");

        Assert.Equal([true, false, true, false], helped);
        Assert.Equal([(2, 2)], designer.Marked("Highlight/HighlightNextSprite"));

        // From here on the test asserts nothing. It fills the grid with a variety of pieces, a
        // hover mark and an end flag for the picture that SaveIfRequested can write.
        designer.Lay("AutoRightDL 2 2, RampR 3 2, AutoBridgeH 4 2, RampL 5 2, Lake 6 4, Mill 8 1, Orchard 1 1");
        designer.Grid.ShowHighlight(designer.HeldOver(GridGeometry.Centre(8, 3)), Piece("Cross"));
        designer.Grid[5, 2].ShowEndFlag(0);
        designer.Camera.Background = Color.Hex("#7FD066");
        designer.Game.Seconds(1);
        SoftwareRenderer.SaveIfRequested(designer.Game.World, "Sandbox");
    }

    /// <summary>
    /// A fitting piece must be open towards the road and not lead off the grid: at (11, 3) a
    /// straight road would leave on the right, so only corners remain. With useNearbyTiles, a RoadV
    /// above (2, 3) also asks for an opening upwards, which leaves CornerLU and Cross. With a RoadV
    /// both above and below, that demand is dropped and the list is the same as in the first case.
    /// </summary>
    [Theory]
    [InlineData("Start 0 3", false, "RoadH CornerLU CornerDL Cross AutoRoadH")]
    [InlineData("Start 9 3, RoadH 10 3", false, "CornerLU CornerDL")]
    [InlineData("Start 0 5, RoadH 1 5", false, "RoadH CornerLU AutoRoadH")]
    [InlineData("Start 0 3, CornerLU 1 3", false, "RoadV CornerDL Cross AutoRoadH")]
    [InlineData("Start 0 3, RoadH 1 3, RoadV 2 2", true, "CornerLU Cross")]
    [InlineData("Start 0 3, RoadH 1 3, RoadV 2 2, RoadV 2 4", true, "RoadH CornerLU CornerDL Cross AutoRoadH")]
    [InlineData("Start 10 3, RoadH 11 3", false, "CornerLU CornerDL")]
    public void Suggested_pieces_continue_the_road(string pieces, bool useNearbyTiles, string fitting)
    {
        using var designer = new DesignerGrid();
        designer.Lay(pieces);
        var candidates = "RoadH RoadV CornerLU CornerUR CornerDL Cross AutoRoadH".Split(' ');

        Assert.Equal(
            fitting,
            string.Join(
                ' ',
                candidates.Where(name => designer.Grid.IsTileValidForPlacement(Piece(name), useNearbyTiles))
            )
        );
    }

    /// <summary>
    /// Dropped normally, Road3 is centred on its cell. Over the marked cell it is shifted to begin
    /// there: (5, 3) gives columns 5 to 7, and (3, 2), entered from the right, gives columns 1 to
    /// 3. With the mark in column 10 it would need column 12, so it is not valid.
    /// </summary>
    [Theory]
    [InlineData("Start 3 3, RoadH 4 3", "5 3, 6 3, 7 3")]
    [InlineData("Start 3 3, CornerLU 4 3, CornerDL 4 2", "1 2, 2 2, 3 2")]
    [InlineData("Start 8 3, RoadH 9 3", null)]
    [InlineData("Start 9 3, RoadH 10 3", null)]
    public void A_long_road_begins_in_the_marked_cell_if_it_has_room(string pieces, string? covered)
    {
        using var designer = new DesignerGrid();
        designer.Lay(pieces);
        var (grid, road) = (designer.Grid, Piece("Road3"));
        var (x, y) = grid.NextTileCoords;
        grid.ShowHighlight(designer.HeldOver(GridGeometry.Centre(x, y)), road);
        if (covered is not null)
            Assert.Equal(covered, string.Join(", ", designer.Marked(Hover).Select(cell => $"{cell.X} {cell.Y}")));
        Assert.Equal(covered is not null, grid.IsTileValidForPlacement(road, useNearbyTiles: false));
    }

    /// <summary>
    /// In the first case the road would go on at (0, 0), where the grid ends above and to the left
    /// and the start lies below. The mark therefore falls back to (1, 0), whose piece can be
    /// replaced. The third case leaves the bottom row at (11, 5) and is marked there. In each case
    /// at least one piece of the carousel must fit, so that the player is not stuck.
    /// </summary>
    [Theory]
    [InlineData("Start 0 1, CornerLU 1 1, CornerDL 1 0", 1, 0)]
    [InlineData("Start 0 1, CornerLU 1 1, CornerDL 1 0, CornerRD 0 0", 1, 0)]
    [InlineData("Start 9 5, RampR 10 5, BridgeDL 11 5", 11, 5)]
    [InlineData("Start 0 3, CornerDL 1 3, CornerLU 1 4, RampD 0 5", 0, 4)]
    public void A_short_road_in_a_dead_end_goes_on_from_its_last_way_out(string pieces, int x, int y)
    {
        using var designer = new DesignerGrid();
        designer.Lay(pieces);
        Assert.Equal((x, y), designer.Grid.NextTileCoords);
        Assert.Contains(
            GameService.Resources.GetAllAssetsInBundle<TrackPieceData>(MeadowBundle)!,
            piece => piece.UseInCarousel && designer.Grid.IsTileValidForPlacement(piece, useNearbyTiles: false)
        );
    }
}
