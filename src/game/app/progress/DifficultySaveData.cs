namespace Zorvane;

/// <summary>The coding progress of one player in one difficulty. It is kept in the player's file.</summary>
public sealed class DifficultySaveData
{
    public List<PackSaveData> PackSaveData = [];
}

/// <summary>The progress in one pack.</summary>
public sealed class PackSaveData
{
    public string? PackName;
    public bool NewLevelUnlockedInPack;
    public bool EasterEggUnlocked;

    /// <summary>The menu has yet to show it.</summary>
    public bool EasterEggJustUnlocked;
    public bool EasterEggeCompleted;

    /// <summary>In the order of the pack.</summary>
    public List<LevelSaveData> Levels = [];

    /// <summary>The player has yet to see them.</summary>
    public bool HasNewLevels;
}

/// <summary>The best that was reached in one level.</summary>
public sealed class LevelSaveData
{
    public string? LevelName;
    public bool Completed;
    public bool Unlocked;
    public int StarsCollected;
    public int Score;
    public int EmblemsCollected;

    public override string ToString()
    {
        var result = Completed ? $"Stars: {StarsCollected}, Emblems: {EmblemsCollected}" : "";
        return $"{LevelName} --> Unlocked? {Unlocked}, {(Unlocked ? $"Complete? {Completed}, {result}" : "")}";
    }
}
