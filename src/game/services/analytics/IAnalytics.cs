namespace Zorvane;

/// <summary>A backend that receives analytics events. On a phone this would be a third-party service.</summary>
public interface IAnalytics
{
    /// <summary>Checks whether the backend can record events. The task may complete later, on any thread.</summary>
    Task<AnalyticsStatus> CheckAsync();

    /// <summary>Records an event. Each parameter value is a string, a long or a double.</summary>
    void Log(string eventName, IReadOnlyList<KeyValuePair<string, object>> parameters);
}

public enum AnalyticsStatus
{
    Available,
    Unavailable,
}
