/*
 * Checks where stars, mega stars, obstacles and objectives are put along a road. Two tests look at
 * whole documents made from random tracks, by statistics or by comparing their text. The third
 * drives ItemGenerator directly on a small hand-made track, where the index of a spline point
 * tells exactly which stretch a star lies on. Seeds are fixed, so a failure can be repeated.
 */
using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class ItemGeneratorTests
{
    static readonly string[] _obstacles = ["OilSlick", "FruitCrate"];

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Items_of_random_tracks_lie_on_the_road_in_all_three_lanes(bool withFinish)
    {
        // Stars counted by lane: index 1 is the centre line, and 0 and 2 are the lanes beside it.
        var lanes = new int[3];
        for (var seed = 0; seed < 100; seed++)
        {
            var track = RandomTracks.Document(seed, withFinish, obstacles: _obstacles);
            var road = track.GeneratedPath!.Select(point => (point.x, point.y)).ToHashSet();
            var obstacles = track.RacingObstaclesData.ObstaclesData!.ConvertAll(item => item.position.Vector());
            var stars = track.StarData.StarData!.ConvertAll(item => item.position.Vector());
            var others = track.MegaStarData.StarData!.Concat(track.RacingObjectivesData.ObjectiveData!);
            foreach (var point in stars.Concat(obstacles).Concat(others.Select(item => item.position.Vector())))
            {
                // A cell's first spline point lies just before its edge.
                Assert.Contains(
                    road,
                    cell =>
                        Vector2.Distance(GridGeometry.Surface(cell.x, cell.y).AsVector2(), point.AsVector2()) < 0.26f
                );
            }
            // Objectives need a finish: at most three with one, and none without.
            Assert.InRange(track.RacingObjectivesData.ObjectiveData!.Count, 0, withFinish ? 3 : 0);
            // Only stars on a stretch that runs along X are counted, because there the distance
            // from the centre line is simply the difference in Y.
            foreach (var star in track.StarData.StarData!.Where(star => star.direction.Vector() == Vector3.UnitX))
            {
                // Only the Y of the surface is used, so column 0 can stand for the whole row. The
                // offset divided by the lane width and rounded gives -1, 0 or 1, and adding 1
                // makes it an index.
                var offset =
                    star.position.y - GridGeometry.Surface(0, GridGeometry.CellAt(star.position.Vector())!.Value.Y).Y;
                lanes[1 + Math.Clamp((int)MathF.Round(offset / TrackSpline.LaneOffset), -1, 1)]++;
            }
        }
        // Each lane needs more than a tenth of all counted stars. The comparison is strict, so it
        // also fails if no star was counted at all.
        Assert.All(lanes, count => Assert.True(count > lanes.Sum() / 10, string.Join(' ', lanes)));
    }

    [Fact]
    public void Stars_avoid_obstacles_and_landings_and_take_the_outside_of_a_bend_after_a_ramp()
    {
        var draft = new Bake.Tracks.TrackDraft(RandomTracks.Meadow);
        // The index is the column, so the row runs from the start at (0, 3) to the corner at (8,
        // 3), which turns up into the finish at (8, 2).
        foreach (var (x, name) in "Start RoadH RoadH RampR BridgeH RampL RoadH RoadH CornerLU".Split(' ').Index())
            draft.TryPlace(RandomTracks.Meadow[name], x, 3);
        draft.TryPlace(RandomTracks.Meadow["FinishD"], 8, 2);
        var items = new ItemGenerator(draft.Check().Path, TrackSeeds.From(3), isSandbox: false);
        // Must be there before PlaceStars, which keeps clear of the obstacles it finds. This one
        // blocks points 8 to 10.
        items.Obstacles.Add(new(items.PointAt(9), Vector3.UnitX, "FruitCrate", "shared"));

        items.PlaceStars();

        // Moves each star back to the centre line to find its spline point. IndexOf needs an exact
        // match and gives -1 otherwise.
        var indices = items.Stars.ConvertAll(star =>
            items.Spline.Points.ToList().IndexOf(items.Spline.ClampToCentre(star.position.Vector2()))
        );
        // The obstacle, the way down from the bridge, and the run-up to the bend.
        Assert.Empty(indices.Intersect([8, 9, 10, 24, 25, 26, 27, 28, 38, 39, 40, 41]));
        Assert.Equal([42, 43, 44, 45, 46, 47], indices.TakeLast(6));
        // The dot product with the side vector is the signed distance from the centre line. A
        // value of plus one lane means the side that vector points to, which in this bend is the
        // outside.
        foreach (var (star, i) in items.Stars.Zip(indices).TakeLast(6))
        {
            var outwards = Vector3.Dot(
                star.position.Vector2() - items.Spline.Points[i],
                TrackSpline.Side(items.Spline.DirectionAt(i))
            );
            Assert.Equal(TrackSpline.LaneOffset, outwards, 0.01);
        }
    }

    [Fact]
    public void The_same_seed_gives_the_same_document()
    {
        var text = RandomTracks.Document(7, obstacles: _obstacles).ToJson();
        Assert.Equal(text, RandomTracks.Document(7, obstacles: _obstacles).ToJson());
        Assert.Equal(text, SerializedRacingGrid.Parse(text)!.ToJson());
    }
}
