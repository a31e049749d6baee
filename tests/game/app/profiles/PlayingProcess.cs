using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Zorvane.Tests;

/// <summary>
/// This program, started again to play the game on a data folder: it completes one level over and over, each time with
/// one star more, and says after each save how many there are, or what went wrong, until it is killed.
/// </summary>
sealed class PlayingProcess : IDisposable
{
    public const string Pack = "Endless";
    public const string Level = "1.json";
    const string Folder = "ZORVANE_TEST_PLAYER";

    readonly Process _process;

    /// <param name="before">What the shell is told first.</param>
    public PlayingProcess(string data, string before = "") =>
        _process = Process.Start(
            new ProcessStartInfo("/bin/sh", ["-c", before + "exec \"$0\"", Environment.ProcessPath!])
            {
                RedirectStandardOutput = true,
                Environment = { [Folder] = data },
            }
        )!;

    public async Task<string> ReadLine() =>
        await _process.StandardOutput.ReadLineAsync(TestContext.Current.CancellationToken) ?? "It has ended.";

    /// <summary>Returns what it had still said.</summary>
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

#pragma warning disable CA2255 // It has to come before the test runner.
    [ModuleInitializer]
#pragma warning restore CA2255
    internal static void Run()
    {
        if (Environment.GetEnvironmentVariable(Folder) is not { } data)
            return;
        using var game = new GameWorld(data);
        var progress = GameService.Data.ZVData;
        progress.AddSelectedPackAndLevelIfNotFound(Pack, [Level, .. Enumerable.Range(2, 40).Select(i => $"{i}.json")]);
        // It ends by itself where nobody is left to kill it.
        for (var stars = 1; stars <= 1000; stars++)
        {
            progress.SaveLevelCompleted(Pack, Level, stars, 0, 0);
            Console.WriteLine(game.Errors.Count > 0 ? game.Errors[^1] : $"{stars}");
            game.Errors.Clear();
        }
        Environment.Exit(0);
    }
}
