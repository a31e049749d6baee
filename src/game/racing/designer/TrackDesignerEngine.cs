namespace Zorvane.Racing;

/// <summary>
/// The track designer, in which children build and test tracks. So far it only declares its events and tile count.
/// </summary>
public sealed class TrackDesignerEngine : Component
{
    /// <summary>Raised when a test drive reaches a gap in the track.</summary>
    public Signal OnEnterVerificationFailedState { get; } = new();

    /// <summary>Raised when a test drive reaches the finish.</summary>
    public Signal OnEnterVerificationSuccededState { get; } = new();

    /// <summary>The number of track pieces that the level asks the child to place.</summary>
    public int AmountOfUsableTiles { get; set; }
}
