using System.Diagnostics;
using System.Numerics;
using Engine;
using Lattix;
using Tarnwick;
using Zorvane;
using Zorvane.Core;
using Zorvane.UI;

namespace Bench;

/// <summary>A level with loops on its screen, without a window: all that is done in a frame before the graphics card gets it.</summary>
static class CodingScreen
{
    const int Frames = 600;

    /// <summary>The time of a frame while the hero acts a program out, and the bytes of one in which a tile is carried about.</summary>
    public static (double Milliseconds, double Bytes) Measure()
    {
        var data = Directory.CreateTempSubdirectory("zorvane-bench-");
        try
        {
            using var world = new World
            {
                Device = new Device { KilobytesASecond = int.MaxValue },
                Files = new GameFiles("baked", data.FullName),
            };
            OpenLevel(world);
            var bytes = CarryTile(world);
            return (Enumerable.Range(0, 5).Select(_ => PlayProgram(world)).Min(), bytes);
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    static void OpenLevel(World world)
    {
        Game.Begin(world);
        Until(world, () => world.Find<GameEngineView>() is not null);
        Wait(world, Frames);
        var progress = GameService.Data.ZVData;
        progress.SetDifficulty(Difficulty.Hard, track: false, manual: false);
        (progress.SelectedLevel, progress.SelectedLevelIndex) = ("Level6.json", 5);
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

        // Over the level, where no slot answers.
        void Carry()
        {
            for (var frame = 0; frame < Frames; frame++)
            {
                world.Input.Move(0, world.Display.Size / 2 + new Vector2(300 * MathF.Sin(frame / 20f), 0));
                Frame(world);
            }
        }
    }

    /// <summary>From the start to the first empty slot, and back under scanlines.</summary>
    static double PlayProgram(World world)
    {
        var engine = world.Find<GameEngine>()!;
        var isBack = false;
        engine.LevelStopped.Add(Stop);
        var play = PointOf(world.FindAll<LattixUGUIButton>().Single(button => button.Name == "PlayButton"));
        world.Input.Press(0, play);
        Frame(world);
        world.Input.Release(0, play);
        var clock = Stopwatch.StartNew();
        var frames = Until(world, () => isBack);
        engine.LevelStopped.Remove(Stop);
        var milliseconds = clock.Elapsed.TotalMilliseconds / frames;
        Wait(world, Frames);
        return milliseconds;

        void Stop() => isBack = true;
    }

    static Vector2 PointOf(Component thing) =>
        World.Current.FindTagged("UICamera")!.Get<Camera>()!.WorldToScreen(thing.Object.Position).AsVector2();

    /// <summary>Tells how many frames it took.</summary>
    static int Until(World world, Func<bool> isSo)
    {
        var frames = 0;
        for (var clock = Stopwatch.StartNew(); !isSo(); frames++)
        {
            if (clock.Elapsed.TotalMinutes > 1)
                throw new TimeoutException("The coding screen doesn't get on.");
            Frame(world);
        }
        return frames;
    }

    static void Wait(World world, int frames)
    {
        for (var frame = 0; frame < frames; frame++)
            Frame(world);
    }

    static void Frame(World world)
    {
        world.Step();
        world.Rendering.BuildDrawList();
    }
}
