using System.Globalization;

namespace Zorvane;

/// <summary>
/// The local analytics backend: appends each event as a JSON line to "events.jsonl" in the data folder.
/// </summary>
public sealed class EventLog : IAnalytics
{
    const string FileName = "events.jsonl";

    /// <summary>
    /// At start-up, a log larger than this many bytes is renamed to ".old", replacing the previous one.
    /// </summary>
    const long MaxFileBytes = 1_000_000;

    sealed record Line(string Time, string Event, Dictionary<string, object> Parameters);

    readonly World _world = World.Current;

    string FilePath => Path.Combine(_world.Files.DataFolder, FileName);

    public Task<AnalyticsStatus> CheckAsync()
    {
        try
        {
            Directory.CreateDirectory(_world.Files.DataFolder);
            File.AppendAllText(FilePath, "");
            if (new FileInfo(FilePath).Length > MaxFileBytes)
                File.Move(FilePath, FilePath + ".old", overwrite: true);
            return Task.FromResult(AnalyticsStatus.Available);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return Task.FromResult(AnalyticsStatus.Unavailable);
        }
    }

    public void Log(string eventName, IReadOnlyList<KeyValuePair<string, object>> parameters)
    {
        var values = new Dictionary<string, object>();
        foreach (var (name, value) in parameters)
            values[name ?? ""] = value;
        var now = _world.Device.Now().ToString("yyyy-MM-ddTHH:mm:sszzz", CultureInfo.InvariantCulture);
        File.AppendAllText(FilePath, Json.Write(new Line(now, eventName, values)) + "\n");
    }
}
