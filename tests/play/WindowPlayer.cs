using System.Collections.Concurrent;
using System.Diagnostics;
using System.Text.Json.Nodes;

namespace Zorvane.Play.Tests;

/// <summary>
/// Plays the real program in its window, on one data folder over several starts. Actions are repeated until the game
/// logs the event that they are for, so the speed of the machine doesn't matter. Positions are in UI units from the
/// centre of the window.
/// </summary>
sealed class WindowPlayer : IDisposable
{
    const int Width = 810;
    const int Height = 456;
    const double PixelsPerUnit = 1.2;
    const int TimeoutMinutes = 3;

    readonly string _data = Directory.CreateTempSubdirectory("zorvane-").FullName;
    readonly XScreen _screen = new();
    readonly ConcurrentQueue<string> _printed = new();
    Process? _program;
    string _window = "";

    /// <summary>The number of lines of the event log that have been read.</summary>
    int _seen;

    /// <summary>The errors that the program has printed since the first start.</summary>
    public IEnumerable<string> Errors => _printed.Where(line => line.StartsWith("error", StringComparison.Ordinal));

    /// <summary>Starts the program and waits for its window.</summary>
    public void Start()
    {
        _program = _screen.Start(
            TestPaths.Program,
            ["--files", TestPaths.Baked, "--data", _data, "--size", $"{Width}x{Height}"]
        );
        _program.OutputDataReceived += (_, line) => _printed.Enqueue(line.Data ?? "");
        _program.BeginOutputReadLine();
        _window = _screen.WaitForWindow(_program);
    }

    /// <summary>Ends the program at once, like a power cut.</summary>
    public void Kill()
    {
        _program!.Kill();
        _program.WaitForExit();
    }

    /// <summary>Has the window manager close the window, as its close button does, and returns the exit status.</summary>
    public int Close()
    {
        Do($"windowactivate --sync {_window} key alt+F4");
        Assert.True(_program!.WaitForExit(TimeSpan.FromMinutes(TimeoutMinutes)), "The window doesn't close.");
        // Waits for the rest of the output too.
        _program.WaitForExit();
        return _program.ExitCode;
    }

    public JsonNode ReadData(string file) => JsonNode.Parse(File.ReadAllText(Path.Combine(_data, file)))!;

    /// <summary>Repeats an action until the game enters a scene or screen.</summary>
    public void UntilScreen(string name, Action attempt)
    {
        string? entered;
        do entered = (string?)Until("ScreenChange", attempt)?["ScreenName"];
        while (entered != name);
    }

    /// <summary>Repeats an action until the game logs the event. Returns the event's parameters.</summary>
    /// <param name="pause">The seconds that the game has to log the event before the action is repeated.</param>
    public JsonNode? Until(string name, Action attempt, double pause = 0.2)
    {
        var file = Path.Combine(_data, "events.jsonl");
        var nextAttempt = TimeSpan.Zero;
        for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalMinutes < TimeoutMinutes; Thread.Sleep(50))
        {
            // What follows the last line break is still being written.
            var lines = File.Exists(file) ? File.ReadAllText(file).Split('\n')[..^1] : [];
            while (_seen < lines.Length)
                if (JsonNode.Parse(lines[_seen++])! is var logged && (string?)logged["Event"] == name)
                    return logged["Parameters"];
            if (clock.Elapsed < nextAttempt)
                continue;
            attempt();
            nextAttempt = clock.Elapsed + TimeSpan.FromSeconds(pause);
        }
        throw new TimeoutException(
            $"Waited in vain for {name}. The last events: {string.Join("\n", File.ReadLines(file).TakeLast(5))}"
        );
    }

    /// <summary>Runs xdotool commands.</summary>
    public void Do(string commands) => _screen.Do(commands);

    public void Click((int X, int Y) position) => Do(Tap(position));

    /// <summary>Presses the back key for the shortest time, which must suffice.</summary>
    public void PressBackKey() => Do("key --delay 0 Escape sleep 1");

    /// <summary>Returns the commands for a click.</summary>
    public string Tap((int X, int Y) position) => $"{MoveTo(position)} mousedown 1 sleep 0.05 mouseup 1 sleep 0.1";

    /// <summary>Returns the commands for a drag.</summary>
    public string Drag((int X, int Y) from, (int X, int Y) to) =>
        $"{MoveTo(from)} mousedown 1 sleep 0.1 {MoveTo(to)} sleep 0.1 mouseup 1 sleep 0.1";

    string MoveTo((int X, int Y) position) =>
        $"mousemove --window {_window} {Width / 2 + position.X * PixelsPerUnit:0} {Height / 2 - position.Y * PixelsPerUnit:0}";

    public void Dispose()
    {
        if (_program is { HasExited: false })
            Kill();
        _program?.Dispose();
        _screen.Dispose();
        Directory.Delete(_data, recursive: true);
    }
}
