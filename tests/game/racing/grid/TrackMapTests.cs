using Bake.Tracks;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class TrackMapTests
{
    public const string Map = """
        world: meadow
        .   .   .   .   .   .   .   .   .   .   .   .
        .   La  ~   .   .   .   .   .   .   .   .   .
        .   ~   ~   .   .   .   .   .   .   .   .   .
        S   ─   ─1  ─   ┐2  .   .   .   .   .   .   .
        .   .   .   .   │   .   .   .   .   .   .   .
        .   .   .   .   F   .   .   .   .   .   .   .
        objectives: 1,3; 3,3 left; 4,4
        obstacles: FruitCrate 2,3 right
        decoys: │
        """;

    static SerializedRacingGrid Read(string map) => TrackMap.Read(map, Path.Combine(TestPaths.Repository, "assets"));

    [Fact]
    public void A_map_becomes_a_level_with_its_finish_facing_the_road()
    {
        var track = Read(Map);

        Assert.Equal("FinishU", track.Tiles![GridGeometry.IndexOf(4, 5)].TileDataName);
        Assert.Equal(
            [("RoadH", 2, 3), ("CornerDL", 4, 3)],
            track.UseableTiles!.Select(piece => (piece.TileDataName, piece.x, piece.y))
        );
        Assert.Equal((7, 6), (track.GeneratedPath!.Count, track.CorrectPathLength));
        Assert.Equal(new(-1.14f, 0.27f, 0), track.RacingObjectivesData.ObjectiveData![1].position);
        Assert.Equal(new(-1.59f, 0.11f, 0), track.RacingObstaclesData.ObstaclesData![0].position);
        // There are neither mud nor a rival.
        Assert.Equal(
            ["AutoClean", "SorvelBlast", "TavishTailWhip"],
            PowerupTemplates.Names.Except(track.UseablePowerups!).Order()
        );
    }

    [Theory]
    [InlineData("┐2", "─2", "the road breaks off")]
    [InlineData("┐2", "┐1", "two pieces have the number 1")]
    [InlineData("La", "Or", "no piece covers 1,2")]
    [InlineData("La ", "P ", "doesn't name exactly one piece")]
    [InlineData("; 4,4", "", "needs 3 objectives")]
    [InlineData("4,4", "5,4", "\"5,4\" is no cell between")]
    [InlineData("2,3 right", "3,3 left", "share a place")]
    [InlineData("FruitCrate", "FreezeRay", "has no obstacle \"FreezeRay\"")]
    [InlineData("decoys: │", "decoys: ─", "is one of the numbered pieces")]
    [InlineData("decoys", "decoy", "\"decoy\" is unknown")]
    [InlineData("decoys: │", "powerups: AutoClean", "nothing on the track sets off AutoClean")]
    public void A_faulty_map_is_refused(string right, string wrong, string fault) =>
        Assert.Contains(fault, Assert.Throws<InvalidDataException>(() => Read(Map.Replace(right, wrong))).Message);
}
