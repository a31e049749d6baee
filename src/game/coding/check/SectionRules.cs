using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Zorvane.Instructions;

namespace Zorvane.Core;

/// <summary>Rules for a section's items that can only be checked once the section has been built.</summary>
static class SectionRules
{
    /// <summary>Seconds between two ticks. A present must have landed before the next tick.</summary>
    const float TimeStep = 0.5f;

    public static IEnumerable<string> Check(GridManager grid)
    {
        for (var x = 0; x < grid.Collumns; x++)
            if (grid.GetAllItemsOfTypeInCollumn<ExtendablePlatform>(x).Length > 1)
                yield return $"column {x + 1} has several lifts, each of which would move the hero one row";

        var actor = grid.GetAllItemsOfType<BaseActor>()[0].GetType();
        foreach (var name in grid.GetSlotsHelpInstructions().Union(grid.GetAvailableInstructions()))
            if (InstructionManifest.Attach(name, new SceneObject())?.CheckIfImplementedByActor(actor) == false)
                yield return $"a {actor.Name} can't \"{LevelWords.Format(name, 1)}\"";

        var droppers = grid.GetAllItemsOfType<ItemDropper>();
        if (Array.Exists(droppers, static dropper => dropper.FireSpeed > TimeStep))
            yield return $"presents fall too slowly: their FireSpeed must be at most {TimeStep}";
        if (droppers.Length > 0 && grid.GetAllItemsOfType<Vacuum>().Length != 1)
            yield return "a section with falling presents must have exactly one vacuum";

        if (World.Current.Find<MazeFittings>() is not null)
            foreach (var (x, y) in UnreachableLadders(grid))
                yield return $"nobody can get to the ladder in column {x + 1}, row {grid.Rows - y} from the top";

        // Each laser post pairs with the nearest post in line, even if that belongs to another pair.
        var posts = grid.GetAllItemsOfType<LazerGate>()
            .Select(static post => post.Object.RequireInParents<GridCell>())
            .ToList();
        if (posts.GroupBy(static cell => cell.X).Concat(posts.GroupBy(static cell => -1 - cell.Y)).Any(HasSeveralPairs))
            yield return "there are more than two laser posts in one row or column";
    }

    /// <summary>Returns the cells with a piece of a ladder that neither the hero nor a twin can get to.</summary>
    static IEnumerable<(int X, int Y)> UnreachableLadders(GridManager grid)
    {
        var hero = grid.GetAllItemsOfType<BaseActor>()[0];
        var reached = new HashSet<(int X, int Y)>();
        Reach(hero.X, hero.Y);
        // A twin appears in the hero's column, also beyond a wall.
        if (grid.GetSlotsHelpInstructions().IndexOf(InstructionManifest.CloneInstruction) is >= 0 and var twin)
            for (var y = 0; y < grid.Rows; y++)
                Reach(twin, y);
        return from x in Enumerable.Range(0, grid.Collumns)
            from y in Enumerable.Range(0, grid.Rows)
            where MazeFittings.HasLadder(grid, x, y) && !reached.Contains((x, y))
            select (x, y);

        void Reach(int x, int y)
        {
            var isMoving = grid.IsPositionWithinBounds(x, y) && grid.GetComponentForCell<Magnetic>(x, y) is not null;
            if (!isMoving && !MazeFittings.IsOpen(grid, x, y) || !reached.Add((x, y)))
                return;
            Reach(x, y + 1);
            Reach(x, y - 1);
            Reach(x + 1, y);
        }
    }

    static bool HasSeveralPairs(IGrouping<int, GridCell> line) => line.Count() > 2;
}
