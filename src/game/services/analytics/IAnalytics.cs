namespace Zorvane;

/// <summary>Where events go. On a phone this is another company's.</summary>
public interface IAnalytics
{
    /// <summary>May take a while, and end on any thread.</summary>
    Task<AnalyticsStatus> CheckAsync();

    /// <param name="parameters">Texts, long numbers and double ones.</param>
    void Log(string eventName, IReadOnlyList<KeyValuePair<string, object>> parameters);
}

public enum AnalyticsStatus
{
    Available,
    Unavailable,
}
