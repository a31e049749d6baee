using System.Diagnostics;
using System.Numerics;
using Engine;
using Lattix;
using Tarnwick;
using Zorvane;
using Zorvane.Core;
using Zorvane.UI;
using static Bench.FreshGame;

namespace Bench;

/// <summary>
/// Measures a frame of the coding screen, up to the finished draw list, in a level with loops and without a window.
/// </summary>
static class CodingScreen
{
    const int Frames = 600;

    /// <summary>
    /// Returns the time per frame during a run, and the bytes allocated per frame while a tile is dragged.
    /// </summary>
    public static (double Milliseconds, double Bytes) Measure() =>
        FreshGame.Measure(static world =>
        {
            OpenLevel(world);
            var bytes = CarryTile(world);
            return (Enumerable.Range(0, 5).Select(_ => PlayProgram(world)).Min(), bytes);
        });

    static void OpenLevel(World world)
    {
        Game.Begin(world);
        SceneShortcut.Install(world, TWScene.GameScene, new LevelChoice("TutorialPack/Level6").Select, world.Close);
        Until(world, () => world.Find<GameEngineView>() is not null);
        Wait(world, Frames);
        GameService.Data.ZVData.SetDifficulty(Difficulty.Hard, track: false, manual: false);
        Services.Scene.MoveToScene(TWScene.GameScene, immediateLoad: false, manuallyHideLoadingOverlay: true);
        Wait(world, Frames);
    }

    static double CarryTile(World world)
    {
        var palette = world.Find<InstructionSelectorBar>()!;
        var start = PointOf(palette.Object.GetAllInChildren<InstructionBarItem>()[0]);
        world.Input.Press(0, start);
        Carry();
        if (!palette.DraggableInstruction.Object.Active)
            throw new InvalidOperationException("No tile was picked up.");
        var before = GC.GetAllocatedBytesForCurrentThread();
        Carry();
        var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        world.Input.Release(0, start);
        Wait(world, Frames);
        return (double)bytes / Frames;

        // Drags over the level, away from the slots.
        void Carry()
        {
            for (var frame = 0; frame < Frames; frame++)
            {
                world.Input.Move(0, world.Display.Size / 2 + new Vector2(300 * MathF.Sin(frame / 20f), 0));
                Frame(world);
            }
        }
    }

    /// <summary>Runs the program up to its first empty slot and rewinds it. Returns milliseconds per frame.</summary>
    static double PlayProgram(World world)
    {
        var engine = world.Find<GameEngine>()!;
        var isRewound = false;
        engine.LevelStopped.Add(Stop);
        var play = PointOf(world.FindAll<LattixUGUIButton>().Single(button => button.Name == "PlayButton"));
        world.Input.Press(0, play);
        Frame(world);
        world.Input.Release(0, play);
        var clock = Stopwatch.StartNew();
        var frames = Until(world, () => isRewound);
        engine.LevelStopped.Remove(Stop);
        var milliseconds = clock.Elapsed.TotalMilliseconds / frames;
        Wait(world, Frames);
        return milliseconds;

        void Stop() => isRewound = true;
    }

    static Vector2 PointOf(Component target) =>
        World.Current.FindTagged("UICamera")!.Get<Camera>()!.WorldToScreen(target.Object.Position).AsVector2();
}
