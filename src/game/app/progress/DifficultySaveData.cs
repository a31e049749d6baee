namespace Zorvane;

/// <summary>One player's coding progress in one difficulty, as stored in the profile file.</summary>
public sealed class DifficultySaveData
{
    public List<PackSaveData> PackSaveData = [];
}

/// <summary>The saved progress in one coding pack.</summary>
public sealed class PackSaveData
{
    public string? PackName;
    public bool NewLevelUnlockedInPack;
    public bool EasterEggUnlocked;

    /// <summary>True until the menu has shown that the easter egg was unlocked.</summary>
    public bool EasterEggJustUnlocked;
    public bool EasterEggeCompleted;

    /// <summary>The levels' records, in the pack's order.</summary>
    public List<LevelSaveData> Levels = [];

    /// <summary>True if the pack has gained levels that the player hasn't seen yet.</summary>
    public bool HasNewLevels;
}

/// <summary>The player's best result in one level.</summary>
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
