namespace Zorvane.Racing;

/// <summary>Decides which pieces of a pack's level the child places, and what the carousel offers her.</summary>
static class LevelPieces
{
    const int MaxPiecesOnEasy = 4;
    const int MaxPiecesOnMedium = 5;
    const int ShuffleSeed = 1234;

    /// <summary>A kind of piece, with how many are in the carousel and how many the level has.</summary>
    public readonly record struct Offer(SerializedUsableRacingTile Kind, int Count, int Max);

    static Difficulty Difficulty => GameService.Data.ZVData.SelectedDifficulty;

    /// <summary>Fills the first gaps of a freshly loaded level, until no more are left than the difficulty allows.</summary>
    public static void PlaceSurplus(TrackDesignerGridManager grid)
    {
        if (Difficulty == Difficulty.Hard)
            return;
        var gaps = grid.UsableTiles;
        var surplus = Math.Max(0, gaps.Count - (Difficulty == Difficulty.Easy ? MaxPiecesOnEasy : MaxPiecesOnMedium));
        foreach (var gap in gaps.Take(surplus))
            grid.PlaceAUsableTileOnGrid(gap);
        gaps.RemoveRange(0, surplus);
    }

    /// <summary>Returns how many gaps hold their piece. On Easy, the next piece is offered whenever that grows.</summary>
    public static int Filled(TrackDesignerGridManager grid) =>
        grid.UsableTiles.Count(gap => grid.HasTileBeenPlaced(gap.x, gap.y, gap));

    /// <summary>
    /// Returns the carousel's entries: on Easy the piece of the first open gap, on Medium all that aren't on the grid,
    /// and on Hard any number of all and of the decoys. They are shuffled, but the same way on every visit.
    /// </summary>
    public static List<Offer> OnOffer(TrackDesignerGridManager grid)
    {
        var pieces = grid.UsableTiles;
        if (Difficulty == Difficulty.Easy)
        {
            var open = pieces.FindIndex(gap => !grid.HasTileBeenPlaced(gap.x, gap.y, gap));
            return pieces.Count == 0 ? [] : [new Offer(open < 0 ? pieces[^1] : pieces[open], 1, 1)];
        }
        var isHard = Difficulty == Difficulty.Hard;
        var random = new Random(ShuffleSeed);
        return
        [
            .. pieces
                .Concat(isHard ? grid.RedHerringTiles : [])
                .CountBy(static piece => piece with { x = -1, y = -1 })
                .Select(kind => new Offer(kind.Key, CountOf(kind.Key, kind.Value), kind.Value))
                .OrderBy(_ => random.Next()),
        ];

        int CountOf(SerializedUsableRacingTile kind, int max) =>
            isHard ? ScrollingListItem.Unlimited : Math.Max(0, max - Movable(grid, kind).Count());
    }

    /// <summary>Returns the pieces of a kind that lie on the grid and can be lifted.</summary>
    public static IEnumerable<SerializedUsableRacingTile> Movable(
        TrackDesignerGridManager grid,
        SerializedUsableRacingTile kind
    ) =>
        grid.PrePlacedTiles.Where(placed =>
            grid.HasTileBeenPlaced(placed.x, placed.y, kind) && !grid.IsTileLocked(placed.x, placed.y)
        );
}
