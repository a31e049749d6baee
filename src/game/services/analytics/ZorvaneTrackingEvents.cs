namespace Zorvane;

/// <summary>Names of the events and of their parameters.</summary>
public static class ZorvaneTrackingEvents
{
    public const string EVENT_SCREEN_CHANGE = "ScreenChange";
    public const string EVENT_DIFFICULTY_CHANGED = "DifficultyChanged";
    public const string EVENT_DIFFICULTY_MANUALLY_CHANGED = "DifficultyManuallyChanged";
    public const string PARAM_SCREEN_NAME = "ScreenName";
    public const string PARAM_PREVIOUS_DIFFICULTY = "PreviousDifficulty";
    public const string PARAM_TARAGET_DIFFICULTY = "TargetDifficulty";
}
