namespace Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>
/// The game's log. Errors are always written; info and warnings only while <see cref="Verbose"/> is true.
/// </summary>
public sealed class Log
{
    readonly Lock _lock = new();

    /// <summary>The writer that receives each line, if any. Tests leave it null.</summary>
    public TextWriter? Output { get; set; }

    /// <summary>False in release builds, which drop info and warnings.</summary>
    public bool Verbose { get; set; } = true;

    /// <summary>Raised for each line that is written, on the thread that wrote it.</summary>
    public event Action<LogLevel, string>? Written;

    public void Info(string text) => Write(LogLevel.Info, text);

    public void Warning(string text) => Write(LogLevel.Warning, text);

    public void Error(string text) => Write(LogLevel.Error, text);

    /// <summary>Logs an exception that was caught, with a description of where it happened.</summary>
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
            // Written to the output only, since one of the handlers is what failed.
            lock (_lock)
                Output?.WriteLine($"error: a log handler failed: {failure}");
        }
    }
}
