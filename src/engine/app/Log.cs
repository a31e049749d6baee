namespace Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>The game's log. Failures are always written; plain lines only while <see cref="Verbose"/> is on.</summary>
public sealed class Log
{
    readonly Lock _lock = new();

    /// <summary>Where lines go beside the handlers; tests leave it empty.</summary>
    public TextWriter? Output { get; set; }

    /// <summary>Off in the release form: plain lines and warnings are dropped, errors stay.</summary>
    public bool Verbose { get; set; } = true;

    /// <summary>Told of every line that is written, on the thread that wrote it.</summary>
    public event Action<LogLevel, string>? Written;

    public void Info(string text) => Write(LogLevel.Info, text);

    public void Warning(string text) => Write(LogLevel.Warning, text);

    public void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>A failure that ended only what it happened in.</summary>
    public void Error(string where, Exception failure) => Write(LogLevel.Error, $"{where}: {failure}");

    void Write(LogLevel level, string text)
    {
        if (!Verbose && level != LogLevel.Error)
            return;
        lock (_lock)
            Output?.WriteLine(level == LogLevel.Info ? text : $"{level.ToString().ToLowerInvariant()}: {text}");
        try
        {
            Written?.Invoke(level, text);
        }
        catch (Exception failure)
        {
            // Not to the handlers: one of them is what failed.
            lock (_lock)
                Output?.WriteLine($"error: a reader of the log: {failure}");
        }
    }
}
