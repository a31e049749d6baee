using System.Diagnostics;
using System.Text.Json.Nodes;

namespace Zorvane.Play.Tests;

/// <summary>
/// A new player's first minutes, from the title through the menus into two levels, with the mouse in the real window.
/// The test repeats each action until it has worked, so the speed of the machine doesn't matter. Positions are in UI
/// units from the centre of the window.
/// </summary>
public sealed class FirstLevelsTests : IDisposable
{
    const int Width = 810;
    const int Height = 456;
    const double PixelsPerUnit = 1.2;

    static readonly (int X, int Y) _newHouse = (0, -40);
    static readonly (int X, int Y) _ownHouse = (-100, -125);
    static readonly (int X, int Y) _ageThree = (-244, -90);
    static readonly (int X, int Y) _centredItem = (0, 110);
    static readonly (int X, int Y) _nextItem = (250, 110);
    static readonly (int X, int Y) _tile = (243, -155);
    static readonly (int X, int Y) _play = (302, -154);
    static readonly (int X, int Y) _back = (-307, 160);
    static readonly (int X, int Y) _pause = (307, 160);
    static readonly (int X, int Y) _resume = (0, 70);
    static readonly (int X, int Y) _sameSection = (-58, -40);
    static readonly (int X, int Y) _nextSection = (40, -36);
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
        Start();
        UntilScreen("DifficultySelect", () => Click(_newHouse));
        Assert.Equal(0, OpenLevel(leaveProfiles: _ageThree));
        Until("FailedInLevelMissingInstruction", () => Click(_play));
        Until("RewindPressed", () => Do($"sleep 2 {Drag(1)} {Tap(_play)} sleep 0.5 {Tap(_back)}"));
        Until("PausePopupOpened", () => Click(_pause));
        // A tap beside the section's panel would continue, so the run gets ample time before it is started again.
        var (run, taps) = ($"sleep 1 {Tap(_resume)} sleep 1 {Drag(1)} {Tap(_play)}", 0);
        Until("ReplayPressed", () => Do(taps++ % 150 == 0 ? run : Tap(_sameSection)));
        Solve(1, 2);
        UntilScreen("LevelSelect", () => Click(_nextLevel));
        Assert.Equal(1, PlayCentredLevel());

        // Killing the process, like a power cut, loses no stars.
        _program!.Kill();
        _program.WaitForExit();
        Assert.Equal("3 0 0", Stars());
        Start();
        Assert.Equal(1, OpenLevel(leaveProfiles: _ownHouse));
        // The shortest press of the back key counts, and the list offers the unfinished level again.
        UntilScreen("LevelSelect", PressBackKey);
        Assert.Equal(1, PlayCentredLevel());
        Solve(2, 3, 6);
        Until(() => Stars() == "3 3 0");
    }

    /// <summary>Starts the game and taps through the title.</summary>
    void Start()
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
        UntilScreen("ProfileSelect", () => Click(_centredItem));
    }

    /// <summary>Goes through the hub and the first pack, and returns the number of the level that the list offers.</summary>
    int? OpenLevel((int X, int Y) leaveProfiles)
    {
        // Coding is the hub's last mode. If the hub was too slow for the step there, racing opens and must be left.
        while (ChooseMode(leaveProfiles) != 1)
        {
            UntilScreen("ProfileSelect", PressBackKey);
            leaveProfiles = _ownHouse;
        }
        Until("PackSelected", () => Click(_centredItem));
        return PlayCentredLevel();
    }

    int? ChooseMode((int X, int Y) leaveProfiles) =>
        (int?)
            Until(
                "GameModeSelected",
                () => Do($"{Tap(leaveProfiles)} sleep 2 {Tap(_nextItem)} sleep 0.7 {Tap(_centredItem)}")
            )?["GameMode"];

    int? PlayCentredLevel() => (int?)Until("LevelStarted", () => Click(_centredItem))?["LevelName"];

    void PressBackKey() => Do("key --delay 0 Escape sleep 1");

    void UntilScreen(string name, Action attempt)
    {
        string? entered;
        do entered = (string?)Until("ScreenChange", attempt)?["ScreenName"];
        while (entered != name);
    }

    /// <summary>Both levels have one kind of tile, and a slot that doesn't want it gives it back.</summary>
    void Solve(params int[] slots) =>
        Until("LevelComplete", () => Do($"{string.Join(" ", slots.Select(Drag))} {Tap(_play)} {Tap(_nextSection)}"));

    /// <summary>
    /// Repeats an action until the game logs the event. Returns the event's parameters.
    /// </summary>
    JsonNode? Until(string name, Action attempt)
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
        return logged!["Parameters"];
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
