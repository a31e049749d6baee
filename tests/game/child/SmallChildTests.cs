/*
 * Plays the game through WildRun and fails if any run has collected a fault. Each pass of the loop
 * takes the next seed, plays its visits and adds game time, scenes and faults to the totals before
 * the run is disposed. The verdict falls only after the last run, so one failure lists the faults
 * of all runs.
 */
using System.Globalization;

namespace Zorvane.Tests.Child;

/// <summary>See the README.</summary>
[Trait("Trial", "Long")]
public sealed class SmallChildTests(ITestOutputHelper output)
{
    const int ShortRuns = 4;
    const int VisitsOfLongRun = 9;

    /// <summary>Further runs that the short share may take to reach the scenes that it has missed.</summary>
    const int SpareRuns = 20;

    /// <summary>All scenes of the game, except those behind a gate and those of its developers.</summary>
    static readonly string[] _scenes =
    [
        TWScene.MainApp,
        TWScene.GameMenu,
        TWScene.LevelSelect,
        TWScene.GameScene,
        TWScene.SandboxMenu,
        TWScene.TrackDesigner,
        TWScene.VehicleSelector,
        TWScene.RacingScene,
        TWScene.Shop,
    ];

    [Fact]
    public void A_small_child_cannot_break_the_game()
    {
        var (hours, seed) = (Setting("HOURS"), (int?)Setting("SEED"));
        // Either variable asks for the long kind of run, with nine visits instead of three.
        var visits = hours is null && seed is null ? WildRun.ShortVisits : VisitsOfLongRun;
        var (first, seconds, faults, reached) = (seed ?? 0, 0.0, new List<string>(), new HashSet<string>());
        var runs = 0;
        while (IsWorthAnother())
        {
            using var run = new WildRun(first + runs++);
            run.Play(visits);
            seconds += run.Seconds;
            reached.UnionWith(run.Scenes);
            faults.AddRange(run.Faults);
            output.WriteLine($"{run.Settings}: {run.Seconds / 60:0} min, {run.Progress}, {run.Faults.Count} faults");
        }
        output.WriteLine($"{seconds / 3600:0.00} game hours, seeds {first} to {first + runs - 1}");
        output.WriteLine($"Scenes: {string.Join(" ", reached)}");
        Assert.True(faults.Count == 0, string.Join("\n", faults));
        // One seeded run need not see all scenes, so only its faults count.
        Assert.True(seed is not null || reached.IsSupersetOf(_scenes), $"Only reached {string.Join(" ", reached)}");

        // SEED wins over HOURS and gives a single run. HOURS is compared with game time before
        // each run: 0.5 goes on until 1,800 seconds are reached, and the last run may exceed them.
        // With neither, four runs are certain, and up to 20 more follow while a scene is missing.
        bool IsWorthAnother() =>
            seed is not null ? runs < 1
            : hours is { } wanted ? seconds < wanted * 3600
            : runs < ShortRuns || (runs < ShortRuns + SpareRuns && !reached.IsSupersetOf(_scenes));
    }

    /// <summary>
    /// An empty variable counts as unset, and text that is no number throws.
    /// </summary>
    static double? Setting(string name) =>
        Environment.GetEnvironmentVariable(name) is { Length: > 0 } text
            ? double.Parse(text, CultureInfo.InvariantCulture)
            : null;
}
