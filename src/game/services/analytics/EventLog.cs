using System.Globalization;

namespace Zorvane;

/// <summary>Keeps events on this computer: each is a line of JSON in the file "events.jsonl" of the data folder.</summary>
public sealed class EventLog : IAnalytics
{
    const string FileName = "events.jsonl";

    /// <summary>A file that has grown to this is put aside for a new one, and the one put aside before goes.</summary>
    const long LargestFile = 1_000_000;

    sealed record Line(string Time, string Event, Dictionary<string, object> Parameters);

    readonly World _world = World.Current;

    string FilePath => Path.Combine(_world.Files.DataFolder, FileName);

    public Task<AnalyticsStatus> CheckAsync()
    {
        try
        {
            Directory.CreateDirectory(_world.Files.DataFolder);
            File.AppendAllText(FilePath, "");
            if (new FileInfo(FilePath).Length > LargestFile)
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
        var said = new Dictionary<string, object>();
        foreach (var (name, value) in parameters)
            said[name ?? ""] = value;
        var now = _world.Device.Now().ToString("yyyy-MM-ddTHH:mm:sszzz", CultureInfo.InvariantCulture);
        File.AppendAllText(FilePath, Json.Write(new Line(now, eventName, said)) + "\n");
    }
}
