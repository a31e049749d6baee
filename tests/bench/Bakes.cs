/*
 * Runs the baker that the BAKE environment variable names and times the whole process, the start
 * of dotnet included. Clean has to come before Unchanged: it leaves its output in _out, and
 * Unchanged bakes over that twice, keeps the faster time and deletes the folder.
 */
using System.Diagnostics;

namespace Bench;

/// <summary>Times the baker on all of the game's assets, as ./play runs it.</summary>
static class Bakes
{
    static readonly string _out = Path.Combine(Path.GetTempPath(), $"bake-{Environment.ProcessId}");

    public static double Clean()
    {
        if (Directory.Exists(_out))
            Directory.Delete(_out, true);
        return Bake();
    }

    public static double Unchanged()
    {
        var time = Math.Min(Bake(), Bake());
        Directory.Delete(_out, true);
        return time;
    }

    static double Bake()
    {
        var clock = Stopwatch.StartNew();
        using var process = Process.Start("dotnet", [Environment.GetEnvironmentVariable("BAKE")!, "assets", _out]);
        process.WaitForExit();
        if (process.ExitCode != 0)
            throw new InvalidOperationException("The bake failed.");
        return clock.Elapsed.TotalSeconds;
    }
}
