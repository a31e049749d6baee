namespace Zorvane;

/// <summary>Where the track comes from that is being raced on.</summary>
public enum RacingEngineMode
{
    Sandbox = 0,
    Premade = 1,
    LevelEditing = 2,
}
