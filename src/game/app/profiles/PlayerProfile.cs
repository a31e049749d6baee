namespace Zorvane;

/// <summary>What is kept of one player. Its fields are the keys of the profile's file, in this order.</summary>
public sealed class PlayerProfile
{
    /// <summary>From 0: it names the player's folder.</summary>
    public int ProfileID;

    /// <summary>The place of the player's button among the others; -1 while it has none.</summary>
    public int SlotID = -1;
    public string? ProfileAvatarPath;
    public string? Name;
    public bool Muted;
    public string? SelectedLanguage;
    public bool OnboardingComplete;
    public string? locationData;

    /// <summary>The picture that the player has chosen. Without one the place is free.</summary>
    public string? ProfileImage;

    /// <summary>The coding progress, by <see cref="Zorvane.Difficulty"/>.</summary>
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
