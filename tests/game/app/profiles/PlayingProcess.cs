using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Zorvane.Tests;

/// <summary>
/// A second process of this test program that plays the game in a data folder until it is killed. It completes one
/// level repeatedly, with one more star each time, and prints the star count or the error after each save.
/// </summary>
sealed class PlayingProcess : IDisposable
{
    public const string Pack = "Endless";
    public const string Level = "1.json";
    const string Folder = "ZORVANE_TEST_PLAYER";

    readonly Process _process;

    /// <param name="before">Shell commands to run before the program starts.</param>
    public PlayingProcess(string data, string before = "") =>
        _process = Process.Start(
            new ProcessStartInfo("/bin/sh", ["-c", before + "exec \"$0\"", Environment.ProcessPath!])
            {
                RedirectStandardOutput = true,
                Environment = { [Folder] = data },
            }
        )!;

    public async Task<string> ReadLine() =>
        await _process.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken) ?? "The process has exited.";

    /// <summary>Kills the process and returns its unread output.</summary>
    public async Task<string> Kill()
    {
        _process.Kill();
        return await _process.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
    }

    public void Dispose()
    {
        _process.Kill();
        _process.Dispose();
    }

#pragma warning disable CA2255 // This must run before the test runner starts.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(Folder) is not { } data)
            return;
        using var game = new GameWorld(data);
        var progress = GameService.Data.ZVData;
        progress.AddSelectedPackAndLevelIfNotFound(Pack, [Level, .. Enumerable.Range(2, 40).Select(i => $"{i}.json")]);
        // Bounded, so that the process ends even if the test never kills it.
        for (var stars = 1; stars <= 1000; stars++)
        {
            progress.SaveLevelCompleted(Pack, Level, stars, 0, 0);
            Console.WriteLine(game.Errors.Count > 0 ? game.Errors[^1] : $"{stars}");
            game.Errors.Clear();
        }
        Environment.Exit(0);
    }
}
