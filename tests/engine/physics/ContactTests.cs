/*
 * Checks when colliders count as touching and how listeners hear of it. AddBox places unit boxes
 * along x, Step runs one frame and returns the entries that the Listener components wrote, such as
 * "hero:bullet". A pair is reported when it begins to touch and again only after it has separated
 * or been switched off. Two larger tests compare the box overlap with worked examples and with
 * sampled points, and the last one measures allocations.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class ContactTests : IDisposable
{
    readonly TestWorld _test = new();

    World World => _test.World;

    public void Dispose() => _test.Dispose();

    sealed class Listener : Component, IContact
    {
        public List<string> Events = [];
        public Action<Collider>? OnContact;

        public void OnContactEntered(Collider other)
        {
            Events.Add($"{Name}:{other.Name}");
            // Comes after the entry is written, so a contact is on record even if the action
            // throws or disables something.
            OnContact?.Invoke(other);
        }
    }

    /// <summary>
    /// Boxes touch when their x values differ by less than 1. With listens off, a box takes part in
    /// contacts but writes no entries.
    /// </summary>
    SceneObject AddBox(string name, float x, bool listens = true)
    {
        var target = new SceneObject(name, at: new(x, 0, 0)) { new BoxCollider() };
        if (listens)
            target.Add(new Listener { Events = _test.Events });
        return World.Add(target);
    }

    string Step()
    {
        _test.Frames(1);
        return _test.TakeEvents();
    }

    [Fact]
    public void Both_listeners_are_notified_once_until_the_colliders_have_separated()
    {
        var hero = AddBox("hero", 0);
        AddBox("bullet", 0.5f);
        AddBox("far", 9);
        Assert.Equal("hero:bullet bullet:hero", Step());
        // The boxes still overlap after this move, so nothing new is reported.
        hero.LocalPosition = new(0.1f, 0, 0);
        Assert.Equal("", Step());

        hero.LocalPosition = new(5, 0, 0);
        Assert.Equal("", Step());
        hero.LocalPosition = new(0, 0, 0);
        Assert.Equal("hero:bullet bullet:hero", Step());
    }

    [Theory]
    [InlineData("hero", true)]
    [InlineData("hero", false)]
    [InlineData("star", true)]
    [InlineData("star", false)]
    public void Disabling_forgets_the_pair_even_within_a_frame(string name, bool hide)
    {
        AddBox("hero", 0);
        AddBox("star", 0.5f, listens: false);
        var target = World.Find(name)!;
        Assert.Equal("hero:star", Step());

        if (hide)
            (target.Active, target.Active) = (false, true);
        else
            (target.Require<BoxCollider>().Enabled, target.Require<BoxCollider>().Enabled) = (false, true);
        Assert.Equal("hero:star", Step());
        Assert.Equal("", Step());
    }

    [Fact]
    public void The_second_is_notified_though_the_first_ends_the_contact_but_later_pairs_are_not()
    {
        var bullet = AddBox("bullet", 0);
        AddBox("hero", 0.5f);
        AddBox("wall", -0.6f);
        // The bullet overlaps both hero and wall. It switches itself off during the first report;
        // the hero still hears of that pair, but the wall's pair is dropped.
        bullet.Require<Listener>().OnContact = _ => bullet.Require<BoxCollider>().Enabled = false;
        Assert.Equal("bullet:hero hero:bullet", Step());
        Assert.Equal("", Step());
    }

    [Fact]
    public void An_exception_is_logged_and_the_other_is_notified()
    {
        AddBox("hero", 0).Require<Listener>().OnContact = _ => throw new InvalidOperationException("oh");
        AddBox("bullet", 0.5f);
        Assert.Equal("hero:bullet bullet:hero", Step());
        Assert.Contains("oh", _test.TakeError());
    }

    [Fact]
    public void Colliders_of_descendants_belong_to_the_listener()
    {
        var hero = AddBox("hero", 0);
        // The hat overlaps the hero's own box by 0.2, but both belong to the same listener, so no
        // contact is reported.
        hero.Add(new SceneObject("hat", at: new(0, 0.8f, 0)) { new BoxCollider() });
        Assert.Equal("", Step());
        // At height 1.6 the star overlaps the hat at 0.8 but not the hero's box, so the report can
        // only come through the child.
        AddBox("star", 0, listens: false).LocalPosition = new(0, 1.6f, 0);
        Assert.Equal("hero:star", Step());
    }

    sealed class Runner : Component
    {
        protected override void OnStep() => Object.LocalPosition += Vector3.UnitX;
    }

    [Fact]
    public void Contacts_come_after_the_moves_of_their_step_and_wait_while_time_stands_still()
    {
        AddBox("hero", 0).Add<Runner>();
        // The gap closes only when the runner moves from 0 to 1. The contact is expected in that
        // same step, and none while the scale is 0 and no step runs.
        AddBox("star", 1.5f, listens: false);
        World.Time.Scale = 0;
        Assert.Equal("", Step());
        World.Time.Scale = 1;
        Assert.Equal("hero:star", Step());
    }

    /// <summary>
    /// Turned by 45 degrees, a unit square reaches 0.707 along x, so contact ends at 0.5 + 0.707 =
    /// 1.207 and 1.2 still meets. At (1.15, 0.6) the upright bounds overlap, but along the diagonal
    /// the centres are 1.75 / 1.414 = 1.237 apart, more than 1.207, so the boxes are separate.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1, 0, 0, 0.9, 0, 0, true)]
    [InlineData(1, 1, 1, 0, 0, 1, 0, 0, false)] // neighbours in a grid
    [InlineData(1, 1, 1, 0, 0, 0, -1, 0, false)]
    [InlineData(1, 1, 0, 0, 0, 0.9, 0, 0, true)] // two pictures in one plane
    [InlineData(1, 1, 0, 0, 0, 0, 0, 0.1, false)]
    [InlineData(1, 1, 0, 0, 45, 1.2, 0, 0, true)]
    [InlineData(1, 1, 0, 0, 45, 1.15, 0.6, 0, false)]
    [InlineData(1, 1, 1, 0, 90, 1, 0, 0, false)]
    public void Boxes_are_in_contact_when_they_share_more_than_a_face(
        float width,
        float height,
        float depth,
        float yaw,
        float turn,
        float x,
        float y,
        float z,
        bool meet
    )
    {
        // Scaled and far from the origin, where rounding errors show.
        var level = World.Create("level");
        (level.LocalPosition, level.LocalScale) = (new(1234.7f, -777.3f, 0), new(54));
        var size = new Vector3(width, height, depth);
        level.Add(
            new SceneObject("one")
            {
                new BoxCollider { Size = size },
                new Listener { Events = _test.Events },
            }
        );
        var other = new SceneObject("other", at: new(x, y, z)) { new BoxCollider { Size = size } };
        other.LocalAngles = new(0, yaw, turn);
        level.Add(other);
        Assert.Equal(meet ? "one:other" : "", Step());
    }

    [Fact]
    public void Rotated_boxes_are_in_contact_exactly_when_they_share_points()
    {
        const int count = 400;
        const int side = 10;
        // The fixed seed gives the same boxes on each run, so a failure can be repeated.
        var random = new Random(3);
        float Any(float least, float most) => least + random.NextSingle() * (most - least);
        var pairs = new List<(BoxCollider One, BoxCollider Other)>();
        BoxCollider Box(string name, Vector3 place)
        {
            var box = new BoxCollider { Size = new(Any(0.1f, 2), Any(0.1f, 2), Any(0.1f, 2)) };
            var target = new SceneObject(name, place)
            {
                box,
                new Listener { Events = _test.Events },
            };
            target.LocalAngles = new(Any(-180, 180), Any(-180, 180), Any(-180, 180));
            World.Add(target);
            return box;
        }
        for (var i = 0; i < count; i++)
        {
            // Pairs are 10 apart along x, while a box reaches at most 1.74 from its centre and is
            // shifted by at most 1.5, so only partners can meet.
            var place = new Vector3(i * 10, 0, 0);
            var aside = new Vector3(Any(-1, 1), Any(-1, 1), Any(-1, 1));
            pairs.Add((Box($"one{i}", place), Box($"other{i}", place + aside * 1.5f)));
        }
        _test.Frames(1);

        // The least distance from a lattice of points in one box to the other box.
        static float Apart(BoxCollider one, BoxCollider other)
        {
            var least = float.MaxValue;
            for (var i = 0; i < side * side * side; i++)
            {
                // Splits the index into three digits and maps each to the range from -0.5 to 0.5.
                // For example, 237 gives (7, 3, 2) / 9 - 0.5.
                var share = new Vector3(i % side, i / side % side, i / side / side) / (side - 1) - new Vector3(0.5f);
                var point = other.Object.PointFromWorld(one.Object.PointToWorld(share * one.Size));
                // Negative parts mean that the point is within the box on that axis and become 0,
                // so a point inside has distance 0.
                var off = Vector3.Max(Vector3.Abs(point) - other.Size / 2, Vector3.Zero);
                least = MathF.Min(least, off.Length());
            }
            return least;
        }
        var met = 0;
        foreach (var (one, other) in pairs)
        {
            var told = _test.Events.Contains($"{one.Name}:{other.Name}");
            met += told ? 1 : 0;
            var apart = Apart(one, other);
            // The lattice can miss a small overlap. A point of the box is at most half a cell
            // diagonal from a lattice point, about 0.096 for a unit cube, so a reported pair may
            // be that far apart. An unreported pair must have no lattice point inside the other
            // box.
            if (told)
                Assert.True(apart <= one.Size.Length() / (side - 1) / 2, $"{one.Name} is {apart} away and met");
            else
                Assert.True(apart > 0, $"{one.Name} did not meet");
        }
        // With 400 pairs, between 100 and 300 must meet; otherwise one of the two branches above
        // would hardly be tested.
        Assert.InRange(met, count / 4, count * 3 / 4);
    }

    [Fact]
    public void Moving_among_boxes_makes_no_garbage()
    {
        var hero = AddBox("hero", 0, listens: false);
        // With the blocks in place, the hero coincides with one at even positions and only shares
        // faces at odd ones, so contacts begin and end all the time.
        void Walk()
        {
            for (var i = 0; i < 200; i++)
            {
                hero.LocalPosition = new(i, 0, 0);
                World.Step(draw: false);
                World.Physics.Raycast(hero.Position, Vector3.UnitX);
            }
        }
        // A first walk lets buffers grow before anything is measured; it is repeated once the
        // blocks are there.
        Walk();
        var alone = Allocations.Measure(Walk);
        for (var i = 0; i < 100; i++)
            AddBox("block", i * 2, listens: false);
        Walk();
        // The walk without blocks is the baseline, so only allocations caused by the boxes and
        // contacts can fail the test.
        Assert.InRange(Allocations.Measure(Walk), 0, alone);
    }
}
