namespace Zorvane;

/// <summary>
/// Chooses the level as long as there are no menus to choose it in: after a solved one the next of its pack, then the next
/// pack, then the first again.
/// </summary>
sealed class LevelOrder
{
    int _failures;

    /// <summary>What became of the level chosen last, as its screen tells it.</summary>
    public LevelOutcome Outcome { get; set; } = LevelOutcome.Opened;

    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>False when there is no level that can be played.</summary>
    public bool SelectNext()
    {
        var levels = Levels();
        _failures = Outcome == LevelOutcome.Failed ? _failures + 1 : 0;
        if (_failures >= levels.Count)
        {
            Outcome = LevelOutcome.Opened;
            return false;
        }
        var place = levels.FindIndex(level =>
            (level.Pack, level.Name) == (Progress.SelectedPack, Progress.SelectedLevel)
        );
        if (place < 0)
            place = Math.Max(0, levels.FindIndex(static level => !IsDone(level)));
        else if (Outcome != LevelOutcome.Opened)
            place = (place + 1) % levels.Count;
        (Progress.SelectedPack, Progress.SelectedLevel, Progress.SelectedLevelIndex) = levels[place];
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

    /// <summary>One that was done in another difficulty has opened the one after it.</summary>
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
    /// <summary>It never stood before the child, and is passed over.</summary>
    Failed,

    /// <summary>Whoever leaves it begins it anew.</summary>
    Opened,
    Solved,
}
