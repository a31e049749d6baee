using Zorvane.Core.Data;

namespace Zorvane.Core;

/// <summary>What the levels of a pack have to hold between them, whoever has written them.</summary>
static class PackRules
{
    /// <summary>The sign at the end of a level has a place for each, and an empty one says that something was missed.</summary>
    public static IEnumerable<LevelProblem> CheckTreasures(GridData level)
    {
        foreach (var difficulty in Enum.GetValues<Difficulty>())
        {
            var (stars, emblems) = (Count(level, difficulty, ItemType.Star), Count(level, difficulty, ItemType.Emblem));
            if ((stars, emblems) != (GridManager.MAX_STARS, GridManager.MAX_EMBLEMS))
                yield return new LevelProblem(
                    $"{stars} of {GridManager.MAX_STARS} stars, {emblems} of {GridManager.MAX_EMBLEMS} emblems",
                    difficulty
                );
        }
    }

    /// <summary>Whoever finds a key finds what it opens, and what is locked has a key.</summary>
    public static IEnumerable<LevelProblem> CheckKeys(PackData pack, List<GridData> levels)
    {
        foreach (var difficulty in Enum.GetValues<Difficulty>())
        {
            var keys = levels.Sum(level => Count(level, difficulty, ItemType.EasterEgg));
            if (keys > 0 && pack.EasterEggLevels.Count == 0)
                yield return new LevelProblem("there is a key, but no bonus level that it opens", difficulty);
            if (keys == 0 && pack.EasterEggLevels.Count > 0)
                yield return new LevelProblem("there is no key to the bonus level", difficulty);
        }
    }

    static int Count(GridData level, Difficulty difficulty, ItemType type) =>
        level
            .DifficultyLayout?.ElementAtOrDefault((int)difficulty)
            ?.Sections?.Sum(section => section.Data?.Count(cell => cell.Type == type) ?? 0)
        ?? 0;
}
