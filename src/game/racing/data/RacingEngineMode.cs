namespace Zorvane;

/// <summary>The source of the track that is being raced.</summary>
public enum RacingEngineMode
{
    Sandbox = 0,
    Premade = 1,
    LevelEditing = 2,
}
