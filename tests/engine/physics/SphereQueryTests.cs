/*
 * Checks rays, sphere casts and overlap counts where spheres are involved, in a world built anew
 * for each test. Three tests use small scenes with distances found by Pythagoras; the last
 * compares the physics with a plain distance check over 300 moving balls.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class SphereQueryTests : IDisposable
{
    readonly TestWorld _test = new();

    World World => _test.World;

    public void Dispose() => _test.Dispose();

    SceneObject Add(string name, Vector3 at, Collider collider) => World.Add(new SceneObject(name, at) { collider });

    /// <summary>
    /// The doubled ball has radius 1, so at height 0.6 the ray meets it 0.8 before its centre: 5 -
    /// 0.8 = 4.2. A start at 4.5 is inside and finds nothing.
    /// </summary>
    [Fact]
    public void A_ray_hits_a_scaled_sphere_from_outside_only()
    {
        Add("ball", new(5, 0, 0), new SphereCollider()).LocalScale = new Vector3(2);
        var hit = World.Physics.Raycast(new(0, 0.6f, 0), Vector3.UnitX)!.Value;
        Assert.Equal(4.2f, hit.Distance, 0.001f);
        TestWorld.AssertNear(new(-0.8f, 0.6f, 0), hit.Normal);
        Assert.Null(World.Physics.Raycast(new(4.5f, 0, 0), Vector3.UnitX));
        Assert.Null(World.Physics.Raycast(new(0, 1.1f, 0), Vector3.UnitX));
    }

    [Fact]
    public void A_sphere_cast_finds_faces_edges_and_spheres_but_not_what_it_starts_in()
    {
        Add("ball", new(12, 0, 0), new SphereCollider());
        Add("start", new(1, 0, 0), new BoxCollider());
        Add("face", new(4, 0, 0), new BoxCollider());
        // Its lower front edge is at (7.5, 0.6). The unit sphere touches it when its centre is 0.8
        // short of that, at 6.7.
        Add("edge", new(8, 1.1f, 0), new BoxCollider());
        // Its nearest corner is 0.8 off the path in both y and z, about 1.13 in all, so the sphere
        // passes. Merely growing the box by the radius on each axis would report a hit.
        Add("past the corner", new(9, 1.3f, 1.3f), new BoxCollider());
        var hits = new List<Hit>();
        World.Physics.SphereCast(Vector3.Zero, 1, Vector3.UnitX, hits);
        Assert.Equal(
            ["face 2.5", "edge 6.7", "ball 10.5"],
            hits.Select(hit => $"{hit.Object.Name} {hit.Distance:0.0}")
        );
        TestWorld.AssertNear(new(7.5f, 0.6f, 0), hits[1].Point);
        Assert.Null(World.Physics.SphereCast(Vector3.Zero, 1, Vector3.UnitX, length: 2.4f));
    }

    /// <summary>
    /// The floor's top is exactly 0.5 away and counts, as does the trigger. The last box's nearest
    /// edge is about 0.57 away and does not.
    /// </summary>
    [Fact]
    public void Overlaps_count_what_only_touches()
    {
        Add("floor", new(0, -1, 0), new BoxCollider());
        Add("star", new(0.9f, 0, 0), new SphereCollider { IsTrigger = true });
        Add("past the corner", new(0.9f, 0.9f, 0), new BoxCollider());
        Assert.Equal(2, World.Physics.CountOverlaps(Vector3.Zero, 0.5f));
    }

    [Fact]
    public void Queries_stay_exact_while_colliders_rest_move_with_their_parents_and_are_switched_off()
    {
        var random = new Random(3);
        var holders = new List<SceneObject>();
        for (var i = 0; i < 300; i++)
            holders.Add(
                World.Add(
                    new SceneObject("holder", random.InUnitSphere() * 20)
                    {
                        new SceneObject("ball") { new SphereCollider() },
                    }
                )
            );
        for (var round = 0; round < 400; round++)
        {
            holders[random.Next(300)].Position = random.InUnitSphere() * 20;
            holders[random.Next(300)].Active ^= true;
            // Runs a frame in odd rounds only, so half the queries follow directly on the changes.
            _test.Frames(round % 2);
            var center = random.InUnitSphere() * 20;
            // A ball of radius 0.5 touches the query sphere of radius 8 up to 8.5 between centres;
            // the extra 0.001 allows for rounding.
            var expected = holders.Count(holder =>
                holder.Active && Vector3.Distance(holder.Position, center) <= 8.501f
            );
            Assert.Equal(expected, World.Physics.CountOverlaps(center, 8));
        }
    }
}
