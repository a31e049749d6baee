namespace Zorvane;

/// <summary>Names of the events and of their parameters.</summary>
public static class ZorvaneTrackingEvents
{
    public const string EVENT_SCREEN_CHANGE = "ScreenChange";
    public const string PARAM_SCREEN_NAME = "ScreenName";
}
