namespace Zorvane;

/// <summary>One named fact about an event.</summary>
public struct TrackingParams
{
    public TrackingParams(string name, int value) { }

    public TrackingParams(string name, string value) { }

    public TrackingParams(string name, float value) { }
}
