/*
 * Checks ray casts and point overlaps on box colliders against values worked out by hand, and at
 * the end against a brute-force walk through random boxes. xUnit creates a new instance per test
 * case, so the world and the hit list start empty and Dispose tears the world down. Tests place
 * blocks, query World.Physics and compare names, distances, points and normals.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class RayTests : IDisposable
{
    const float Cell = 54;

    readonly TestWorld _test = new();
    readonly List<Hit> _hits = [];

    World World => _test.World;

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// The collider keeps its default size of one unit, so a block at x = 2 has its faces at 1.5
    /// and 2.5.
    /// </summary>
    SceneObject Block(string name, float x, float y, float z = 0, int layer = 0) =>
        World.Add(new SceneObject(name, at: new(x, y, z), layer: layer) { new BoxCollider() });

    /// <summary>
    /// Keeps the order of the hits, so comparing the string checks the sorting too.
    /// </summary>
    string Names() => string.Join(" ", _hits.Select(hit => hit.Object.Name));

    /// <summary>
    /// The star's near face is at 1.5, so a length of 1.5 finds it and 1.4 does not. A box around
    /// the start is not reported, nor one whose face the ray leaves from.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 0, 100, "star wall")]
    [InlineData(0, 0, 5, 0, 100, "star wall")] // long directions don't reach farther
    [InlineData(0, 0, 1, 0, 1.5, "star")] // a face at its very end is reached
    [InlineData(0, 0, 1, 0, 1.4, "")]
    [InlineData(0, 0, 0, 1, 100, "")] // the hero's own box and the ignored layer
    [InlineData(3, 0, -1, 0, 100, "star hero")]
    [InlineData(2.5, 0, 1, 0, 100, "wall")] // on the star's face
    [InlineData(2.5, 9, 0, -1, 100, "star")] // along its edge
    [InlineData(0, 0, 0, 0, 100, "")]
    public void A_ray_hits_the_colliders_in_its_path(
        float x,
        float y,
        float right,
        float up,
        float length,
        string expected
    )
    {
        Block("wall", 4, 0);
        Block("hero", 0, 0);
        Block("star", 2, 0).Require<BoxCollider>().IsTrigger = true;
        Block("glass", 0, 3, layer: Engine.Physics.IgnoredLayer);
        Block("off", 1, 0).Require<BoxCollider>().Enabled = false;
        Block("hidden", 3, 0).Active = false;

        World.Physics.Raycast(new(x, y, 0), new(right, up, 0), _hits, length);
        Assert.Equal(expected, Names());

        // The single-hit overload must agree with the list's first entry. Splitting an empty
        // string gives one empty string, which matches the name used for no hit.
        var first = World.Physics.Raycast(new(x, y, 0), new(right, up, 0), length);
        Assert.Equal(expected.Split(' ')[0], first?.Object.Name ?? "");
    }

    /// <summary>
    /// Half turns keep the box's shape but bring rounding into its rotation. The hit must still lie
    /// exactly on the top: a hair lower, and Floor would give the row below.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(180, 0)]
    [InlineData(0, 180)]
    public void The_top_of_a_block_belongs_to_the_cell_above_along_its_whole_edge(float yaw, float turn)
    {
        const int bottom = -2207;
        var block = new BoxCollider();
        var thing = World.Add(new SceneObject(scale: Cell) { block });
        thing.LocalAngles = new(0, yaw, turn);
        for (var row = 0; row < 38; row++)
        {
            // Row 0 is centred at -2207 + 27 = -2180, its top is at -2153, and 54 / 54 = 1 is the
            // cell above.
            thing.LocalPosition = new(Cell / 2, bottom + Cell * (row + 0.5f), 0);
            foreach (var x in new[] { 0, 0.3f, Cell })
            {
                var hit = World.Physics.Raycast(new(x, 300.1f, 0), -Vector3.UnitY)!.Value;
                Assert.Equal(row + 1, MathF.Floor((hit.Point.Y - bottom) / Cell));
                Assert.Equal((Vector3.UnitY, block.Bounds.Max.Y), (hit.Normal, hit.Point.Y));
            }
        }
    }

    /// <summary>
    /// No frame runs between a change and the next query. The distances are 5 - 0.5, then 7 - 0.5,
    /// then 7 - 1.5 once the box is 3 wide.
    /// </summary>
    [Fact]
    public void Queries_reflect_a_change_immediately()
    {
        var parent = World.Create("parent");
        var box = new BoxCollider();
        parent.Add(new SceneObject("box", at: new(5, 0, 0)) { box });
        float? Distance() => World.Physics.Raycast(Vector3.Zero, Vector3.UnitX)?.Distance;
        Assert.Equal(4.5f, Distance());

        parent.LocalPosition = new(2, 0, 0);
        Assert.Equal(6.5f, Distance());
        box.Size = new(3, 1, 1);
        Assert.Equal(5.5f, Distance());
        parent.Active = false;
        Assert.Null(Distance());
        parent.Active = true;
        Assert.Equal(5.5f, Distance());
        parent.LocalScale = Vector3.Zero;
        Assert.Null(Distance());
        parent.LocalScale = Vector3.One;
        parent.Destroy();
        Assert.Null(Distance());
    }

    [Fact]
    public void A_point_finds_flat_and_rotated_boxes_at_any_depth_from_front_to_back()
    {
        Block("far", 0, 0, 900);
        // Turned by 45 degrees and doubled, the box is a diamond with corners 1.41 from its
        // centre: (1.3, 0) is inside, (1.1, 1.1) is outside although within the axis-aligned
        // bounds.
        var near = World.Add(new SceneObject("near", at: new(0, 0, -20), angle: 45, scale: 2));
        near.Add(new BoxCollider { Size = new(1, 1, 0) });
        World.Add(new SceneObject("aside", at: new(3, 0, 0)) { new BoxCollider() });

        World.Physics.OverlapPoint(new(0.2f, 0.2f), _hits);
        Assert.Equal("near far", Names());
        Assert.Equal("near", World.Physics.OverlapPoint(new(1.3f, 0))?.Object.Name);
        Assert.Null(World.Physics.OverlapPoint(new(1.1f, 1.1f)));
        Assert.True(near.Require<BoxCollider>().OverlapsPoint(new(0, -1.4f)));
    }

    [Fact]
    public void Rays_agree_with_walking_along_them_in_small_steps()
    {
        const float step = 0.01f;
        var random = new Random(7);
        float Any(float least, float most) => least + random.NextSingle() * (most - least);
        Vector3 Place(float far) => new(Any(-far, far), Any(-far, far), Any(-far, far));

        var boxes = new List<BoxCollider>();
        for (var i = 0; i < 12; i++)
        {
            // Unevenly scaled parents shear some of the boxes.
            var parent = World.Create("parent");
            parent.LocalScale = new(1, Any(0.5f, 2), 1);
            var box = new BoxCollider { Center = Place(0.5f), Size = new(Any(0.2f, 3), Any(0.2f, 3), Any(0.2f, 3)) };
            parent.Add(new SceneObject(at: Place(3)) { box });
            if (i % 3 != 0)
                box.Object.LocalAngles = Place(180);
            boxes.Add(box);
        }
        // Measures in the box's own space, where shear and rotation vanish; the largest distance
        // beyond a face is zero or less inside.
        bool Holds(BoxCollider box, Vector3 point, float rim = 0)
        {
            var off = Vector3.Abs(box.Object.PointFromWorld(point) - box.Center) - box.Size / 2;
            return MathF.Max(off.X, MathF.Max(off.Y, off.Z)) <= rim;
        }

        var met = 0;
        for (var i = 0; i < 150; i++)
        {
            var from = Place(5);
            var direction = Vector3.Normalize(Place(3) - from);
            // Boxes around the start are left out, since a ray does not hit what it starts in.
            var others = boxes.FindAll(box => !Holds(box, from));
            var walked = 0f;
            while (walked < 12 && !others.Exists(box => Holds(box, from + direction * walked)))
                walked += step;

            if (World.Physics.Raycast(from, direction, 12) is not { } hit)
            {
                Assert.True(walked >= 12, $"ray {i} missed a box at {walked}");
                continue;
            }
            met++;
            // The walk stops at or after the true entry, so the ray's distance may be shorter but,
            // apart from rounding, not longer.
            Assert.True(hit.Distance <= walked + 0.001f, $"ray {i} went on to {hit.Distance}, past {walked}");
            // The ray may graze a corner between two steps, so check the hit point itself.
            var box = (BoxCollider)hit.Collider;
            TestWorld.AssertNear(from + direction * hit.Distance, hit.Point);
            Assert.True(Holds(box, hit.Point, 0.001f) && others.Contains(box));
            Assert.False(Holds(box, hit.Point + hit.Normal * 0.01f));
            Assert.True(Vector3.Dot(hit.Normal, direction) < 0);
        }
        // Requires at least 50 hits and one miss, so that both outcomes are tested.
        Assert.InRange(met, 50, 149);
    }
}
