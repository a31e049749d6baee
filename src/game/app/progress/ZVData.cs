namespace Zorvane;

/// <summary>The active player's coding progress, and the state that views pass to each other across scenes.</summary>
public sealed partial class ZVData : Component
{
    /// <summary>The view that the menu scene opens with.</summary>
    enum MenuScreen
    {
        Default,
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
    const string AmazonFileSavePermissionKey = "AmazonFileSavePermission";

    static readonly int _difficultyCount = Enum.GetValues<Difficulty>().Length;

    /// <summary>
    /// The progress, indexed by <see cref="Difficulty"/>. Every difficulty has the same packs and levels.
    /// </summary>
    List<DifficultySaveData> _packSaveData = [];

    /// <summary>The id of the profile that this progress was loaded from.</summary>
    int _profileID;

    /// <summary>True if this progress was loaded from a fallback record, so it may be incomplete.</summary>
    bool _isFromFallback;

    /// <summary>True from a change of difficulty until a level list has explained the stars that it hides.</summary>
    bool _hasChangedDifficulty;

    MenuScreen _nextMenuScreen;
    bool _disabledShop;

    /// <summary>The active player's racing progress.</summary>
    public ZVRacingData Racing { get; private set; } = null!;

    public Signal DisablingShop { get; } = new();

    // The current selection; see SelectPack, SelectLevel and ZVRacingData.SelectTrack.
    public string? SelectedPack { get; set; }
    public string? SelectedLevel { get; set; }
    public int SelectedLevelIndex { get; set; }
    public bool IsEasterEggLevel { get; set; }
    public Difficulty SelectedDifficulty { get; private set; }
    public bool HasSetDifficulty { get; private set; }

    /// <summary>The difficulty of the level on screen: the selected one, or the one that the editor is testing.</summary>
    public Difficulty PlayedDifficulty =>
        string.IsNullOrEmpty(levelEditorTestJSON) ? SelectedDifficulty : (Difficulty)levelEditorTestDifficulty;

    // Saved in the profile.
    public int AmountOfMediumLevelsPlayed { get; set; }
    public bool UpdatedToV1_1 { get; set; }
    public string? AmazonDateSinceLastPolledShop { get; set; }
    public bool HasSeenAppStartInfo { get; set; }

    /// <summary>True from the tutorial's completion until a menu has shown it.</summary>
    public bool HasTutorialLevelBeenRecentlyCompleted { get; set; }

    /// <summary>True if the last level played completed the whole tutorial, including its optional levels.</summary>
    public bool HasTutorialLevelBeenFullyCompleted { get; set; }

    // Passed between views.
    public bool SkippingDifficultySelectAfterProfileSelect { get; set; }
    public bool RequestChangeDifficulty { get; set; }
    public Difficulty DifficultyToChangeTo { get; set; }
    public string? PackToSelectFromDeeplink { get; set; }
    public string? StoreItemToSelectFromDeeplink { get; set; }

    /// <summary>
    /// True from when a level is unlocked until <see cref="NewUnlockedLevelShownToPlayer"/>. Not saved.
    /// </summary>
    public bool NewLevelUnlocked { get; private set; }

    // Development tools.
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

    /// <summary>True while a developer setting lets the game play itself.</summary>
    public bool IsAutoPlay => AutoTestEnabled || DebugBalancing;

    /// <summary>The app version at the previous launch; on the first launch, the current version.</summary>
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
        set => _nextMenuScreen = value ? MenuScreen.LevelSelect : MenuScreen.Default;
    }

    public bool LoadPackSelect
    {
        get => _nextMenuScreen == MenuScreen.PackSelect;
        set => _nextMenuScreen = value ? MenuScreen.PackSelect : MenuScreen.Default;
    }

    public bool LoadCarvollSelect
    {
        get => _nextMenuScreen == MenuScreen.CarvollSelect;
        set => _nextMenuScreen = value ? MenuScreen.CarvollSelect : MenuScreen.Default;
    }

    protected override void OnCreated() => Racing = Object.Add<ZVRacingData>();

    public void LoadData(PlayerProfile profile)
    {
        _hasChangedDifficulty &= profile.ProfileID == _profileID;
        _profileID = profile.ProfileID;
        _isFromFallback = profile.IsFallback;
        SelectedDifficulty = Enum.IsDefined(profile.Difficulty) ? profile.Difficulty : Difficulty.Easy;
        HasSetDifficulty = profile.HasSetDifficulty;
        var saved = profile.DifficultySaveData ?? [];
        _packSaveData = [.. Enumerable.Range(0, _difficultyCount).Select(i => Repair(saved.ElementAtOrDefault(i)))];

        AmountOfMediumLevelsPlayed = profile.AmountOfMediumLevelsPlayed;
        UpdatedToV1_1 = profile.UpdatedToV1_1;
        AmazonDateSinceLastPolledShop = profile.AmazonDateSinceLastPolledShop;
        HasSeenAppStartInfo = profile.HasSeenAppStartInfo;
        HasTutorialLevelBeenRecentlyCompleted = profile.HasTutorialLevelBeenRecentlyCompleted;
        HasTutorialLevelBeenFullyCompleted = profile.HasTutorialLevelBeenFullyCompleted;
        Racing.LoadRacingData(profile);
        RememberVersion();
    }

    /// <summary>Replaces null lists and removes null entries, which an edited file may contain.</summary>
    static DifficultySaveData Repair(DifficultySaveData? saved)
    {
        saved ??= new();
        saved.PackSaveData = [.. (saved.PackSaveData ?? []).Where(pack => pack is not null)];
        foreach (var pack in saved.PackSaveData)
            pack.Levels = [.. (pack.Levels ?? []).Where(level => level is not null)];
        return saved;
    }

    /// <summary>
    /// Copies the progress into a profile record, unless the record is another player's or would lose results to a
    /// fallback's incomplete progress. It doesn't write the file; <see cref="GameData.Save"/> does.
    /// </summary>
    public void SaveData(PlayerProfile profile)
    {
        if (profile.ProfileID != _profileID || (_isFromFallback && !profile.IsFallback))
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

    /// <summary>Clears the coding progress in memory.</summary>
    public void ResetSave() => _packSaveData = [.. Enumerable.Range(0, _difficultyCount).Select(_ => Repair(null))];

    /// <summary>Selects a difficulty and saves the profile.</summary>
    /// <param name="track">True to record an analytics event.</param>
    /// <param name="manual">True if the player chose the difficulty; selects which event is recorded.</param>
    public void SetDifficulty(Difficulty diff, bool track, bool manual)
    {
        var previous = SelectedDifficulty;
        _hasChangedDifficulty |= HasSetDifficulty && diff != previous;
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

    /// <summary>
    /// Selects a pack whose levels are listed next. Packs name their levels alike, so the level of another pack is
    /// deselected, and the one that it unlocked is no longer new.
    /// </summary>
    public void SelectPack(string pack)
    {
        if (pack != SelectedPack)
            (SelectedLevel, NewLevelUnlocked) = (null, false);
        SelectedPack = pack;
    }

    /// <summary>Selects the coding level that is played next.</summary>
    /// <param name="pack">The pack's name.</param>
    /// <param name="file">The level's file name as the pack lists it; null for the editor's level.</param>
    public void SelectLevel(string? pack, string? file) => Select(GameData.GameModes.Coding, pack, file);

    internal void Select(GameData.GameModes mode, string? pack, string? file)
    {
        var manifest =
            pack == MY_TRACKS_PACK_NAME
                ? GameService.FileManager.GetMyTracksManifest()
                : GameService.FileManager.GetPackDataManifest(pack);
        GameService.Data.CurrentGameMode = mode;
        (SelectedPack, SelectedLevel) = (pack, file);
        SelectedLevelIndex = Math.Max(0, manifest?.Pack.IndexOf(file!) ?? 0);
        IsEasterEggLevel = manifest?.EasterEggLevels.Contains(file!) == true;
    }

    public bool IsFirstRun() => World.Preferences.GetNumber(FirstRunKey) == 0;

    public void SetFirstRun()
    {
        World.Preferences.Set(FirstRunKey, 1);
        World.Preferences.Save();
    }

    public bool HasAmazonFileSavePermission() => World.Preferences.GetNumber(AmazonFileSavePermissionKey) == 1;

    public void SetAmazonFileSavePermission()
    {
        World.Preferences.Set(AmazonFileSavePermissionKey, 1);
        World.Preferences.Save();
    }

    public string GetVersionNumberFirstInstalledWith() => World.Preferences.GetText(VERSION_NUMBER_KEY);

    void RememberVersion()
    {
        if (PreviousVersionNumber is not null)
            return;
        var preferences = World.Preferences;
        if (GetVersionNumberFirstInstalledWith() == "")
            preferences.Set(VERSION_NUMBER_KEY, World.Device.AppVersion);
        PreviousVersionNumber = preferences.GetText(PREVIOUS_LAUNCH_VERSION_NUMBER) is { Length: > 0 } version
            ? version
            : World.Device.AppVersion;
        preferences.Set(PREVIOUS_LAUNCH_VERSION_NUMBER, World.Device.AppVersion);
        preferences.Save();
    }
}
