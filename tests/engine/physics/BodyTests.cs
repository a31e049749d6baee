/*
 * Checks the motion of physics bodies: forces, damping, gravity, sliding, walls, filters and
 * collisions between balls. Ball and Block fill the world of the shared TestWorld, the tests run
 * frames, and the Listener on each ball writes its contacts to the common event list. Sixty frames
 * make one second of game time, from which the expected distances and speeds follow.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class BodyTests : IDisposable
{
    readonly TestWorld _test = new();

    World World => _test.World;

    public void Dispose() => _test.Dispose();

    sealed class Listener : Component, IHardContact, IContact
    {
        public List<string> Events = [];

        /// <summary>
        /// Rounds the speed to a whole number, so that the expected text does not depend on small
        /// numerical errors.
        /// </summary>
        public void OnHardContact(HardContact contact) =>
            Events.Add($"{contact.Other.Name}@{contact.RelativeVelocity.Length():0}");

        public void OnContactEntered(Collider other) => Events.Add("+" + other.Name);

        public void OnContactExited(Collider other) => Events.Add("-" + other.Name);
    }

    /// <summary>
    /// The ball has a radius of 0.5 and ignores gravity unless asked, so by default only its
    /// velocity and contacts move it.
    /// </summary>
    PhysicsBody Ball(Vector3 at, Vector3 velocity = default, bool falls = false)
    {
        var body = new PhysicsBody { Velocity = velocity, UsesGravity = falls };
        World.Add(
            new SceneObject("ball", at)
            {
                new SphereCollider(),
                body,
                new Listener { Events = _test.Events },
            }
        );
        return body;
    }

    /// <summary>
    /// Has no body, so the block stays where it is put and serves as floor, wall or trigger.
    /// </summary>
    BoxCollider Block(string name, Vector3 at, Vector3 size, int layer = 0) =>
        World.Add(new SceneObject(name, at, layer: layer) { new BoxCollider { Size = size } }).Require<BoxCollider>();

    [Fact]
    public void A_steady_force_reaches_the_speed_at_which_damping_cancels_it()
    {
        var ball = Ball(Vector3.Zero);
        ball.Damping = 2.5f;
        for (var i = 0; i < 300; i++)
        {
            // Applied anew before each frame. Speed settles where damping takes away as much as
            // the force adds: 18 / 2.5 = 7.2.
            ball.AddForce(new Vector3(18, 0, 0));
            _test.Frames(1);
        }
        TestWorld.AssertNear(new(7.2f, 0, 0), ball.Velocity);

        // The velocity was 7.2 a moment ago, yet a kinematic body must not be carried along by it.
        ball.IsKinematic = true;
        var position = ball.Object.Position;
        _test.Frames(5);
        Assert.Equal(position, ball.Object.Position);
    }

    [Fact]
    public void A_ball_slides_over_seams_without_hopping_slowing_or_allocating()
    {
        // The slabs lie edge to edge with their tops at height 0. In 200 frames at speed 7 the
        // ball travels about 23 units, across as many seams.
        for (var i = 0; i < 100; i++)
            Block("slab", new(i, -0.25f, 0), new(1, 0.5f, 8));
        var ball = Ball(new(0, 0.5f, 0), new(7, 0, 0), falls: true);
        // The listener builds strings for its events, which would count as allocations in the
        // measurement below.
        ball.Object.Require<Listener>().Destroy(immediately: true);
        for (var i = 0; i < 200; i++)
        {
            _test.Frames(1);
            Assert.Equal(0.5f, ball.Object.Position.Y, 0.001f);
        }
        Assert.Equal(7, ball.Velocity.X, 0.01f);
        Assert.Equal(0, Allocations.Measure(() => _test.Frames(60)));
    }

    [Theory]
    [InlineData(5)]
    [InlineData(200)]
    public void A_thin_wall_stops_only_the_motion_into_it_and_is_reported_once_with_the_whole_speed(float speed)
    {
        // The near face is at 2 - 0.025 = 1.975, so the ball's centre must stop at 1.475. At speed
        // 200 it moves 2 units along x per frame, 40 times the wall's thickness, so checking end
        // positions alone could miss the wall.
        Block("wall", new(2, 0, 0), new(0.05f, 4, 900));
        var ball = Ball(Vector3.Zero, new Vector3(0.6f, 0, 0.8f) * speed);
        _test.Frames(60);
        Assert.Equal(1.475f, ball.Object.Position.X, 0.011f);
        TestWorld.AssertNear(new(0, 0, 0.8f * speed), ball.Velocity);
        // The report has the full speed, although only 0.6 of it points into the wall.
        Assert.Equal($"wall@{speed}", _test.TakeEvents());

        // Backs off by about 0.25 and returns; after this separation the wall is reported again.
        ball.Velocity = new(-3, 0, 0);
        _test.Frames(5);
        ball.Velocity = new(3, 0, 0);
        _test.Frames(20);
        Assert.Equal("wall@3", _test.TakeEvents());
    }

    [Fact]
    public void A_ball_passes_through_triggers_and_through_layers_that_it_does_not_meet()
    {
        Block("trigger", new(2, 0, 0), Vector3.One).IsTrigger = true;
        Block("gate", new(5, 0, 0), Vector3.One, layer: 4);
        // Here the block refuses layer 0, the ball's layer, while at the gate the ball refuses
        // layer 4. A refusal from one side is enough.
        Block("aloof", new(8, 0, 0), Vector3.One).ContactLayers = ~1u;
        var ball = Ball(Vector3.Zero, new(10, 0, 0));
        ball.Object.Require<SphereCollider>().ContactLayers = ~(1u << 4);
        _test.Frames(60);
        Assert.Equal(10, ball.Object.Position.X, 0.001f);
        Assert.Equal("+trigger -trigger", _test.TakeEvents());
    }

    [Fact]
    public void Balls_share_their_closing_speed_and_part_even_from_the_same_spot()
    {
        var (fast, still) = (Ball(Vector3.Zero, new(6, 0, 0)), Ball(new(2, 0, 0)));
        // Two balls with the same centre offer no direction in which to part, yet they must end up
        // one diameter from each other.
        var (one, other) = (Ball(new(0, 9, 0)), Ball(new(0, 9, 0)));
        _test.Frames(30);
        TestWorld.AssertNear(new(3, 0, 0), fast.Velocity);
        TestWorld.AssertNear(new(3, 0, 0), still.Velocity);
        Assert.Equal(1, Vector3.Distance(one.Object.Position, other.Object.Position), 0.001f);
    }

    [Fact]
    public void A_scaled_ball_rests_lower_and_slides_down_a_turned_box()
    {
        var slope = Block("slope", new(0, -0.5f, 0), new(40, 1, 40));
        var ball = Ball(new(0, 1, 0), falls: true);
        ball.Object.LocalScale = new Vector3(0.5f);
        _test.Frames(60);
        TestWorld.AssertNear(new(0, 0.25f, 0), ball.Object.Position, 0.011f);

        slope.Object.LocalAngleZ = 30;
        _test.Frames(60);
        // After one second without friction the speed is 9.81 * sin(30°), half of 9.81, and minus
        // Right points downhill.
        TestWorld.AssertNear(-slope.Object.Right * 9.81f / 2, ball.Velocity, 0.01f);
    }
}
