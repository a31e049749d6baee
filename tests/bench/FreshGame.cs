using System.Diagnostics;
using Engine;

namespace Bench;

/// <summary>Runs the shipped game as a new player finds it, with a data folder of its own and no downloads to wait for.</summary>
static class FreshGame
{
    public static T Measure<T>(Func<World, T> measure)
    {
        var data = Directory.CreateTempSubdirectory("zorvane-bench-");
        try
        {
            using var world = new World
            {
                Device = new Device { KilobytesASecond = int.MaxValue },
                Files = new GameFiles("baked", data.FullName),
                Random = new Random(1),
            };
            return measure(world);
        }
        finally
        {
            data.Delete(recursive: true);
        }
    }

    /// <summary>Steps until the condition holds, and returns the number of frames.</summary>
    public static int Until(World world, Func<bool> condition)
    {
        var frames = 0;
        for (var clock = Stopwatch.StartNew(); !condition(); frames++)
        {
            if (clock.Elapsed.TotalMinutes > 1)
                throw new TimeoutException("The game is stuck.");
            Frame(world);
        }
        return frames;
    }

    public static void Wait(World world, int frames)
    {
        for (var frame = 0; frame < frames; frame++)
            Frame(world);
    }

    /// <summary>Runs a frame up to its finished draw list.</summary>
    public static void Frame(World world)
    {
        world.Step();
        world.Rendering.BuildDrawList();
    }
}
