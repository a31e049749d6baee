using Bake.Tracks;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>Makes random tracks that pass the path check, from all of the meadow's road pieces.</summary>
public static class RandomTracks
{
    public static PieceSet Meadow { get; } = PieceSet.OfWorld(Path.Combine(TestPaths.Repository, "assets"), "meadow");

    /// <summary>
    /// The pieces to draw from. Flat straights and bends are listed more often, as children use them more.
    /// </summary>
    static readonly TrackPieceData[] _roads =
    [
        .. Meadow
            .Pieces.Where(piece => piece is { TrackType: TrackType.Road, IsStartTile: false, IsEndTile: false })
            .Where(piece => !piece.AutoDetectOrientation)
            .SelectMany(piece =>
                Enumerable.Repeat(piece, piece.GridTilesWidth == 1 && piece.Height!.Max() == 0 ? 3 : 1)
            ),
    ];

    /// <summary>
    /// Returns a track of at least 5 path points with generated stars, which is the same for the same arguments.
    /// </summary>
    /// <param name="withFinish">
    /// True for a track like a pack's, with a finish piece and objectives; race it in <see
    /// cref="RacingEngineMode.Premade"/>. False for an open-ended one as the sandbox makes it.
    /// </param>
    /// <param name="withOpponent">True adds one "AICar".</param>
    /// <param name="obstacles">The templates to use as obstacles; none by default.</param>
    public static SerializedRacingGrid Document(
        int seed,
        bool withFinish = true,
        bool withOpponent = false,
        string[]? obstacles = null
    )
    {
        var draft = Draft(seed, withFinish);
        var path = draft.Check().Path;
        var track = SerializedRacingGrid.Of(draft, path, isOpenEnded: !withFinish, TrackSeeds.From(seed));
        var items = new ItemGenerator(path, track.Seeds(), isSandbox: !withFinish);
        obstacles ??= [];
        items.PlaceAll(
            [.. obstacles.Select(name => new ObstacleDataVO { ObstacleName = name })],
            [.. obstacles.Select(RaceWorld.BundleOf)]
        );
        track.StarData.StarData = items.Stars;
        track.MegaStarData.StarData = items.MegaStars;
        track.RacingObstaclesData.ObstaclesData = items.Obstacles;
        track.RacingObjectivesData.ObjectiveData = items.Objectives;
        if (withOpponent)
            track.OpponentData.OpponentData =
            [
                new(items.Spline.Points[0], items.Spline.DirectionAt(0), "AICar", ZVRacingData.SharedBundle),
            ];
        track.CanUsePowerups = true;
        return track;
    }

    public static TrackDraft Draft(int seed, bool withFinish)
    {
        var random = new Random(seed);
        while (true)
            if (TryLay(random, random.Next(5, 57), withFinish) is { } draft)
                return draft;
    }

    /// <summary>
    /// Lays pieces until the path is long enough or has no room left. Returns null if that ends badly.
    /// </summary>
    static TrackDraft? TryLay(Random random, int length, bool withFinish)
    {
        var draft = new TrackDraft(Meadow);
        draft.TryPlace(Meadow["Start"], 0, 3);
        var check = draft.Check();
        while (check.Path.Count <= length && Extend(draft, check, random) is { } longer)
            check = longer;
        if (check.Path.Count <= 5)
            return null;
        if (!withFinish)
            return draft;
        var entry = GridGeometry.Opposite(check.Arrival!.Value);
        var finish = Meadow.Pieces.First(piece => piece.IsEndTile && piece.IsOpen(entry));
        return check.Path[^1].ExitHeight < 1 && draft.TryPlace(finish, check.NextCell.X, check.NextCell.Y)
            ? draft
            : null;
    }

    /// <summary>
    /// Adds a piece after which the road leads to an empty cell. Returns the new path, or null if none fits.
    /// </summary>
    static PathCheck? Extend(TrackDraft draft, PathCheck check, Random random)
    {
        var step = GridGeometry.Step(check.Arrival ?? 2);
        var pieces = _roads.ToArray();
        random.Shuffle(pieces);
        foreach (var piece in pieces.Distinct())
        {
            var (x, y) = (check.NextCell.X + step.X * (piece.GridTilesWidth / 2), check.NextCell.Y);
            if (!draft.TryPlace(piece, x, y))
                continue;
            if (draft.Check() is { IsPieceMissing: true } longer)
                return longer;
            foreach (var cell in piece.Footprint(x, y))
                draft.Clear(cell.X, cell.Y);
        }
        return null;
    }
}
