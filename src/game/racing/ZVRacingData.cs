namespace Zorvane;

/// <summary>The progress of the one who plays in the racing mode.</summary>
public sealed class ZVRacingData : Component
{
    public void AddSelectedPackAndLevelIfNotFound(string pack, List<string> levels) { }
}
