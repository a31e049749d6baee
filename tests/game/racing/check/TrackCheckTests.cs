using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class TrackCheckTests
{
    static readonly (Action<SerializedRacingGrid> Damage, string Fault)[] _damages =
    [
        (track => track.UseableTiles = [], "the road is complete before"),
        (track => track.UseableTiles![0] = track.UseableTiles[0] with { TileDataName = "RoadV" }, "breaks off at 3,3"),
        (track => track.GeneratedPath!.RemoveAt(4), "the stored path differs"),
        (track => track.Tiles![3] = default, "no start piece"),
        (track => track.RacingObjectivesData.ObjectiveData!.RemoveAt(0), "it needs 3 objectives"),
        (track => track.UsableVehicles = ["Sledge"], "no catalogue has \"Sledge\""),
    ];

    [Trait("Trial", "Long")]
    [Fact]
    public void Every_shipped_track_can_be_completed() => Assert.Empty(TrackCheck.Run(TestPaths.Baked));

    [Fact]
    public void Faults_in_tracks_are_reported()
    {
        const string Pack = ZVRacingData.TUTORIAL_PACK;
        var good = File.ReadAllText(Path.Combine(TestPaths.Baked, "Packs", Pack, Pack, "Level1.json"));
        using var shelf = new PackShelf(Pack);
        foreach (var (i, (damage, _)) in _damages.Index())
        {
            var track = SerializedRacingGrid.Parse(good)!;
            damage(track);
            shelf.Ship($"Packs/{Pack}/{Pack}/Level{i + 1}.json", track.ToJson());
        }
        var pack = PackShelf.Pack(Pack);
        // One track more than the meadow has rewards.
        shelf.Ship($"Packs/{Pack}/{Pack}/Level7.json", good);
        (pack.IsRacingPack, pack.Pack) = (true, [.. Enumerable.Range(1, 7).Select(i => $"Level{i}.json")]);
        pack.AssociatedPacks = [new() { packID = "MeadowTrack" }];
        shelf.Ship(pack);

        var faults = TrackCheck.Run(shelf.Shipped);

        foreach (var (i, (_, fault)) in _damages.Index())
            Assert.Contains(faults, line => line.Contains($"Level{i + 1}.json") && line.Contains(fault));
        Assert.Contains(faults, line => line.Contains("rewards must count from 1 to 7"));
    }
}
