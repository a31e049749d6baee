using System.Diagnostics;
using System.Text.Json.Nodes;

namespace Zorvane.Play.Tests;

/// <summary>
/// A new player's first minutes, with the mouse in the real window. The test repeats each action until it has worked,
/// so the speed of the machine doesn't matter. Positions are in UI units from the centre of the window.
/// </summary>
public sealed class FirstLevelsTests : IDisposable
{
    const int Width = 810;
    const int Height = 456;
    const double PixelsPerUnit = 1.2;

    static readonly (int X, int Y) _tile = (243, -155);
    static readonly (int X, int Y) _play = (302, -154);
    static readonly (int X, int Y) _back = (-307, 160);
    static readonly (int X, int Y) _pause = (307, 160);
    static readonly (int X, int Y) _resume = (0, 46);
    static readonly (int X, int Y) _sameSection = (-58, 0);
    static readonly (int X, int Y) _nextSection = (40, 0);
    static readonly (int X, int Y) _nextLevel = (0, -78);

    readonly string _data = Directory.CreateTempSubdirectory("zorvane-").FullName;
    readonly XScreen _screen = new();
    Process? _program;
    string _window = "";

    /// <summary>The number of lines of the event log that have been read.</summary>
    int _seen;

    public void Dispose()
    {
        _program?.Kill();
        _program?.WaitForExit();
        _screen.Dispose();
        Directory.Delete(_data, recursive: true);
    }

    [Fact]
    public void A_child_plays_two_levels_and_keeps_their_stars()
    {
        Assert.Equal(0, Start());
        Until("FailedInLevelMissingInstruction", () => Click(_play));
        Until("RewindPressed", () => Do($"sleep 2 {Drag(1)} {Tap(_play)} sleep 0.5 {Tap(_back)}"));
        Until("PausePopupOpened", () => Click(_pause));
        // A tap beside the section's panel would continue, so the run gets ample time before it is started again.
        var (run, taps) = ($"sleep 1 {Tap(_resume)} sleep 1 {Drag(1)} {Tap(_play)}", 0);
        Until("ReplayPressed", () => Do(taps++ % 150 == 0 ? run : Tap(_sameSection)));
        Solve(1, 2);
        Assert.Equal(1, Until("LevelStarted", () => Click(_nextLevel)));

        // Killing the process, like a power cut, loses no stars.
        _program!.Kill();
        _program.WaitForExit();
        Assert.Equal("3 0 0", Stars());
        Assert.Equal(1, Start());
        // The shortest press of the back key counts, and leaving a level restarts it.
        Assert.Equal(1, Until("LevelStarted", () => Do("key --delay 0 Escape sleep 1")));
        Solve(2, 3, 6);
        Until(() => Stars() == "3 3 0");
    }

    /// <summary>Starts the game and returns the number of the level that it opens.</summary>
    int? Start()
    {
        _program = _screen.Start(
            TestPaths.Program,
            "--files",
            TestPaths.Baked,
            "--data",
            _data,
            "--size",
            $"{Width}x{Height}"
        );
        _program.BeginOutputReadLine();
        _window = _screen.Query($"search --sync --all --onlyvisible --pid {_program.Id} --name Zorvane");
        return Until("LevelStarted", () => { });
    }

    /// <summary>Both levels have one kind of tile, and a slot that doesn't want it gives it back.</summary>
    void Solve(params int[] slots) =>
        Until("LevelComplete", () => Do($"{string.Join(" ", slots.Select(Drag))} {Tap(_play)} {Tap(_nextSection)}"));

    /// <summary>
    /// Repeats an action until the game logs the event. Returns the event's level number, if it has one.
    /// </summary>
    int? Until(string name, Action attempt)
    {
        JsonNode? logged = null;
        Until(
            () =>
            {
                var file = Path.Combine(_data, "events.jsonl");
                // What follows the last line break is still being written.
                var lines = File.Exists(file) ? File.ReadAllText(file).Split('\n')[..^1] : [];
                while (_seen < lines.Length)
                    if ((string?)(logged = JsonNode.Parse(lines[_seen++]))!["Event"] == name)
                        return true;
                attempt();
                return false;
            },
            name
        );
        return (int?)logged!["Parameters"]?["LevelName"];
    }

    static void Until(Func<bool> condition, string what = "the stars")
    {
        var clock = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(clock.Elapsed.TotalMinutes < 3, $"Waited in vain for {what}.");
            Thread.Sleep(200);
        }
    }

    /// <summary>Returns the stars of the first three levels on Easy, read from the profile file.</summary>
    string Stars()
    {
        var profile = JsonNode.Parse(File.ReadAllText(Path.Combine(_data, "user/userprofile0/userprofile0.json")))!;
        var levels = profile["DifficultySaveData"]![0]!["PackSaveData"]![0]!["Levels"]!.AsArray();
        return string.Join(" ", levels.Take(3).Select(level => level!["StarsCollected"]));
    }

    void Do(string commands) => _screen.Do(commands);

    void Click((int X, int Y) position) => Do(Tap(position));

    string Tap((int X, int Y) position) => $"{MoveTo(position)} mousedown 1 sleep 0.05 mouseup 1 sleep 0.1";

    string Drag(int slot) =>
        $"{MoveTo(_tile)} mousedown 1 sleep 0.1 {MoveTo((-243 + 54 * slot, -97))} sleep 0.1 mouseup 1 sleep 0.1";

    string MoveTo((int X, int Y) position) =>
        $"mousemove --window {_window} {Width / 2 + position.X * PixelsPerUnit:0} {Height / 2 - position.Y * PixelsPerUnit:0}";
}
