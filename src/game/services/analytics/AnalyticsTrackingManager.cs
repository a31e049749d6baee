namespace Zorvane;

/// <summary>Notes what is played, for the makers of the game. It never holds anybody up.</summary>
public sealed class AnalyticsTrackingManager : AbstractService
{
    public override void Setup() { }

    public void TrackEvent(string eventName, string paramName, string paramValue) { }

    public void TrackEvent(string eventName, string paramName, int paramValue) { }

    public void TrackEvent(string eventName, string paramName, float paramValue) { }

    public void TrackEvent(string eventName, TrackingParams[] parms) { }
}
