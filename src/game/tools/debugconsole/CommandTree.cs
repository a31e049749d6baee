namespace Tarnwick.debug.server;

/// <summary>A console command. Its callback receives the words that follow the command's own.</summary>
public sealed record Command(string Text, string Help, Action<string[]> Callback, bool RunOnMainThread);

/// <summary>The console's commands, with one level of the tree for each lower-case word.</summary>
sealed class CommandTree
{
    readonly SortedDictionary<string, CommandTree> _subcommands = new(StringComparer.Ordinal);
    Command? _command;

    public IEnumerable<Command> All =>
        _subcommands.Values.SelectMany(child => child.All).Concat(_command is null ? [] : [_command]);

    public void Add(Command command)
    {
        var node = this;
        foreach (var word in command.Text.ToLowerInvariant().Split(' '))
        {
            node._subcommands.TryAdd(word, new CommandTree());
            node = node._subcommands[word];
        }
        node._command = command;
    }

    /// <summary>Follows the tokens as far as they name subcommands. The remaining ones are the arguments.</summary>
    public (Command? Command, string[] Arguments) Find(string[] tokens) =>
        tokens is [var first, .. var rest] && _subcommands.TryGetValue(first.ToLowerInvariant(), out var child)
            ? child.Find(rest)
            : (_command, tokens);

    /// <param name="words">The words that are left at this node.</param>
    /// <param name="line">The completed line up to this node.</param>
    public string Complete(string[] words, string line, Console console)
    {
        if (words is not [var word, .. var rest])
        {
            if (_command is not null)
                return line;
            LogChoices(console, line, _subcommands.Keys.Select(next => $"{line} {next}"));
            return line + " ";
        }
        if (_subcommands.TryGetValue(word, out var child))
            return child.Complete(rest, rest.Length == 0 ? line + word : $"{line}{word} ", console);
        if (rest.Length > 0)
            return line;

        var candidates = _subcommands.Keys.Where(next => next.StartsWith(word, StringComparison.Ordinal)).ToList();
        if (candidates is [var only])
            return $"{line}{only} ";
        if (candidates.Count > 1)
            LogChoices(console, line + word, candidates.Select(next => line + next));
        return line + word;
    }

    static void LogChoices(Console console, string typed, IEnumerable<string> choices)
    {
        console.LogCommand(typed);
        foreach (var choice in choices)
            console.Log(choice);
    }
}
