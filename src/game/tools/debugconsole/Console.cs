using System.Text.RegularExpressions;

namespace Tarnwick.debug.server;

/// <summary>The debug console's log, commands and command history. Only the main thread may use it.</summary>
public sealed partial class Console
{
    public const int MAX_LINES = 2000;
    public const int MAX_HISTORY = 50;
    public const string COMMAND_OUTPUT_PREFIX = "> ";

    readonly CommandTree _commands = new();
    readonly Queue<string> _output = [];
    readonly List<string> _history = [];
    readonly Queue<(Command Command, string[] Arguments)> _commandQueue = [];

    public Console()
    {
        RegisterCommand("clear", "clears console output", _ => Clear(), runOnMainThread: false);
        RegisterCommand("help", "prints commands", _ => Help(), runOnMainThread: false);
    }

    /// <summary>The frame rate that the last <see cref="Update"/> handed in.</summary>
    public string Fps { get; private set; } = "";

    public string Output() => string.Join('\n', _output);

    public void Log(string line)
    {
        _output.Enqueue(line);
        if (_output.Count > MAX_LINES)
            _output.Dequeue();
    }

    public void LogCommand(string line) => Log(COMMAND_OUTPUT_PREFIX + line);

    /// <summary>Adds an entry of the engine's log, between tags by which the page colours it.</summary>
    public void LogCallback(LogEntry entry)
    {
        Log($"[{entry.Type}]{entry.Message}[/{entry.Type}]");
        if (!entry.IsPlain)
            Log($"{entry.StackTrace}[br]");
    }

    public void Clear() => _output.Clear();

    public void Help() =>
        Log(
            "Commands:"
                + string.Concat(
                    _commands
                        .All.OrderBy(command => command.Text, StringComparer.Ordinal)
                        .Select(command => $"\n{command.Text} : {command.Help}")
                )
        );

    /// <summary>Adds a command of one or more words, or replaces the one with those words.</summary>
    /// <param name="runOnMainThread">True to run it in the next frame's <see cref="Update"/> instead of at once.</param>
    public void RegisterCommand(string command, string help, Action<string[]> callback, bool runOnMainThread = true)
    {
        if (string.IsNullOrEmpty(command))
            throw new ArgumentException("Command String cannot be empty");
        _commands.Add(new Command(command, help, callback, runOnMainThread));
    }

    /// <summary>Echoes, records and runs a command line. Double quotes join words into one argument.</summary>
    public void Run(string line)
    {
        if (line == "")
            return;
        LogCommand(line);
        _history.Insert(0, line);
        if (_history.Count > MAX_HISTORY)
            _history.RemoveAt(MAX_HISTORY);

        string[] tokens = [.. Token().Matches(line).Select(token => token.Value.Replace("\"", ""))];
        var (command, arguments) = _commands.Find(tokens);
        if (command is null)
            Log("command not found");
        else if (command.RunOnMainThread)
            Queue(command, arguments);
        else
            command.Callback(arguments);
    }

    /// <summary>Completes a partial command line as far as it is unambiguous, and logs the choices that remain.</summary>
    public string Complete(string partialLine) => _commands.Complete(partialLine.Split(' '), "", this);

    /// <summary>Returns an earlier command line, where 0 is the newest, or null if there is none.</summary>
    public string? PreviousCommand(int index) => _history.ElementAtOrDefault(index);

    public void Queue(Command command, string[] arguments) => _commandQueue.Enqueue((command, arguments));

    /// <summary>Runs the queued commands. The server calls it every frame.</summary>
    public void Update(string fps)
    {
        Fps = fps;
        while (_commandQueue.TryDequeue(out var queued))
            queued.Command.Callback(queued.Arguments);
    }

    [GeneratedRegex("\".*?\"|[^\\s]+")]
    private static partial Regex Token();
}
