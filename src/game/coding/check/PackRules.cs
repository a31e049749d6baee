using Zorvane.Core.Data;

namespace Zorvane.Core;

/// <summary>Rules for the levels of a pack: the number of collectables, and keys that match bonus levels.</summary>
static class PackRules
{
    /// <summary>
    /// Checks that a level has the full number of stars and emblems. The result overlay has a space for each, and an
    /// empty space tells the player that something was missed.
    /// </summary>
    public static IEnumerable<LevelProblem> CheckCollectables(GridData level)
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

    /// <summary>Checks that a pack has a key if and only if it has a bonus level, in each difficulty.</summary>
    public static IEnumerable<LevelProblem> CheckKeys(PackData pack, List<GridData> levels)
    {
        foreach (var difficulty in Enum.GetValues<Difficulty>())
        {
            var keys = levels.Sum(level => Count(level, difficulty, ItemType.EasterEgg));
            if (keys > 0 && pack.EasterEggLevels.Count == 0)
                yield return new LevelProblem("there is a key, but no bonus level for it to unlock", difficulty);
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
