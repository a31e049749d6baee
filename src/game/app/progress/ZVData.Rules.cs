namespace Zorvane;

// The rules for unlocking and completing levels, and for the dates on which packs and levels are available.
public sealed partial class ZVData
{
    int _currentStarsCollected;
    int _currentEmblemsCollected;

    /// <summary>Returns the stars of the most recently completed run, which may be fewer than the best.</summary>
    public int GetCurrentStarsCollected() => _currentStarsCollected;

    public int GetCurrentEmblemsCollected() => _currentEmblemsCollected;

    /// <summary>
    /// Returns a pack's record in the selected difficulty; logs an error and returns null if it has none.
    /// </summary>
    public PackSaveData? GetPackSaveData(string pack)
    {
        var record = Find(SelectedDifficulty, pack);
        if (record is null)
            World.Log.Error("No pack save data for pack: " + pack);
        return record;
    }

    /// <summary>
    /// Returns true once after a change of difficulty, for the first pack in which the player has stars, but none in the
    /// new difficulty.
    /// </summary>
    public bool TakeHiddenStars(string pack)
    {
        var areHidden =
            _hasChangedDifficulty
            && !HasStars(SelectedDifficulty)
            && Array.Exists(Enum.GetValues<Difficulty>(), HasStars);
        _hasChangedDifficulty &= !areHidden;
        return areHidden;

        bool HasStars(Difficulty difficulty) =>
            Find(difficulty, pack)?.Levels.Exists(static level => level.StarsCollected > 0) == true;
    }

    public List<LevelSaveData> GetLevelSaveDataForPack(string pack) => Find(SelectedDifficulty, pack)?.Levels ?? [];

    public LevelSaveData? GetCurrentSaveDataForLevel() =>
        Find(SelectedDifficulty, SelectedPack)?.Levels.Find(level => level.LevelName == SelectedLevel);

    PackSaveData? Find(Difficulty difficulty, string? pack) =>
        _packSaveData[(int)difficulty].PackSaveData.Find(record => record.PackName == pack);

    /// <summary>Returns a pack's records in all difficulties.</summary>
    IEnumerable<PackSaveData> RecordsOf(string pack) =>
        _packSaveData.SelectMany(difficulty => difficulty.PackSaveData).Where(record => record.PackName == pack);

    IEnumerable<LevelSaveData> RecordsOf(string pack, string level) =>
        RecordsOf(pack).SelectMany(record => record.Levels).Where(record => record.LevelName == level);

    /// <summary>
    /// Creates or updates a pack's records in every difficulty to match its current list of levels. Records of levels
    /// that aren't in the list are removed; if one of them holds a result, a copy of the profile's file is kept.
    /// </summary>
    public void AddSelectedPackAndLevelIfNotFound(string pack, List<string> levels)
    {
        if (RecordsOf(pack).SelectMany(record => record.Levels).Any(IsResultToRemove))
            KeepCopyOfProfile($"The pack {pack} has lost levels that the player has completed.");
        foreach (var difficulty in _packSaveData)
            if (!difficulty.PackSaveData.Exists(record => record.PackName == pack))
                difficulty.PackSaveData.Add(NewRecord(pack, levels));
        foreach (var record in RecordsOf(pack))
            SyncLevels(record, levels);
        foreach (var record in RecordsOf(pack))
            UnlockReachedLevels(record);

        bool IsResultToRemove(LevelSaveData saved) => saved.Completed && !levels.Contains(saved.LevelName!);
    }

    /// <summary>Keeps what the profile holds now. An unreadable profile's file stays as it is anyway.</summary>
    void KeepCopyOfProfile(string reason)
    {
        var profile = Services.Save.GetActiveProfile();
        SaveData(profile);
        if (profile.ProfileID == _profileID && !profile.IsFallback)
            Services.Save.KeepCopy(profile, reason);
    }

    PackSaveData NewRecord(string pack, List<string> levels) =>
        new()
        {
            PackName = pack,
            Levels =
            [
                .. levels.Select(level => new LevelSaveData
                {
                    LevelName = level,
                    Unlocked = UnlockAllLevels,
                    Completed = UnlockAllLevels,
                }),
            ],
        };

    void SyncLevels(PackSaveData record, List<string> levels)
    {
        record.Levels.RemoveAll(saved => !levels.Contains(saved.LevelName!));
        foreach (var level in levels)
        {
            if (record.Levels.Exists(saved => saved.LevelName == level))
                continue;
            record.Levels.Add(new LevelSaveData { LevelName = level, Unlocked = UnlockAllLevels });
            record.HasNewLevels |= GameService.FileManager.GetPackDataManifest(record.PackName) is { NewLevels: true };
        }
        record.Levels = [.. record.Levels.OrderBy(saved => levels.IndexOf(saved.LevelName!))];
    }

    /// <summary>
    /// Records a level's result in the selected difficulty, keeping the best values, unlocks the next level in all
    /// difficulties and saves the profile.
    /// </summary>
    public void SaveLevelCompleted(string pack, string level, int stars, int emblems, int easterEggs)
    {
        var isTutorial = pack == TUTORIAL_PACK_NAME;
        var (wasCompleted, wasFullyCompleted) = isTutorial ? TutorialCompletion() : default;

        _currentStarsCollected = stars;
        _currentEmblemsCollected = emblems;
        if (Find(SelectedDifficulty, pack) is { } selected)
        {
            selected.EasterEggeCompleted |= IsEasterEggLevel;
            if (selected.Levels.Find(saved => saved.LevelName == level) is { } result)
            {
                result.Completed = true;
                result.StarsCollected = Math.Max(result.StarsCollected, stars);
                result.EmblemsCollected = Math.Max(result.EmblemsCollected, emblems);
            }
        }
        foreach (var record in RecordsOf(pack))
            if (UnlockReachedLevels(record))
                record.NewLevelUnlockedInPack = NewLevelUnlocked = true;
        if (easterEggs > 0)
        {
            UnlockEasterEggForPack(pack);
            foreach (var record in RecordsOf(pack))
                record.EasterEggUnlocked = true;
        }

        HasTutorialLevelBeenFullyCompleted = false;
        if (isTutorial)
        {
            var (isCompleted, isFullyCompleted) = TutorialCompletion();
            HasTutorialLevelBeenRecentlyCompleted |= isCompleted && !wasCompleted;
            HasTutorialLevelBeenFullyCompleted = isFullyCompleted && !wasFullyCompleted;
            World.Log.Info($"_hasTutorialLevelBeenRecentlyCompleted: {HasTutorialLevelBeenRecentlyCompleted}");
            World.Log.Info($"_hasTutorialLevelBeenFullyCompleted: {HasTutorialLevelBeenFullyCompleted}");
        }
        GameService.Data.Save();
    }

    /// <summary>Counts a level that the player leaves solved, if it was on Medium. One on Easy starts the count afresh.</summary>
    public void CountMediumLevel()
    {
        if (SelectedDifficulty == Difficulty.Medium)
            AmountOfMediumLevelsPlayed++;
        else if (SelectedDifficulty == Difficulty.Easy)
            AmountOfMediumLevelsPlayed = 0;
    }

    /// <summary>
    /// Returns the levels that are open to a player: the first one, those that have been completed, and those that
    /// follow a completed one. Expired levels are passed over, since nobody can complete them.
    /// </summary>
    /// <param name="levels">The levels of a pack, in its order.</param>
    internal static IEnumerable<T> ReachedLevels<T>(
        IEnumerable<T> levels,
        Func<T, bool> isCompleted,
        Func<T, bool> isAvailable
    )
    {
        var isReached = true;
        foreach (var level in levels)
        {
            var completed = isCompleted(level);
            if (isReached || completed)
                yield return level;
            isReached = completed || (isReached && !isAvailable(level));
        }
    }

    /// <summary>
    /// Unlocks the levels that have been reached in any difficulty. Returns true if an available one was still locked.
    /// </summary>
    bool UnlockReachedLevels(PackSaveData record)
    {
        var unlocked = ReachedLevels(record.Levels, IsCompleted, IsAvailable)
            .Where(static level => !level.Unlocked)
            .ToList();
        unlocked.ForEach(static level => level.Unlocked = true);
        return unlocked.Exists(IsAvailable);

        bool IsCompleted(LevelSaveData level) =>
            RecordsOf(record.PackName!, level.LevelName!).Any(static saved => saved.Completed);

        bool IsAvailable(LevelSaveData level) => this.IsAvailable(record.PackName!, level.LevelName!);
    }

    public void NewUnlockedLevelShownToPlayer() => NewLevelUnlocked = false;

    public void UnlockEasterEggForPack(string pack)
    {
        if (Find(SelectedDifficulty, pack) is not { EasterEggUnlocked: false } record)
            return;
        record.EasterEggJustUnlocked = true;
        record.EasterEggUnlocked = true;
    }

    (bool Required, bool All) TutorialCompletion() =>
        (HasCompletedTutorialLevel(false), HasCompletedTutorialLevel(true));

    /// <summary>Returns true if each required tutorial level has been completed in at least one difficulty.</summary>
    /// <param name="ignoreOptionalLevels">Despite the name, true makes the optional levels required too.</param>
    public bool HasCompletedTutorialLevel(bool ignoreOptionalLevels)
    {
        if (_packSaveData[(int)SelectedDifficulty].PackSaveData.Count == 0)
            return false;
        if (GameService.FileManager.GetPackDataManifest(TUTORIAL_PACK_NAME) is not { } manifest)
        {
            World.Log.Error($"The manifest of {TUTORIAL_PACK_NAME} is missing, so the tutorial counts as incomplete.");
            return false;
        }
        // An update may add levels to the tutorial. That mustn't lock the packs that the player has been playing.
        if (!ignoreOptionalLevels && HasCompletedLevelAfterTutorial())
            return true;
        return (manifest.Pack ?? []).TrueForAll(level =>
            RecordsOf(TUTORIAL_PACK_NAME, level).Any(record => record.Completed)
            || !IsAvailable(TUTORIAL_PACK_NAME, level)
            || (!ignoreOptionalLevels && IsOptionalLevel(manifest.OptionalLevels, level))
        );
    }

    bool HasCompletedLevelAfterTutorial() =>
        _packSaveData
            .SelectMany(static difficulty => difficulty.PackSaveData)
            .Any(static pack =>
                pack.PackName != TUTORIAL_PACK_NAME && pack.Levels.Exists(static level => level.Completed)
            );

    public bool IsOptionalLevel(List<string>? optionalLevels, string level) => optionalLevels?.Contains(level) == true;

    /// <summary>Returns true if a pack's <see cref="DateWindow"/> is open, or if the pack is unknown.</summary>
    public bool IsPackWithinExpirationDate(string packID)
    {
        if (GameService.FileManager.GetPackDataManifest(packID) is not { } manifest)
        {
            World.Log.Info("IsPackWithinExpirationDate, but data is null");
            return true;
        }
        World.Log.Info($"What is start and end date :{manifest.StartDate} {manifest.EndDate}");
        return DateWindow.IsOpen(manifest.StartDate, manifest.EndDate);
    }

    internal bool IsAvailable(string pack, string level) =>
        IsLevelWithinExpirationData(GameService.FileManager.GetPackDataManifest(pack)?.ExpiringLevels, level);

    /// <summary>Returns true if a level is still available. It expires one day before its expiry date.</summary>
    public bool IsLevelWithinExpirationData(List<ExpiringLevelData>? expiringLevels, string level)
    {
        var now = World.Device.Now().UtcDateTime;
        return expiringLevels?.Exists(expiring =>
                expiring.LevelName == level
                && GameCulture.ParseDate(expiring.ExpiryData) is { } expiry
                && expiry - now < TimeSpan.FromDays(1)
            ) != true;
    }

    public bool DoesPackHaveNewLevels(string pack) =>
        Find(SelectedDifficulty, pack) is { HasNewLevels: true }
        && GameService.FileManager.GetPackDataManifest(pack) is { NewLevels: true };

    public void SeenNewLevelsForPack(string pack) => SetNewLevelsForPack(pack, false);

    public void SetNewLevelsForPack(string pack) => SetNewLevelsForPack(pack, true);

    void SetNewLevelsForPack(string pack, bool hasNewLevels)
    {
        foreach (var record in RecordsOf(pack))
            record.HasNewLevels = hasNewLevels;
    }

    /// <summary>Marks every level as unlocked and completed. For development.</summary>
    public void UnlockLevels()
    {
        foreach (var level in _packSaveData.SelectMany(data => data.PackSaveData).SelectMany(pack => pack.Levels))
            level.Unlocked = level.Completed = true;
        SaveData(Services.Save.GetActiveProfile());
    }

    /// <summary>Returns the hero that a level is played with, or the default if the level can't be loaded.</summary>
    public Core.Data.Character GetCharacterForLevel(string pack, string level)
    {
        World.Log.Info($"{pack} {level}");
        return GameService.FileManager.GetLevelData(pack, level)?.CharacterType ?? default;
    }

    /// <summary>Returns the hero of the selected level.</summary>
    public Core.Data.Character GetCharacterForLevel() => GetCharacterForLevel(SelectedPack ?? "", SelectedLevel ?? "");

    public Core.Data.Character GetCharacterForEasterEggLevel(string pack) =>
        GetCharacterForLevel(
            pack,
            GameService.FileManager.GetPackDataManifest(pack)?.EasterEggLevels.FirstOrDefault() ?? ""
        );
}
