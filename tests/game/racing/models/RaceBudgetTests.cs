/*
 * Holds races to their drawing budget: triangles per frame in software rendering, no meshes
 * generated without a window, and no allocation while a standing track is drawn. The triangle
 * tests switch the world to software rendering on a NullScreen before the race starts, let
 * PeakTriangles drive it, and compare the largest draw list with MaxTriangles. xUnit builds a new
 * instance for each case, so each one has its own RaceWorld and disposes it afterwards.
 */
using Bake.Tracks;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class RaceBudgetTests : IDisposable
{
    const int MaxTriangles = 150_000;

    readonly RaceWorld _race = new();

    World World => _race.World;

    public void Dispose() => _race.Dispose();

    [Trait("Trial", "Long")]
    [Theory]
    [InlineData("RacingTutorialPack", "RennicCar")]
    [InlineData("RacingHarbourPack", "TavishTub")]
    [InlineData("RacingSnowPack", "SorvelMarrow")]
    public void No_shipped_track_shows_too_many_triangles_in_software(string pack, string vehicle)
    {
        (World.Rendering.IsSoftware, World.RenderBackend) = (true, new NullScreen());
        RaceWorld.Progress.SelectedPack = pack;
        RaceWorld.SelectVehicle(vehicle);
        GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
        GameService.DownloadManager.StartDownloadingPacks();
        // The manifest and the levels below come out of the pack, so the game is run until its
        // download has ended.
        _race.Game.Until(() => !GameService.DownloadManager.IsDownloadingPack(pack));
        var peaks = new List<int>();
        foreach (var level in GameService.FileManager.GetPackDataManifest(pack)!.Pack)
        {
            _race.Start(SerializedRacingGrid.Parse(GameService.FileManager.LoadRacingLevel(pack, level))!.Solve());
            peaks.Add(PeakTriangles());
        }
        // The smallest peak must pass 30,000 too, so a level that draws next to nothing fails
        // instead of looking cheap. On failure the peaks are listed in the order of the pack's
        // levels.
        Assert.True(peaks.Min() > 30_000 && peaks.Max() <= MaxTriangles, string.Join(", ", peaks));
    }

    [Trait("Trial", "Long")]
    [Theory]
    [InlineData("meadow", "Mill")]
    [InlineData("harbour", "Houses")]
    [InlineData("harbour", "Crane")]
    [InlineData("snow", "Cabin")]
    public void A_track_of_the_childs_own_full_of_heavy_scenery_is_thinned_out_in_software(string world, string piece)
    {
        (World.Rendering.IsSoftware, World.RenderBackend) = (true, new NullScreen());
        _race.DownloadPacks();
        var draft = new TrackDraft(RandomTracks.Meadow);
        draft.TryPlace(RandomTracks.Meadow["Start"], 0, 3);
        // The start takes column 0 of row 3, and road fills the rest of that row. No finish is
        // placed, which is why the path is passed as open-ended below.
        for (var x = 1; x < GridGeometry.MAX_X_TILES; x++)
            draft.TryPlace(RandomTracks.Meadow["RoadH"], x, 3);
        var scenery = PieceSet.OfWorld(Path.Combine(TestPaths.Repository, "assets"), world)[piece];
        // The result of TryPlace is ignored, so a cell that refuses the piece is simply passed
        // over.
        foreach (var (x, y) in GridGeometry.Cells)
            draft.TryPlace(scenery, x, y);

        _race.Start(
            SerializedRacingGrid.Of(draft, draft.Check().Path, isOpenEnded: true, TrackSeeds.From(1)),
            RacingEngineMode.Sandbox
        );
        Assert.InRange(PeakTriangles(), 30_000, MaxTriangles);
    }

    int PeakTriangles()
    {
        var driver = new ScriptedDriver(_race.Car, _race.Track);
        var peak = 0;
        // The draw list is sampled after every 0.3 seconds of driving. 400 samples cap the drive
        // at 120 seconds, and it ends earlier once Drive returns true.
        for (var i = 0; i < 400 && !_race.Trial.Drive(driver.Steer, 0.3f); i++)
            peak = Math.Max(peak, World.Rendering.BuildDrawList().TriangleCount);
        return peak;
    }

    [Fact]
    public void A_race_without_a_window_generates_no_mesh()
    {
        _race.Start(RaceWorld.Straight());
        _race.Finish();

        var parts = World.FindAll<LodMeshRenderer>(includeInactive: true);
        // Without this the next check would pass on a world that has no renderers at all.
        Assert.NotEmpty(parts);
        Assert.DoesNotContain(parts, part => part.Mesh!.IsGenerated);
    }

    [Fact]
    public void Once_the_track_stands_drawing_it_allocates_nothing()
    {
        World.RenderBackend = new NullScreen();
        _race.Start(RaceWorld.WithOpponent(RaceWorld.Straight(), x: 30, left: 2));
        // Lets the work of starting up finish, so that just the 90 steady frames are measured.
        _race.Game.Seconds(2);

        Assert.Equal(0, Allocations.Measure(() => _race.Game.Frames(90)));
    }
}
