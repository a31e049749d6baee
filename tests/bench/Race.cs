/*
 * Loads the longest racing level three times and drives it with a scripted driver. The first round
 * gives the first loading time, the second the later loading time and the cost of frames, and the
 * third, without a render backend, the speed. The object serves as the world's render backend
 * itself: Draw only keeps the draw list, from which Drive reads the triangles after each step.
 * Load must come before each Drive, which needs an engine with a vehicle.
 */
using System.Diagnostics;
using Engine;
using Lattix;
using Tarnwick;
using Zorvane;
using Zorvane.Racing;

namespace Bench;

/// <summary>Measures races on the longest shipped track, up to the finished draw list.</summary>
sealed class Race(World world) : IRenderBackend
{
    public sealed record Figures(
        double FirstLoad,
        double Load,
        double Milliseconds,
        double Bytes,
        double Triangles,
        double Speed
    );

    DrawList? _drawList;

    /// <summary>
    /// Looked up on each use, because every load brings a new engine.
    /// </summary>
    RacingGameEngine? Engine => world.Find<RacingGameEngine>();

    static StateCompleteTransitionOverlay? Cover => Services.View?.GetOverlay<StateCompleteTransitionOverlay>();

    public static Figures Measure() => FreshGame.Measure(static world => new Race(world).Run());

    void IRenderBackend.Draw(World drawn, DrawList drawList) => _drawList = drawList;

    Texture IRenderBackend.Capture(RenderTexture? source) => throw new NotSupportedException();

    Figures Run()
    {
        (world.RenderBackend, world.Rendering.IsSoftware, world.RunsInRealTime) = (this, true, true);
        Game.Register(world);
        world.AddScene<StateCompleteTransitionOverlay>(
            "Bench",
            () => [GameScenes.Cameras(), .. GameScenes.Start()],
            ViewType.Overlay
        );
        world.Scenes.Load("Bench");
        Until(() => Cover is { IsSettingUp: false });
        new RaceChoice(LongestLevel()).Select();
        GameService.DownloadManager.StartDownloadingPacks();

        // Tuples are evaluated from left to right, so the load precedes the drive. The first
        // drive's figures are dropped, as they include code being compiled.
        var (firstLoad, _) = (Load(), Drive());
        var (load, (milliseconds, bytes, triangles)) = (Load(), Drive());
        world.RenderBackend = null;
        Load();
        // Game time per frame over real time per frame: at 60 frames a second, a mean of 0.1 ms
        // gives about 167. The call to Drive here is the third, after the load above.
        return new Figures(
            firstLoad,
            load,
            milliseconds,
            bytes,
            triangles,
            1000.0 / world.Time.FrameRate / Drive().Milliseconds
        );
    }

    /// <summary>
    /// Length means the number of entries in the generated path. Sorting is ascending, so the last
    /// level is the longest, returned in the form "Pack/Level" without the file's extension.
    /// </summary>
    static string LongestLevel() =>
        GameService
            .FileManager.GetAllRacingPackManifests()
            .SelectMany(pack => pack.Pack.Select(file => (pack.PackName, file)))
            .OrderBy(level =>
                SerializedRacingGrid
                    .Parse(GameService.FileManager.LoadRacingLevel(level.PackName, level.file))!
                    .GeneratedPath!.Count
            )
            .Select(level => $"{level.PackName}/{Path.GetFileNameWithoutExtension(level.file)}")
            .Last();

    /// <summary>Opens the race, and returns the seconds from the closing of the cover to the countdown.</summary>
    double Load()
    {
        // The engine of the race before may still be found for some frames. Remembering it keeps
        // the loop below from taking it for the new one.
        var previous = Engine;
        Services.Scene.MoveToScene(TWScene.RacingScene, immediateLoad: false, manuallyHideLoadingOverlay: true);
        Until(() => Cover!.IsCovering);
        // Counting starts once the cover is closed, so its closing animation isn't part of the
        // loading time.
        var seconds = 0.0;
        while (Engine == previous || Engine?.Vehicle is null)
        {
            // A window never runs ahead of its frame rate, and a worker thread builds the scene meanwhile.
            var frame = Stopwatch.StartNew();
            world.Step();
            SpinWait.SpinUntil(() => frame.Elapsed.TotalSeconds >= world.Time.FrameInterval);
            // Adds the whole frame, the spinning included, as a player would have waited for it.
            if ((seconds += frame.Elapsed.TotalSeconds) > 60)
                throw new TimeoutException("The race doesn't load.");
        }
        return seconds;
    }

    /// <summary>
    /// Drives the lap. Returns the mean time of a frame, the most triangles in one, and the bytes allocated in the
    /// median one: a frame in which something is collected or hit isn't steady.
    /// </summary>
    (double Milliseconds, double Bytes, double Triangles) Drive()
    {
        var engine = Engine!;
        Until(() => engine.State == RacingGameEngine.RacingState.Racing);
        var driver = new ScriptedDriver(engine.Vehicle!, engine.TrackBuilder);
        var (bytes, triangles, clock) = (new List<long>(), 0, new Stopwatch());
        // Leaving the Racing state ends the lap. The 300 s bound ends it for a driver that never
        // finishes.
        while (engine.State == RacingGameEngine.RacingState.Racing && engine.LapTimeSeconds < 300)
        {
            engine.Vehicle!.ControlSteer(driver.Steer() ?? 0);
            var before = GC.GetAllocatedBytesForCurrentThread();
            clock.Start();
            world.Step();
            clock.Stop();
            // The difference is taken before the list can grow, and the counter is read anew in
            // the next round, so the list's own allocations stay out.
            bytes.Add(GC.GetAllocatedBytesForCurrentThread() - before);
            triangles = Math.Max(triangles, _drawList!.TriangleCount);
        }
        // Sorted, the middle entry is the median: index 2 of 5 frames, or the upper of the two
        // middle ones for an even count.
        return (clock.Elapsed.TotalMilliseconds / bytes.Count, bytes.Order().ElementAt(bytes.Count / 2), triangles);
    }

    void Until(Func<bool> condition)
    {
        for (var clock = Stopwatch.StartNew(); !condition(); world.Step())
            if (clock.Elapsed.TotalMinutes > 1)
                throw new TimeoutException("The race is stuck.");
    }
}
