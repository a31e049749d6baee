namespace Zorvane;

/// <summary>The coding progress of the one who plays, and what screens hand to each other across scenes.</summary>
public sealed partial class ZVData : Component
{
    /// <summary>The screen with which the menu scene opens.</summary>
    enum MenuScreen
    {
        Usual,
        LevelSelect,
        PackSelect,
        CarvollSelect,
    }

    public const string TUTORIAL_PACK_NAME = "TutorialPack";
    public const string ORCHARD_PACK_NAME = "OrchardPack";
    public const string HARBOUR_PACK_NAME = "HarbourPack";
    public const string SNOW_PACK_NAME = "SnowPack";
    public const string CLOCKWORK_PACK_NAME = "ClockworkPack";
    public const string MY_TRACKS_PACK_NAME = "MyTracks";
    public const string VOICE_OVER_ASSET_BUNDLE = "voiceover";
    public const string VERSION_NUMBER_KEY = "VersionNumber";
    public const string PREVIOUS_LAUNCH_VERSION_NUMBER = "PreviousLaunchVersionNumber";
    const string FirstRunKey = "FIRST_RUN";

    static readonly int _difficulties = Enum.GetValues<Difficulty>().Length;

    /// <summary>By <see cref="Difficulty"/>. All of them know the same packs and levels.</summary>
    List<DifficultySaveData> _packSaveData = [];

    /// <summary>Whose progress this is.</summary>
    int _profileID;

    MenuScreen _nextMenuScreen;
    bool _disabledShop;

    /// <summary>The racing progress, beside this one.</summary>
    public ZVRacingData Racing { get; private set; } = null!;

    public Signal DisablingShop { get; } = new();

    // What is being played.
    public string? SelectedPack { get; set; }
    public string? SelectedLevel { get; set; }
    public int SelectedLevelIndex { get; set; }
    public bool IsEasterEggLevel { get; set; }
    public Difficulty SelectedDifficulty { get; private set; }
    public bool HasSetDifficulty { get; private set; }

    // Kept in the player's file.
    public int AmountOfMediumLevelsPlayed { get; set; }
    public bool UpdatedToV1_1 { get; set; }
    public string? AmazonDateSinceLastPolledShop { get; set; }
    public bool HasSeenAppStartInfo { get; set; }

    /// <summary>Until a menu has shown it.</summary>
    public bool HasTutorialLevelBeenRecentlyCompleted { get; set; }

    /// <summary>With its optional levels, by the level played last.</summary>
    public bool HasTutorialLevelBeenFullyCompleted { get; set; }

    // From screen to screen.
    public bool SkippingDifficultySelectAfterProfileSelect { get; set; }
    public bool RequestChangeDifficulty { get; set; }
    public Difficulty DifficultyToChangeTo { get; set; }
    public string? PackToSelectFromDeeplink { get; set; }
    public string? StoreItemToSelectFromDeeplink { get; set; }

    /// <summary>A level has opened since the program started.</summary>
    public bool NewLevelUnlocked { get; private set; }

    // For the game's makers.
    public string? LevelName { get; set; }
    public bool ResetInEditor { get; set; }
    public string? levelEditorTestJSON { get; set; }
    public int levelEditorTestDifficulty { get; set; }
    public bool UnlockAllLevels { get; set; }
    public bool AutoTestEnabled { get; set; }
    public bool AutoTestSingleLevel { get; set; }
    public bool AutoTestFailCapture { get; set; }
    public bool AutoPlayOnlyNewPacks { get; set; }
    public bool AutoPlayOneDifficulty { get; set; }
    public int AutoPlayPack { get; set; }
    public int AutoPlayDifficulty { get; set; }
    public int AutoLevelToPlay { get; set; }
    public bool DebugBalancing { get; set; }
    public int DebugBalancingPack { get; set; }
    public int DebugBalancingDifficulty { get; set; }
    public int DebugBalancingLevel { get; set; }

    /// <summary>The program's version at the launch before this one; this one's at the first.</summary>
    public string? PreviousVersionNumber { get; private set; }

    public bool DisabledShop
    {
        get => _disabledShop || TW_Globals.PLATFORM_ID == TW_BuildPlatforms.Amazon;
        set
        {
            _disabledShop = value;
            DisablingShop.Raise();
            SaveData(Services.Save.GetActiveProfile());
        }
    }

    public bool LoadLevelSelect
    {
        get => _nextMenuScreen == MenuScreen.LevelSelect;
        set => _nextMenuScreen = value ? MenuScreen.LevelSelect : MenuScreen.Usual;
    }

    public bool LoadPackSelect
    {
        get => _nextMenuScreen == MenuScreen.PackSelect;
        set => _nextMenuScreen = value ? MenuScreen.PackSelect : MenuScreen.Usual;
    }

    public bool LoadCarvollSelect
    {
        get => _nextMenuScreen == MenuScreen.CarvollSelect;
        set => _nextMenuScreen = value ? MenuScreen.CarvollSelect : MenuScreen.Usual;
    }

    protected override void OnCreated() => Racing = Object.Add<ZVRacingData>();

    public void LoadData(PlayerProfile profile)
    {
        _profileID = profile.ProfileID;
        SelectedDifficulty = Enum.IsDefined(profile.Difficulty) ? profile.Difficulty : Difficulty.Easy;
        HasSetDifficulty = profile.HasSetDifficulty;
        var saved = profile.DifficultySaveData ?? [];
        _packSaveData = [.. Enumerable.Range(0, _difficulties).Select(i => Whole(saved.ElementAtOrDefault(i)))];

        AmountOfMediumLevelsPlayed = profile.AmountOfMediumLevelsPlayed;
        UpdatedToV1_1 = profile.UpdatedToV1_1;
        AmazonDateSinceLastPolledShop = profile.AmazonDateSinceLastPolledShop;
        HasSeenAppStartInfo = profile.HasSeenAppStartInfo;
        HasTutorialLevelBeenRecentlyCompleted = profile.HasTutorialLevelBeenRecentlyCompleted;
        HasTutorialLevelBeenFullyCompleted = profile.HasTutorialLevelBeenFullyCompleted;
        Racing.LoadRacingData(profile);
        RememberVersion();
    }

    /// <summary>Somebody may have had a hand in the file, and nothing here can do without its lists.</summary>
    static DifficultySaveData Whole(DifficultySaveData? saved)
    {
        saved ??= new();
        saved.PackSaveData = [.. (saved.PackSaveData ?? []).Where(pack => pack is not null)];
        foreach (var pack in saved.PackSaveData)
            pack.Levels = [.. (pack.Levels ?? []).Where(level => level is not null)];
        return saved;
    }

    /// <summary>Into the record only; <see cref="GameData.Save"/> writes it. Another player's record is left alone.</summary>
    public void SaveData(PlayerProfile profile)
    {
        if (profile.ProfileID != _profileID)
            return;
        profile.Difficulty = SelectedDifficulty;
        profile.HasSetDifficulty = HasSetDifficulty;
        profile.DifficultySaveData = _packSaveData;
        profile.AmountOfMediumLevelsPlayed = AmountOfMediumLevelsPlayed;
        profile.DisabledShop = DisabledShop;
        profile.UpdatedToV1_1 = UpdatedToV1_1;
        profile.AmazonDateSinceLastPolledShop = AmazonDateSinceLastPolledShop;
        profile.HasSeenAppStartInfo = HasSeenAppStartInfo;
        profile.HasTutorialLevelBeenRecentlyCompleted = HasTutorialLevelBeenRecentlyCompleted;
        profile.HasTutorialLevelBeenFullyCompleted = HasTutorialLevelBeenFullyCompleted;
        Racing.SaveRacingData(profile);
    }

    /// <summary>Forgets the coding progress.</summary>
    public void ResetSave() => _packSaveData = [.. Enumerable.Range(0, _difficulties).Select(_ => Whole(null))];

    /// <param name="track">Notes it for the game's makers.</param>
    /// <param name="manual">It was the player's own wish.</param>
    public void SetDifficulty(Difficulty diff, bool track, bool manual)
    {
        var previous = SelectedDifficulty;
        HasSetDifficulty = true;
        SelectedDifficulty = diff;
        if (track)
            Services.Tracking.TrackEvent(
                manual
                    ? ZorvaneTrackingEvents.EVENT_DIFFICULTY_MANUALLY_CHANGED
                    : ZorvaneTrackingEvents.EVENT_DIFFICULTY_CHANGED,
                [
                    new TrackingParams(ZorvaneTrackingEvents.PARAM_PREVIOUS_DIFFICULTY, (int)previous),
                    new TrackingParams(ZorvaneTrackingEvents.PARAM_TARAGET_DIFFICULTY, (int)diff),
                ]
            );
        GameService.Data.Save();
    }

    public bool IsFirstRun() => World.Preferences.Number(FirstRunKey) == 0;

    public void SetFirstRun()
    {
        World.Preferences.Set(FirstRunKey, 1);
        World.Preferences.Save();
    }

    public string GetVersionNumberFirstInstalledWith() => World.Preferences.Text(VERSION_NUMBER_KEY);

    void RememberVersion()
    {
        if (PreviousVersionNumber is not null)
            return;
        var preferences = World.Preferences;
        if (GetVersionNumberFirstInstalledWith() == "")
            preferences.Set(VERSION_NUMBER_KEY, World.Device.AppVersion);
        PreviousVersionNumber = preferences.Text(PREVIOUS_LAUNCH_VERSION_NUMBER) is { Length: > 0 } version
            ? version
            : World.Device.AppVersion;
        preferences.Set(PREVIOUS_LAUNCH_VERSION_NUMBER, World.Device.AppVersion);
        preferences.Save();
    }
}
