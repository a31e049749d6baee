/*
 * Checks the stored form of a track: the exact JSON that is written, what loading makes of it, and
 * how loading copes with missing, unknown or damaged content. Most tests send a document through
 * Load and ExportTrackLayout of a DesignerGrid and compare texts or flags. Load takes a callback
 * that must run exactly once, even if the document is unusable. Errors expected in the log are
 * taken out by the test that causes them.
 */
using System.Numerics;
using Newtonsoft.Json.Linq;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class TrackDocumentTests
{
    /// <summary>
    /// A property, so the resource is looked up at each use, which in these tests comes after the
    /// designer has been created.
    /// </summary>
    static string TestTrack => GameService.Resources.Load<string>("resources", "TestRacingData")!;

    [Fact]
    public void A_sandbox_track_is_written_in_the_stored_format()
    {
        using var designer = new DesignerGrid();
        designer.Lay("Start 0 3, RoadH 1 3, RoadH 2 3, RoadH 3 3, RoadH 4 3, Road3 4 2");

        var text = designer.Grid.ExportTrackLayout();

        var document = JObject.Parse(text);
        // The order of the members is part of the format, so they are compared as one string.
        Assert.Equal(
            "Width Height Tiles OpponentData StarData MegaStarData RacingObjectivesData RacingObstaclesData "
                + "GenerationSeed "
                + "BlockagesSeed RandomSeed MainTileOffset GeneratedPath CorrectPathLength UseableTiles RedHerringTiles "
                + "PrePlacedUsableTiles UseableDrivers UsableVehicles CanUsePowerups UseablePowerups TutorialStepToUse",
            string.Join(' ', document.Properties().Select(member => member.Name))
        );
        // An empty cell is stored with empty strings and not as null.
        Assert.Contains("""[{"AssetBundle":"","TileDataName":"","IsUsedByAnotherTile":false},""", text);
        Assert.Contains(
            """
            "MegaStarData":{"StarData":null},
            """,
            text
        );
        Assert.Contains("""{"x":3,"y":3,"z":0.0},{"x":4,"y":3,"z":0.0}],""", text);
        var tiles = SerializedRacingGrid.Parse(text)!.Tiles!.Index().ToList();
        // A tile's index is column * 6 + row: the start at (0, 3) is 3 and the road at (4, 3) is
        // 27. Road3 is stored once, at its middle cell (4, 2) = 26. Its outer cells (3, 2) = 20
        // and (5, 2) = 32 are merely flagged as used by another tile.
        Assert.Equal([3, 9, 15, 21, 26, 27], tiles.Where(tile => !tile.Item.IsNull()).Select(tile => tile.Index));
        Assert.Equal([20, 32], tiles.Where(tile => tile.Item.IsUsedByAnotherTile).Select(tile => tile.Index));
    }

    [Fact]
    public void Loading_and_exporting_changes_nothing_even_from_another_origin()
    {
        using var designer = new DesignerGrid(RacingEngineMode.LevelEditing);
        designer.Grid.Load(TestTrack, useAllTiles: true, null);
        Assert.Equal(TestTrack, designer.Grid.ExportTrackLayout());

        var moved = SerializedRacingGrid.Parse(TestTrack)!;
        var star = moved.StarData.StarData![0];
        // The origin and the first star are shifted by the same amount, so the star keeps its
        // place on the track. Loading must convert it back to the origin of this grid.
        moved.MainTileOffset += Vector3.UnitX;
        moved.StarData.StarData[0] = new(star.position.Vector() + Vector3.UnitX, star.direction.Vector());
        designer.Grid.Load(moved.ToJson(), useAllTiles: true, null);
        Assert.Equal(star, designer.Grid.CollectableStars![0]);
    }

    /// <summary>
    /// Two decimals are kept. 0.125 and 0.375 are exact in binary and lie halfway, so they go to
    /// the even digits 0.12 and 0.38. 1.005f is slightly below 1.005 and gives 1.
    /// </summary>
    [Theory]
    [InlineData(1.005f, 1f)]
    [InlineData(0.125f, 0.12f)]
    [InlineData(0.375f, 0.38f)]
    public void Coordinates_are_rounded_half_to_even(float value, float stored) =>
        Assert.Equal(stored, new RacingItemPositionData(new Vector3(value), default).position.x);

    /// <summary>
    /// Null, an empty object and a document with a blank tile are readable and simply hold no
    /// pieces, even if the path points outside the grid. Broken JSON and an array at the top are
    /// unreadable and also log an error.
    /// </summary>
    [Theory]
    [InlineData(null, false)]
    [InlineData("{}", false)]
    [InlineData("""{"Tiles":[{"AssetBundle":"","TileDataName":""}],"GeneratedPath":[{"x":40,"y":-1}]}""", false)]
    [InlineData("{\"Tiles\":[", true)]
    [InlineData("[1]", true)]
    public void A_text_without_pieces_gives_an_empty_grid_that_counts_as_unchanged(string? text, bool isUnreadable)
    {
        using var designer = new DesignerGrid();
        // Something must be on the grid first, so that its being empty in the callback is due to
        // Load.
        designer.Lay("Pond 1 1");
        var calls = 0;

        // Adds 1 if the grid is empty and takes a start tile, otherwise 9, so a total of 1 proves
        // a single call under the right conditions. The piece dropped here must not leave the grid
        // marked as modified.
        designer.Grid.Load(
            text,
            useAllTiles: true,
            () => calls += designer.Grid.IsGridEmpty() && designer.Drop("Start", 0, 3) is not null ? 1 : 9
        );

        Assert.Equal(
            (1, false, isUnreadable),
            (calls, designer.Grid.TrackHasBeenModified, designer.Grid.IsDocumentUnreadable)
        );
        if (isUnreadable)
            designer.Game.TakeError();
    }

    [Fact]
    public void An_unknown_piece_leaves_its_cell_empty()
    {
        using var designer = new DesignerGrid();
        // The bundle has no piece of this name. Exactly one cell may stay empty, so the test track
        // fills all the others, and one bad name must not stop the rest from loading.
        designer.Grid.Load(TestTrack.Replace("\"Mill\"", "\"../Mill\""), useAllTiles: true, null);

        Assert.Equal(
            "Failed to load data for AssetBundle: racing_track_meadow TileDataName: ../Mill",
            designer.Game.TakeError()
        );
        Assert.Single(GridGeometry.Cells, cell => !designer.Grid.HasTileBeenPlaced(cell.X, cell.Y));
    }

    [Fact]
    public void Damaged_documents_load_and_export_without_an_exception()
    {
        using var designer = new DesignerGrid();
        // The fixed seed gives the same 300 damaged documents on every run.
        var (grid, random) = (designer.Grid, new Random(1));
        string[] junk =
        [
            "null",
            "-1",
            "99",
            "1e39",
            "NaN",
            "\"\"",
            "\"../x\"",
            "[]",
            "{}",
            "[null]",
            "true",
            "99999999999999999999999",
        ];
        for (var round = 0; round < 300; round++)
        {
            var document = JObject.Parse(TestTrack);
            for (var i = 0; i < 2; i++)
            {
                // Walks down from the root to a random child. It always goes on from the root and
                // from a property, and from other filled containers in three cases out of four, so
                // whole objects are hit as well as single values. If the walk stops at a property
                // its value is replaced, because the property itself can't give way to a plain
                // value.
                JToken victim = document;
                while (
                    victim is JContainer { Count: > 0 } parent
                    && (victim == document || victim is JProperty || random.Next(4) > 0)
                )
                    victim = parent.Children().ElementAt(random.Next(parent.Count));
                ((victim as JProperty)?.Value ?? victim).Replace(JToken.Parse(junk[random.Next(junk.Length)]));
            }
            // The remainders by 3 and by 2 together run through all six pairs of mode and
            // useAllTiles.
            DesignerGrid.Progress.Racing.CurrentMode = (RacingEngineMode)(round % 3);
            var calls = 0;
            grid.Load(document.ToString(), useAllTiles: round % 2 == 0, () => calls++);
            grid.HighlightIncorrectPlacedTiles();
            grid.GenerateTrackObjects();
            Assert.NotNull(SerializedRacingGrid.Parse(grid.ExportTrackLayout()));
            Assert.Equal(1, calls);
        }
        // Takes out just the two messages that damaged documents are expected to cause. Any other
        // error stays in the list.
        designer.Game.Errors.RemoveAll(error =>
            error.StartsWith("Failed to load data", StringComparison.Ordinal) || error.Contains("can't be read")
        );
    }

    [Fact]
    public void The_sandbox_generates_the_same_items_after_a_reload_and_others_after_clearing()
    {
        using var designer = new DesignerGrid();
        var grid = designer.Grid;
        var texts = new List<string>();
        // The export is taken when the layout has been created, so the text contains the generated
        // items.
        grid.OnLayoutCreated.Add(() => texts.Add(grid.ExportTrackLayout()));
        // Row 3 is covered from column 0 to 10 and row 2 from column 10 back to 4, which makes 11
        // + 7 = 18 cells. The open end repeats the last one, so the path has 19 items. There is no
        // finish, and therefore no objectives.
        const string Road =
            "Start 0 3, Road3 2 3, Road3 5 3, Road3 8 3, CornerLU 10 3, CornerDL 10 2, Road3 8 2, Road3 5 2";

        // The same road is generated twice with ClearGrid in between, which must lead to different
        // items. Loading the second text and generating again must give that text once more, so
        // the document carries what the generator needs to repeat itself.
        for (var i = 0; i < 2; i++)
        {
            grid.ClearGrid();
            designer.Lay(Road);
            grid.GenerateTrackObjects();
        }
        grid.Load(texts[1], useAllTiles: true, null);
        grid.GenerateTrackObjects();

        Assert.NotEqual(texts[0], texts[1]);
        Assert.Equal(texts[1], texts[2]);
        // 19 path items plan 5 obstacles and 2 mega stars.
        Assert.Equal((5, 2, 0), (grid.Obstacles!.Count, grid.MegaStars!.Count, grid.Objectives!.Count));
        Assert.Contains(
            grid.Obstacles,
            obstacle => obstacle is { obstacleType: "OilSlick", obstacleAssetBundle: "shared" }
        );
    }
}
