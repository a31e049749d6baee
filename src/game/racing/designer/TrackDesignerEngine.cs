namespace Zorvane.Racing;

/// <summary>Runs the designer, in which children lay tracks and test them.</summary>
public sealed class TrackDesignerEngine : Component
{
    /// <summary>A test drive has come to a gap.</summary>
    public Signal OnEnterVerificationFailedState { get; } = new();

    /// <summary>A test drive has reached the finish.</summary>
    public Signal OnEnterVerificationSuccededState { get; } = new();

    /// <summary>The pieces that the level asks the child to place.</summary>
    public int AmountOfUsableTiles { get; set; }
}
