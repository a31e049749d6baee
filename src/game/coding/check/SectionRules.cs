using Zorvane.Core.Items;

namespace Zorvane.Core;

/// <summary>What things ask of each other and of their level, as far as the built section shows it.</summary>
static class SectionRules
{
    /// <summary>Seconds between two ticks: nothing may still be falling when the next one comes.</summary>
    const float TimeStep = 0.5f;

    public static IEnumerable<string> Check(GridManager grid)
    {
        for (var x = 0; x < grid.Collumns; x++)
        {
            if (grid.GetAllItemsOfTypeInCollumn<ExtendablePlatform>(x).Length > 1)
                yield return $"column {x + 1} has several lifts, which would carry the hero as many rows";
            foreach (var cell in grid.GetCellsForCollumn(x))
            foreach (var name in UnknownValues(cell))
                yield return $"\"{cell.Data!.AssetName}\" in column {x + 1} has no value \"{name}\"";
        }

        var droppers = grid.GetAllItemsOfType<ItemDropper>();
        if (Array.Exists(droppers, static dropper => dropper.FireSpeed > TimeStep))
            yield return $"presents fall too slowly: their FireSpeed can be {TimeStep} at most";
        if (droppers.Length > 0 && grid.GetAllItemsOfType<Vacuum>().Length != 1)
            yield return "where presents fall there has to be one vacuum";

        // Each post looks for the nearest one, whomever that belongs to.
        var posts = grid.GetAllItemsOfType<LazerGate>()
            .Select(static post => post.Object.GetAbove<GridCell>()!)
            .ToList();
        if (posts.GroupBy(static cell => cell.X).Concat(posts.GroupBy(static cell => -1 - cell.Y)).Any(HasSeveralPairs))
            yield return "there are two beams in one line";
    }

    static bool HasSeveralPairs(IGrouping<int, GridCell> line) => line.Count() > 2;

    static IEnumerable<string> UnknownValues(GridCell cell) =>
        cell.Data?.Variables is not { } values || cell.Child is not { } child
            ? []
            : values
                .Select(static value => value.Key)
                .Except(
                    child
                        .GetAllBelow<Component>(inactiveToo: true)
                        .SelectMany(GridCell.VariablesOf)
                        .Select(static field => field.Name)
                );
}
