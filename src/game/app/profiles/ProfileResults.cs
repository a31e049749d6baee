/*
 * Merges saved progress in place, walking from difficulties or racing data down to packs and then
 * levels. MergeByName pairs records by name at each step and hands each pair to the matching Merge
 * overload. Flags are combined with OR, counts take the maximum and race times the minimum, so
 * repeating a merge changes nothing. Records that the target lacks are added as the source's own
 * objects, so both profiles share them afterwards.
 */
namespace Zorvane;

/// <summary>Combines the level results of two records of the same player.</summary>
static class ProfileResults
{
    /// <summary>
    /// Gives <paramref name="target"/> the better result of the two records for every level and track; its settings
    /// are unchanged. Merging the same source twice is harmless.
    /// </summary>
    public static void Merge(PlayerProfile target, PlayerProfile source)
    {
        var difficulties = target.DifficultySaveData ??= [];
        foreach (var (i, from) in (source.DifficultySaveData ?? []).Index())
        {
            // The index rises by one from 0, so a shorter target is only ever one entry short
            // here.
            if (i == difficulties.Count)
                difficulties.Add(new());
            var into = difficulties[i] ??= new();
            into.PackSaveData = MergeByName(into.PackSaveData, from?.PackSaveData, pack => pack.PackName, Merge);
        }
        if (source.RacingDifficultySaveData is { PackSaveData: not null } racing)
            Merge(target.RacingDifficultySaveData ??= new(), racing);
    }

    static void Merge(RacingDifficultySaveData target, RacingDifficultySaveData source)
    {
        target.PackSaveData = MergeByName(target.PackSaveData, source.PackSaveData, pack => pack.PackName, Merge);
        target.RecentlyCompletedTutorial |= source.RecentlyCompletedTutorial;
        foreach (var reward in source.UnseenUnlockedTiles ?? [])
            if (!(target.UnseenUnlockedTiles ??= []).Contains(reward))
                target.UnseenUnlockedTiles.Add(reward);
    }

    /// <summary>
    /// Only lasting results are merged; a matched target keeps its own notice flags, such as
    /// HasNewLevels.
    /// </summary>
    static void Merge(PackSaveData target, PackSaveData source)
    {
        target.EasterEggUnlocked |= source.EasterEggUnlocked;
        target.EasterEggeCompleted |= source.EasterEggeCompleted;
        target.Levels = MergeByName(target.Levels, source.Levels, level => level.LevelName, Merge);
    }

    static void Merge(LevelSaveData target, LevelSaveData source)
    {
        target.Completed |= source.Completed;
        target.Unlocked |= source.Unlocked;
        // Each maximum is taken separately: 3 stars with 1 emblem and 2 stars with 4 emblems give
        // 3 and 4.
        target.StarsCollected = Math.Max(target.StarsCollected, source.StarsCollected);
        target.EmblemsCollected = Math.Max(target.EmblemsCollected, source.EmblemsCollected);
    }

    static void Merge(RacingPackSaveData target, RacingPackSaveData source) =>
        target.Levels = MergeByName(target.Levels, source.Levels, level => level.LevelName, Merge);

    static void Merge(RacingLevelSaveData target, RacingLevelSaveData source)
    {
        target.Completed |= source.Completed;
        target.Unlocked |= source.Unlocked;
        target.StarsCollected = Math.Max(target.StarsCollected, source.StarsCollected);
        target.ObejctivesCollected = Math.Max(target.ObejctivesCollected, source.ObejctivesCollected);
        // A time of 0 or less counts as none: 0 and 42 give 42, while 40 and 42 give 40.
        if (source.BestTime > 0 && (target.BestTime <= 0 || source.BestTime < target.BestTime))
            target.BestTime = source.BestTime;
    }

    // Lists come from files, so they may be null or contain nulls.
    static List<T> MergeByName<T>(List<T>? target, List<T>? source, Func<T, string?> name, Action<T, T> merge)
        where T : class
    {
        target ??= [];
        foreach (var from in source?.OfType<T>() ?? [])
        {
            // Searching the growing target also folds together source records that repeat a name.
            if (target.Find(record => record is not null && name(record) == name(from)) is { } into)
                merge(into, from);
            else
                target.Add(from);
        }
        return target;
    }
}
