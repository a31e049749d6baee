/*
 * Opens the difficulty popup on the level screen of a fresh game, then sends the guide to the same
 * button several times. Each arrival starts with the guide hidden, and time and allocations are
 * taken around the single call to TapOn, with no frame stepped in between.
 */
using System.Diagnostics;
using Engine;
using Tarnwick;
using Zorvane;
using static Bench.FreshGame;

namespace Bench;

/// <summary>Measures how long the guide takes to choose his place beside a button on a popup.</summary>
static class GuideArrival
{
    const int Arrivals = 5;

    public static (double Milliseconds, double Bytes) Measure() =>
        FreshGame.Measure(static world =>
        {
            Game.Begin(world);
            Until(world, () => world.Find<TitleView>() is not null);
            var progress = GameService.Data.ZVData;
            (progress.SelectedPack, progress.DifficultyToChangeTo) = (ZVData.TUTORIAL_PACK_NAME, Difficulty.Hard);
            Services.Scene.MoveToScene(TWScene.LevelSelect, immediateLoad: false, manuallyHideLoadingOverlay: false);
            Until(world, () => world.Find<LevelSelectView>() is { IsSettingUp: false });
            Services.View.RequestOverlay<DifficultyChangePopup>();
            Wait(world, 120);
            // ToList runs the arrivals once. Left lazy, the two calls to Min would each run all
            // five again and report different ones.
            var arrivals = Enumerable.Range(0, Arrivals).Select(_ => Arrive(world)).ToList();
            return (arrivals.Min(arrival => arrival.Milliseconds), arrivals.Min(arrival => arrival.Bytes));
        });

    static (double Milliseconds, double Bytes) Arrive(World world)
    {
        var guide = ZVRobotController.InScene();
        guide.Hide();
        // Hiding takes effect over frames, so the next arrival waits until the robot is inactive.
        Until(world, () => !guide.ZVRobot.Active);
        var button = world.Find<DifficultyChangePopup>()!.GetButtonForName($"{Difficulty.Hard}");
        var (start, bytes) = (Stopwatch.GetTimestamp(), GC.GetAllocatedBytesForCurrentThread());
        guide.TapOn(button);
        // The variable held the counter's value before the call and now becomes the difference. It
        // is taken before the time is worked out, so only the call's allocations count.
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        return (Stopwatch.GetElapsedTime(start).TotalMilliseconds, bytes);
    }
}
