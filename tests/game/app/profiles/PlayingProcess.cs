using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text;

namespace Zorvane.Tests;

/// <summary>
/// A second process of this test program that plays the game in a data folder until it is killed. It completes one
/// level repeatedly, with one more star each time, and prints the star count or the error after each save.
/// If the folder holds <see cref="TrackToSave"/>, it saves that to <see cref="Slot"/> instead, and exits.
/// </summary>
sealed class PlayingProcess : IDisposable
{
    public const string Pack = "Endless";
    public const string Level = "1.json";
    public const string TrackToSave = "track-to-save.json";
    public const string Slot = "MyTracks2";
    const string Folder = "ZORVANE_TEST_PLAYER";

    readonly Process _process;

    /// <param name="before">Shell commands to run first. They may end by starting the program, $0, themselves.</param>
    public PlayingProcess(string data, string before = "") =>
        _process = Process.Start(
            new ProcessStartInfo("/bin/sh", ["-c", before + "exec \"$0\"", Environment.ProcessPath!])
            {
                RedirectStandardOutput = true,
                Environment = { [Folder] = data },
            }
        )!;

    /// <summary>Returns the next line, or the exit code in words if the process has ended.</summary>
    public async Task<string> ReadLine()
    {
        var cancel = TestContext.Current.CancellationToken;
        if (await _process.StandardOutput.ReadLineAsync(cancel) is { } line)
            return line;
        await _process.WaitForExitAsync(cancel);
        return $"The process has exited with code {_process.ExitCode}.";
    }

    /// <summary>Waits for the process to end, and returns its unread output.</summary>
    public string ReadToEnd() => _process.StandardOutput.ReadToEnd();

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
        if (game.World.Files.Read(TrackToSave) is { } track)
            SaveTrack(Encoding.UTF8.GetString(track));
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

    /// <summary>Saves a track with a picture of noise, whose file is larger than 32 KB.</summary>
    static void SaveTrack(string track)
    {
        var noise = new byte[512 * 256 * 4];
        new Random(1).NextBytes(noise);
        Console.WriteLine("saving");
        GameService.FileManager.SaveCustomTrack(Slot, track, new Texture(512, 256, noise));
        Console.WriteLine("saved");
        Environment.Exit(0);
    }
}
