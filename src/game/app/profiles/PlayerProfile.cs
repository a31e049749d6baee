namespace Zorvane;

/// <summary>One player's saved data. The fields are the keys of the profile file, in this order.</summary>
public sealed class PlayerProfile
{
    /// <summary>The profile's id, from 0. It is part of the folder and file names.</summary>
    public int ProfileID;

    /// <summary>The position of the player's button in the profile menu; -1 until one is assigned.</summary>
    public int SlotID = -1;
    public string? ProfileAvatarPath;
    public string? Name;
    public bool Muted;
    public string? SelectedLanguage;
    public bool OnboardingComplete;
    public string? locationData;

    /// <summary>The name of the chosen avatar. Null or empty means that the profile is unused.</summary>
    public string? ProfileImage;

    /// <summary>The coding progress, indexed by <see cref="Zorvane.Difficulty"/>.</summary>
    public List<DifficultySaveData>? DifficultySaveData = [];
    public Difficulty Difficulty;
    public bool HasTutorialLevelBeenRecentlyCompleted;
    public bool HasTutorialLevelBeenFullyCompleted;
    public int AmountOfMediumLevelsPlayed;
    public bool DisabledShop;
    public bool UpdatedToV1_1;
    public string? AmazonDateSinceLastPolledShop;
    public bool HasSetDifficulty;
    public bool HasSeenAppStartInfo;
    public RacingDifficultySaveData? RacingDifficultySaveData;

    /// <summary>
    /// True if this record was loaded while the profile was unreadable, so it may lack progress. It is never written
    /// over the profile's file; see <see cref="GameSave.IsProfileUnreadable"/>. Not saved.
    /// </summary>
    public bool IsFallback { get; internal set; }
}
