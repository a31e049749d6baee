/*
 * Builds a world without the game in it and steps it, with no draw list built by the benchmark
 * itself. GameSeconds reports how much game time fits in a real second, and BytesPerFrame the
 * allocations of a step. Both start from a new world out of Make, which has already been warmed
 * up.
 */
using System.Diagnostics;
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>Measures a world of 1,000 objects, 300 of them tweening, without a window.</summary>
static class IdleWorld
{
    static World Make()
    {
        var world = new World();
        for (var i = 0; i < 1000; i++)
        {
            var sprite = world.Add(new SceneObject($"{i}") { new SpriteRenderer() });
            // The durations run from 1 to 7, so i = 8 gets 2, and the endless tweens don't all
            // turn round in the same frame.
            if (i < 300)
                sprite.MoveTo(
                    new Vector3(i, 100, 0),
                    new Motion(1 + i % 7, Ease.InOutQuad) { Loops = Motion.Forever, PingPong = true }
                );
        }
        for (var i = 0; i < 2000; i++)
            world.Step();
        return world;
    }

    public static double GameSeconds()
    {
        using var world = Make();
        // Ten minutes of game time at 60 frames a second, 36,000 steps.
        const int frames = 60 * 600;
        var best = double.MaxValue;
        for (var round = 0; round < 3; round++)
        {
            var clock = Stopwatch.StartNew();
            for (var i = 0; i < frames; i++)
                world.Step();
            best = Math.Min(best, clock.Elapsed.TotalSeconds);
        }
        // 600 game seconds over the fastest round: a round of 2 s gives 300.
        return frames / 60.0 / best;
    }

    public static double BytesPerFrame()
    {
        using var world = Make();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++)
            world.Step();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / 1000.0;
    }
}
