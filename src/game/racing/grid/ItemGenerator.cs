using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The seed of item generation, and the offsets of the noise that picks the items' lanes.</summary>
public readonly record struct TrackSeeds(int Generation, int StarNoise, int BlockageNoise)
{
    const int MaxSeed = 99_999;
    const int MaxOffset = 9_999;

    public static int NewSeed(Random random) => random.Next(MaxSeed + 1);

    /// <summary>Derives the offsets from a seed.</summary>
    public static TrackSeeds From(int seed)
    {
        var random = new Random(seed);
        return new(seed, random.Next(MaxOffset + 1), random.Next(MaxOffset + 1));
    }
}

/// <summary>
/// Spreads obstacles, mega stars, stars and objectives along a path, in that order. Each kind avoids the earlier ones.
/// The same path, seeds and catalogue always give the same items.
/// </summary>
public sealed class ItemGenerator
{
    /// <summary>A shorter path gets no items.</summary>
    public const int MinPathItems = 5;

    /// <summary>The least distance between items.</summary>
    public const float Clearance = 0.1f;

    /// <summary>The number of spline points that stay empty after the start and after the road has come down.</summary>
    const int RunUp = 5;

    /// <summary>The number of spline points that stay empty before the end of a track without a finish piece.</summary>
    const int RunOut = 10;
    const int MaxTries = 10;

    readonly IReadOnlyList<RacingTrackPathItem> _path;
    readonly TrackSeeds _seeds;
    readonly Random _random;
    readonly bool _isSandbox;
    readonly Action<string>? _log;

    /// <summary>The spline index and lane of each obstacle that can hide a mega star.</summary>
    readonly List<(int Index, int Lane)> _hidingPlaces = [];

    /// <summary>-1 left, 0 centre, 1 right. It carries over from item to item until the noise picks another.</summary>
    int _lane = -1;

    public ItemGenerator(
        IReadOnlyList<RacingTrackPathItem> path,
        TrackSeeds seeds,
        bool isSandbox,
        Action<string>? log = null
    )
    {
        (_path, _seeds, _isSandbox, _log) = (path, seeds, isSandbox, log);
        _random = new Random(seeds.Generation);
        Spline = new TrackSpline(path);
    }

    public TrackSpline Spline { get; }
    public List<RacingObstacleData> Obstacles { get; } = [];
    public List<RacingItemPositionData> MegaStars { get; } = [];
    public List<RacingItemPositionData> Stars { get; } = [];
    public List<RacingItemPositionData> Objectives { get; } = [];

    int Count => Spline.Points.Count;

    int UsableCount => Count - (_isSandbox ? RunOut : 0);

    /// <summary>Places all kinds of item. A sandbox track gets no objectives.</summary>
    /// <param name="bundles">The bundle of each entry of the catalogue.</param>
    public void PlaceAll(IReadOnlyList<ObstacleDataVO> catalogue, IReadOnlyList<string> bundles)
    {
        if (_path.Count < MinPathItems)
            return;
        if (catalogue.Count > 0)
            PlaceObstacles(catalogue, bundles);
        _log?.Invoke("Generate Path 6");
        PlaceMegaStars();
        _log?.Invoke("Generate Path 7");
        PlaceStars();
        _log?.Invoke("Generate Path 8");
        if (!_isSandbox)
            PlaceObjectives();
    }

    void PlaceObstacles(IReadOnlyList<ObstacleDataVO> catalogue, IReadOnlyList<string> bundles)
    {
        var amount = (int)Math.Round(_path.Count / 5.0) + 1;
        var segment = UsableCount / amount;
        var (index, previous) = (FirstIndex(segment), 0);
        for (var i = 0; i < amount; i++)
        {
            _log?.Invoke($"Amount of obstacles :: {Math.Max(index - RunUp, 0)} {index}");
            if (HasComeDown(index, RunUp))
            {
                index = Inside(index + 1);
                continue;
            }
            for (var tries = 0; tries < MaxTries && index == previous; tries++)
                index = IndexAfter(i);
            if (index == previous)
                continue;
            var (point, direction) = (PointAt(index), Spline.DirectionAt(index));
            ChooseLane(LaneNoise(point, _seeds.BlockageNoise));
            var kind = _random.Next(catalogue.Count);
            // Every track gets at least one obstacle of the first kind.
            if (i == amount - 1 && !Obstacles.Exists(placed => placed.obstacleType == catalogue[0].ObstacleName))
                kind = 0;
            Obstacles.Add(new(InLane(point, direction, _lane), direction, catalogue[kind].ObstacleName, bundles[kind]));
            if (catalogue[kind].CanHideMegaStarBehind)
                _hidingPlaces.Add((index, _lane));
            (previous, index) = (index, IndexAfter(i));
        }

        int IndexAfter(int i) =>
            Math.Min(
                Draw(Math.Min(segment, RunUp) + segment * (i + 1), segment * (i + 2)),
                Math.Max(Count - RunOut, 0)
            );
    }

    public void PlaceMegaStars()
    {
        var amount = (int)Math.Round(_path.Count / 10.0);
        if (amount == 0)
            return;
        var segment = UsableCount / amount;
        var index = FirstIndex(segment);
        for (var k = 0; k < amount; k++)
        {
            if (HasComeDown(index, RunUp))
            {
                index = Inside(index + 1);
                continue;
            }
            if (IsNear(MegaStars, PointAt(index)))
                index = Inside(index + 1);
            var point = PointAt(index);
            int? hidingLane = null;
            foreach (var place in _hidingPlaces)
                if (place.Index >= index - segment && place.Index < index)
                    (index, hidingLane) = (Inside(place.Index + 1), place.Lane);
            if (hidingLane is { } lane)
                _lane = lane;
            else
                ChooseLane(LaneNoise(point, _seeds.BlockageNoise));
            var direction = Spline.DirectionAt(index);
            MegaStars.Add(new(InLane(point, direction, _lane), direction));
            index = Draw(segment * (k + 1), segment * (k + 2));
        }
    }

    public void PlaceStars()
    {
        var previous = Spline.Points[0];
        for (var i = RunUp; i < UsableCount; i++)
        {
            var point = PointAt(i);
            if (IsNear(MegaStars, point) || IsNearObstacle(point) || HasComeDown(i, RunUp))
                continue;
            var direction = (point - previous).Unit();
            previous = point;
            ChooseLane(LaneNoise(point, _seeds.StarNoise));
            if (BendAt(i) != 0)
                Stars.Add(new(InLane(point, direction, BendAt(i)), direction));
            else if (
                BendAt(i + 4) == 0
                && BendAt(i - 2) == 0
                && PerlinNoise.At(point.X + _seeds.StarNoise, point.Y + _seeds.StarNoise) > 0.2f
            )
                Stars.Add(new(InLane(point, direction, _lane), direction));
        }
    }

    void PlaceObjectives()
    {
        var segment = Count / ZVRacingData.ObjectivesPerLevel;
        var (index, last) = (FirstIndex(segment), 0);
        for (var k = 0; k < ZVRacingData.ObjectivesPerLevel; k++)
        {
            if (HasComeDown(index, RunUp + 1))
            {
                index = Inside(index + 1);
                continue;
            }
            var place = Spline.ClampToLanes(FreeLaneAt(index), out var nearest);
            if (nearest == last)
                continue;
            Objectives.Add(new(place, Spline.DirectionAt(nearest)));
            (index, last) = (Draw(segment * (k + 1), segment * (k + 2)), nearest);
        }
    }

    /// <summary>Tries the lanes at a spline point in turn to avoid mega stars, then stars, then obstacles.</summary>
    Vector3 FreeLaneAt(int index)
    {
        var point = Spline.Points[index];
        var side = TrackSpline.Side(Spline.DirectionAt(index));
        var noise = LaneNoise(point, _seeds.StarNoise);
        var place = point;
        Avoid(at => IsNear(MegaStars, at), clamp: false);
        Avoid(at => IsNear(Stars, at), clamp: true);
        if (Avoid(IsNearObstacle, clamp: true) == MaxTries)
            _log?.Invoke("Breaking out due to max attempts");
        return place;

        int Avoid(Func<Vector3, bool> isTaken, bool clamp)
        {
            for (var tries = 1; tries <= MaxTries; tries++)
            {
                place = OffsetPosition(noise, point, side, TrackSpline.LaneOffset);
                if (clamp)
                    place = Spline.ClampToLanes(place, out _);
                if (!isTaken(place))
                    return tries;
                noise = noise > 0.7f ? 0 : noise + 0.5f;
            }
            return MaxTries;
        }
    }

    /// <summary>Moves a position to one side for low noise, and to the other for high noise.</summary>
    public static Vector3 OffsetPosition(float noise, Vector3 position, Vector3 left, float offset) =>
        noise switch
        {
            < 0.3f => position - left.Unit() * offset,
            > 0.7f => position + left.Unit() * offset,
            _ => position,
        };

    /// <summary>Moves a point of the centre line into a lane: -1 left, 0 centre, 1 right.</summary>
    public static Vector3 InLane(Vector3 point, Vector3 direction, int lane) =>
        point + TrackSpline.Side(direction) * (lane * TrackSpline.LaneOffset);

    /// <summary>Returns a spline point with the road's height level as z.</summary>
    public Vector3 PointAt(int index) => Spline.Points[index] with { Z = HeightAt(index) };

    /// <summary>The gaps between the ranges keep a row of stars from flickering between two lanes.</summary>
    void ChooseLane(float noise) =>
        _lane = noise switch
        {
            < 0.3f => -1,
            > 0.7f => 1,
            > 0.4f and < 0.6f => 0,
            _ => _lane,
        };

    static float LaneNoise(Vector3 point, int offset) => PerlinNoise.At(point.Y + offset, point.X + offset);

    float HeightAt(int index) => _path[1 + index / TrackSpline.PointsPerCell].ExitHeight;

    bool HasComeDown(int index, int within) => HeightAt(Math.Max(index - within, 0)) > HeightAt(index);

    /// <summary>
    /// Returns 1 in a left bend, -1 in a right bend, and otherwise 0: the lane on the bend's outside.
    /// </summary>
    int BendAt(int index)
    {
        if (index >= Count)
            return 0;
        var i = 1 + index / TrackSpline.PointsPerCell;
        var turn = Vector3.Cross(_path[i].Position - _path[i - 1].Position, _path[i + 1].Position - _path[i].Position);
        return MathF.Abs(turn.Z) < 1e-4f ? 0 : MathF.Sign(turn.Z);
    }

    int FirstIndex(int segment) => Draw(Math.Min(segment, RunUp), segment);

    /// <summary>Draws a spline index from a range without its end. An empty range gives its start.</summary>
    int Draw(int from, int to) => Inside(_random.Next(from, Math.Max(from, to)));

    int Inside(int index) => Math.Min(index, Count - 1);

    static bool IsNear(List<RacingItemPositionData> items, Vector3 point) =>
        items.Exists(item => Vector3.Distance(item.position.Vector(), point) < Clearance);

    bool IsNearObstacle(Vector3 point) =>
        Obstacles.Exists(item => Vector3.Distance(item.position.Vector(), point) < Clearance);
}
