namespace Zorvane;

/// <summary>
/// Chooses the level to play until there are menus: after a solved level comes the next one of its pack, then the next
/// pack, and after the last pack the first again.
/// </summary>
sealed class LevelOrder
{
    int _failures;

    /// <summary>The outcome of the level that was selected last, set by the game screen.</summary>
    public LevelOutcome Outcome { get; set; } = LevelOutcome.Opened;

    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>The download error code if the last level failed because its pack was not delivered.</summary>
    public long? DownloadError =>
        Outcome == LevelOutcome.Failed && Progress.SelectedPack is { } pack
            ? GameService.DownloadManager.GetPackDownloadError(pack)
            : null;

    /// <summary>Selects the level to play next. Returns false if no level is playable.</summary>
    public bool SelectNext()
    {
        var levels = Levels();
        _failures = Outcome == LevelOutcome.Failed ? _failures + 1 : 0;
        if (_failures >= levels.Count)
        {
            Outcome = LevelOutcome.Opened;
            return false;
        }
        var index = levels.FindIndex(level =>
            (level.Pack, level.Name) == (Progress.SelectedPack, Progress.SelectedLevel)
        );
        if (index < 0)
            index = Math.Max(0, levels.FindIndex(static level => !IsDone(level)));
        else if (Outcome == LevelOutcome.PackSkipped)
            index = (levels.FindLastIndex(static level => level.Pack == Progress.SelectedPack) + 1) % levels.Count;
        else if (Outcome != LevelOutcome.Opened)
            index = (index + 1) % levels.Count;
        (Progress.SelectedPack, Progress.SelectedLevel, Progress.SelectedLevelIndex) = levels[index];
        Outcome = LevelOutcome.Failed;
        return true;
    }

    static List<Level> Levels() =>
        [
            .. GameService
                .FileManager.InstalledPacks.Select(GameService.FileManager.GetPackDataManifest)
                .OfType<PackData>()
                .Where(static pack => !pack.IsRacingPack)
                .SelectMany(static pack => pack.Pack.Select((name, index) => new Level(pack.PackName, name, index))),
        ];

    /// <summary>
    /// Returns true if the level is completed. An unlocked next level counts too, because it means that this one was
    /// completed at another difficulty.
    /// </summary>
    static bool IsDone(Level level)
    {
        var saved = Progress.GetLevelSaveDataForPack(level.Pack);
        return saved.ElementAtOrDefault(level.Index) is { Completed: true }
            || saved.ElementAtOrDefault(level.Index + 1) is { Unlocked: true };
    }

    readonly record struct Level(string Pack, string Name, int Index);
}

enum LevelOutcome
{
    /// <summary>The level did not load, and is skipped.</summary>
    Failed,

    /// <summary>The level loaded but is not solved, so it is selected again.</summary>
    Opened,
    Solved,

    /// <summary>The level's pack could not be downloaded and the player cancelled, so the next pack follows.</summary>
    PackSkipped,
}
