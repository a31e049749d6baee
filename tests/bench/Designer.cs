/*
 * Fills the designer's grid in a fresh game, lets it settle, then measures allocations and time
 * over runs of Frames frames. The finger pressed during the set-up stays down throughout, so the
 * measured frames have the same input.
 */
using System.Diagnostics;
using Engine;
using Tarnwick;
using Zorvane;
using Zorvane.Racing;
using static Bench.FreshGame;

namespace Bench;

/// <summary>Measures a frame of the track designer with a piece in every cell, up to the finished draw list.</summary>
static class Designer
{
    const int Frames = 600;

    public static (double Milliseconds, double Bytes) Measure() =>
        FreshGame.Measure(static world =>
        {
            Game.Begin(world);
            var choice = new DesignerChoice("RacingTutorialPack/Level6") { Difficulty = Difficulty.Hard };
            SceneShortcut.Install(world, TWScene.TrackDesigner, choice.Select, world.Close);
            // The scene loads over several frames, and the grid is only looked up once the engine
            // reports that it is editing.
            Until(world, () => world.Find<TrackDesignerEngine>() is { IsEditing: true });
            var grid = world.Find<TrackDesignerGridManager>()!;
            grid.UsableTiles.ForEach(grid.PlaceAUsableTileOnGrid);
            // A resting finger keeps the guide away.
            world.Input.Press(0, world.Display.Size / 2);
            // Work that follows the placing of the tiles gets 1,200 frames to die down, so that it
            // doesn't count as steady cost.
            Wait(world, 2 * Frames);

            var before = GC.GetAllocatedBytesForCurrentThread();
            Wait(world, Frames);
            var bytes = (double)(GC.GetAllocatedBytesForCurrentThread() - before) / Frames;
            // The fastest of five runs is the one least disturbed by other work on the machine.
            return (Enumerable.Range(0, 5).Select(_ => Time(world)).Min(), bytes);
        });

    static double Time(World world)
    {
        var clock = Stopwatch.StartNew();
        Wait(world, Frames);
        return clock.Elapsed.TotalMilliseconds / Frames;
    }
}
