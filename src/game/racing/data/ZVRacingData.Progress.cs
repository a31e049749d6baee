using Zorvane.Racing;

namespace Zorvane;

// The saved results, and the track pieces that they unlock.
public sealed partial class ZVRacingData
{
    /// <summary>The number of objectives on every track of a pack.</summary>
    public const int ObjectivesPerLevel = 3;

    RacingDifficultySaveData _saveData = new();
    int _previousTutorialLevelsCompleted;

    /// <summary>True from the tutorial's completion until a menu has shown it.</summary>
    public bool HasTutorialLevelBeenRecentlyCompleted
    {
        get => _saveData.RecentlyCompletedTutorial;
        set => _saveData.RecentlyCompletedTutorial = value;
    }

    /// <summary>The unlocked pieces that the designer's carousel hasn't shown yet.</summary>
    public List<UnseenTile> UnseenUnlockedTiles { get; private set; } = [];

    int CompletedTutorialLevels => LevelsOf(TUTORIAL_PACK).Count(static level => level.Completed);

    public void LoadRacingData(PlayerProfile profile)
    {
        _saveData = new();
        // Profiles from before the racing mode hold a record without packs.
        if (profile.RacingDifficultySaveData is { PackSaveData: { } packs } saved)
        {
            // An edited file may contain nulls.
            _saveData.PackSaveData = [.. packs.Where(static pack => pack is not null)];
            foreach (var pack in _saveData.PackSaveData)
                (pack.Levels ??= []).RemoveAll(static level => level is null);
            _saveData.RecentlyCompletedTutorial = saved.RecentlyCompletedTutorial;
            _saveData.UnseenUnlockedTiles = saved.UnseenUnlockedTiles;
        }
        UnseenUnlockedTiles = _saveData.UnseenUnlockedTiles ?? [];
        _previousTutorialLevelsCompleted = CompletedTutorialLevels;
    }

    public void SaveRacingData(PlayerProfile profile) => profile.RacingDifficultySaveData = _saveData;

    /// <summary>
    /// Adds the missing records of a pack and its levels, and unlocks the levels that the player has reached, as an
    /// update may have added one to a finished pack.
    /// </summary>
    public void AddSelectedPackAndLevelIfNotFound(string selectedPack, List<string> selectedLevels)
    {
        if (!PacksNamed(selectedPack).Any())
            (_saveData.PackSaveData ??= []).Add(new() { PackName = selectedPack, Levels = [] });
        foreach (var levels in PacksNamed(selectedPack).Select(static pack => pack.Levels!))
        {
            foreach (var name in selectedLevels)
                if (!levels.Exists(level => level.LevelName == name))
                    levels.Add(new() { LevelName = name });
            var reached = ZVData.ReachedLevels(
                selectedLevels.Select(name => levels.Find(level => level.LevelName == name)!),
                static level => level.Completed,
                level => Selection.IsAvailable(selectedPack, level.LevelName!)
            );
            foreach (var level in reached)
                level.Unlocked = true;
        }
    }

    /// <summary>Returns a pack's record. Logs an error and returns null if there is none.</summary>
    public RacingPackSaveData? GetPackSaveData(string? packName)
    {
        var pack = PacksNamed(packName).FirstOrDefault();
        if (pack is null)
            World.Log.Error("No pack save data for pack: " + packName);
        return pack;
    }

    public RacingLevelSaveData? GetCurrentSaveDataForLevel() =>
        SelectedPackLevels(Selection.SelectedLevel).FirstOrDefault();

    public int GetHighScore() => GetCurrentSaveDataForLevel()?.StarsCollected ?? 0;

    public bool HasCompletedTutorial(bool fullTutorial) =>
        fullTutorial
            ? CompletedTutorialLevels >= AMOUNT_OF_LEVELS_NEEDED_TO_SHOW_UNLOCK_OF_SANDBOX
            : HasCompletedTutorialMenu();

    public bool HasCompletedTutorialMenu() => CompletedTutorialLevels >= AMOUNT_OF_LEVELS_NEEDED_TO_UNLOCK_SANDBOX;

    /// <summary>Stores a race's result in the selected pack, unlocks the next level and saves the profile.</summary>
    /// <param name="callback">Receives the track piece that this result has unlocked, and whether there is one.</param>
    public void LevelCompleted(
        string? levelName,
        int starsCollected,
        int objectivesCollected,
        int time,
        Action<TrackPieceData?, bool> callback
    )
    {
        var packName = Selection.SelectedPack;
        var previousObjectiveCount = PacksNamed(packName).Sum(FullyCompletedLevels);
        foreach (var levels in PacksNamed(packName).Select(static pack => pack.Levels!))
        foreach (var (i, level) in levels.Index().Where(each => each.Item.LevelName == levelName))
        {
            level.Completed = true;
            level.StarsCollected = Math.Max(level.StarsCollected, starsCollected);
            level.ObejctivesCollected = Math.Max(level.ObejctivesCollected, objectivesCollected);
            // Records start at 0, so this stays 0. That is intended, and nothing shows it.
            level.BestTime = Math.Min(level.BestTime, time);
            if (i + 1 < levels.Count)
                levels[i + 1].Unlocked = true;
        }
        // The manifest's order differs from the saved one after an update has inserted a level.
        if (NextInManifest(packName, levelName) is { } next)
            foreach (var level in SelectedPackLevels(next))
                level.Unlocked = true;

        const int Needed = AMOUNT_OF_LEVELS_NEEDED_TO_SHOW_UNLOCK_OF_SANDBOX;
        if (_previousTutorialLevelsCompleted < Needed && CompletedTutorialLevels >= Needed)
            HasTutorialLevelBeenRecentlyCompleted = true;
        _previousTutorialLevelsCompleted = CompletedTutorialLevels;

        _saveData.UnseenUnlockedTiles = UnseenUnlockedTiles;
        GameService.Data.Save();
        HasTileBeenUnlocked(packName, previousObjectiveCount, callback);
    }

    static string? NextInManifest(string? packName, string? levelName) =>
        GameService
            .FileManager.GetAllRacingPackManifests()
            .Where(pack => pack.PackName == packName)
            .SelectMany(pack => pack.Pack.SkipWhile(name => name != levelName).Skip(1))
            .FirstOrDefault();

    /// <summary>Forgets the result on the selected track, and saves the profile.</summary>
    public void ClearCustomTrack()
    {
        foreach (var level in SelectedPackLevels(Selection.SelectedLevel))
            level.Reset();
        GameService.Data.Save();
    }

    /// <summary>Returns true if enough of the pack's levels have been completed with all objectives.</summary>
    public bool IsTileUnlocked(string? packName, int objectivesRequired) =>
        (objectivesRequired == 0 && string.IsNullOrEmpty(packName))
        || (PacksNamed(packName).FirstOrDefault() is { } pack && FullyCompletedLevels(pack) >= objectivesRequired);

    /// <summary>
    /// Calls back with the first piece that the pack has unlocked since it had the given number of fully completed
    /// levels, and marks that piece as unseen.
    /// </summary>
    public void HasTileBeenUnlocked(
        string? packName,
        int previousObjectiveCount,
        Action<TrackPieceData?, bool> callback
    ) =>
        GetAllTrackTiles(pieces =>
        {
            var unlocked = PacksNamed(packName)
                .SelectMany(pack =>
                    pieces.Where(piece =>
                        piece.UnlockTileWithPack == packName
                        && piece.UseInCarousel
                        && piece.UnlockAtFullyCompletedLevel > previousObjectiveCount
                        && piece.UnlockAtFullyCompletedLevel <= FullyCompletedLevels(pack)
                    )
                )
                .FirstOrDefault();
            if (unlocked is not null)
                UnseenUnlockedTiles.Add(
                    new()
                    {
                        AssetBundle = unlocked.AssetBundle,
                        Sprite = unlocked.CarouselIconSprite,
                        TileType = unlocked.TrackType,
                    }
                );
            callback(unlocked, unlocked is not null);
        });

    public bool IsTileUnseen(TrackPieceData piece) => UnseenUnlockedTiles.Exists(tile => tile.Is(piece));

    /// <summary>Marks a piece as seen. It doesn't save the profile.</summary>
    public void RemoveUnseenTile(TrackPieceData piece)
    {
        if (UnseenUnlockedTiles.FindIndex(tile => tile.Is(piece)) is >= 0 and var index)
            UnseenUnlockedTiles.RemoveAt(index);
    }

    public bool IsUnseenTileAvailableForTrackType(TrackType type) =>
        UnseenUnlockedTiles.Exists(tile => tile.TileType == type);

    static int FullyCompletedLevels(RacingPackSaveData pack) =>
        pack.Levels!.Count(static level => level.ObejctivesCollected >= ObjectivesPerLevel);

    IEnumerable<RacingPackSaveData> PacksNamed(string? name) =>
        (_saveData.PackSaveData ?? []).Where(pack => pack.PackName == name);

    IEnumerable<RacingLevelSaveData> LevelsOf(string? packName) =>
        PacksNamed(packName).SelectMany(static pack => pack.Levels!);

    IEnumerable<RacingLevelSaveData> SelectedPackLevels(string? levelName) =>
        LevelsOf(Selection.SelectedPack).Where(level => level.LevelName == levelName);
}
