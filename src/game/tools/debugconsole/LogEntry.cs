namespace Tarnwick.debug.server;

/// <summary>A line of the engine's log, split into its message and the stack trace of a logged exception.</summary>
/// <param name="Type">"Log", "Warning", "Error" or "Exception".</param>
public readonly record struct LogEntry(string Message, string StackTrace, string Type)
{
    const string FirstStackFrame = "\n   at ";

    public bool IsPlain => Type == "Log";

    public static LogEntry Of(LogLevel level, string text)
    {
        if (level == LogLevel.Info)
            return new(text, "", "Log");
        var end = text.IndexOf(FirstStackFrame, StringComparison.Ordinal);
        return end < 0 ? new(text, "", $"{level}") : new(text[..end], text[(end + 1)..], "Exception");
    }
}
