/*
 * Runs particle emitters frame by frame and compares particle counts, positions and velocities
 * with values worked out by hand. Play puts an emitter into the shared world, and time only passes
 * when a test runs frames, 60 to the second. Counts are therefore exact in most cases: a rate of
 * 60 gives one particle per frame.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class ParticlesTests : IDisposable
{
    readonly TestWorld _test = new();

    ParticleEmitter Play(ParticleEffect effect, Vector3 at = default)
    {
        var particles = new ParticleEmitter { Effect = effect };
        _test.World.Add(new SceneObject("Effect", at) { particles });
        return particles;
    }

    /// <summary>
    /// Emission lasts one second unless it loops, so the stream has 15 particles after 30 frames
    /// but stays at 30 after 90. The bursts give 4 at once and 3 more after half a second. At half
    /// speed, 31 frames are only about 0.26 seconds, so the second burst is still to come. The loop
    /// starts over after 60 frames: 7 + 4 = 11. Prewarming has the 7 there before the first frame.
    /// </summary>
    [Theory]
    // The effect, the frames to run, and the expected particle count.
    [InlineData("stream", 30, 15)]
    [InlineData("stream", 90, 30)]
    [InlineData("bursts", 1, 4)]
    [InlineData("bursts", 31, 7)]
    [InlineData("bursts", 90, 7)]
    [InlineData("late", 29, 0)]
    [InlineData("late", 31, 4)]
    [InlineData("slow", 31, 4)]
    [InlineData("loop", 58, 7)]
    [InlineData("loop", 62, 11)]
    [InlineData("warm", 0, 7)]
    public void The_particle_count_follows_the_effect_s_settings(string name, int frames, int count)
    {
        // The long lifetime keeps particles from dying during the test, so the count equals what
        // was emitted. The variants below are copies made with "with" and leave this effect
        // unchanged.
        var bursts = new ParticleEffect { Lifetime = 10, Bursts = [new Burst(0, 4), new Burst(0.5f, 3)] };
        var particles = Play(
            name switch
            {
                "stream" => new ParticleEffect { Lifetime = 10, Rate = 30 },
                "late" => bursts with { Delay = 0.5f },
                "slow" => bursts with { TimeScale = 0.5f },
                "loop" => bursts with { Loop = true },
                "warm" => bursts with { Prewarmed = true },
                _ => bursts,
            }
        );
        _test.Frames(frames);
        Assert.Equal(count, particles.Particles.Length);
    }

    [Fact]
    public void Stop_pause_and_clear_also_apply_to_child_emitters()
    {
        var parent = Play(
            new ParticleEffect
            {
                Lifetime = 0.5f,
                Rate = 60,
                Loop = true,
            }
        );
        var child = new ParticleEmitter { Effect = parent.Effect };
        parent.Object.Add(new SceneObject("Below") { child });
        _test.Frames(40);

        // Stop ends emission but lets living particles finish. With a lifetime of 30 frames, about
        // half of them are left after 15 frames, and the emitters count as playing until the last
        // one is gone.
        parent.Stop();
        _test.Frames(15);
        Assert.True(parent.IsPlaying && child.IsPlaying);
        Assert.InRange(child.Particles.Length, 10, 20);
        _test.Frames(20);
        Assert.False(parent.IsPlaying || child.IsPlaying);

        parent.Play();
        _test.Frames(10);
        parent.Pause();
        var paused = child.Particles.Length;
        _test.Frames(10);
        // Exactly 10 particles before and after: while paused, none are emitted and none die. Play
        // then resumes with the eleventh instead of starting over.
        Assert.Equal((10, paused), (paused, child.Particles.Length));
        parent.Play();
        _test.Frames(1);
        Assert.Equal(11, child.Particles.Length);
        parent.Clear();
        Assert.Equal(0, child.Particles.Length);
        // Unlike Stop, Pause and Clear, Emits concerns the one emitter only, so the child goes on
        // with 5 particles in 5 frames.
        parent.Emits = false;
        _test.Frames(5);
        Assert.Equal((0, 5), (parent.Particles.Length, child.Particles.Length));
    }

    [Fact]
    public void A_burst_is_spread_over_all_directions()
    {
        var particles = Play(new ParticleEffect { Bursts = [new Burst(0, 4)] });
        _test.Frames(1);
        var quadrants = new HashSet<(int, int)>();
        foreach (var particle in particles.Particles)
            quadrants.Add((Math.Sign(particle.Velocity.X), Math.Sign(particle.Velocity.Y)));
        // Four particles with four different sign pairs means one in each quadrant; purely random
        // directions would often miss one.
        Assert.Equal(4, quadrants.Count);
    }

    [Fact]
    public void A_manually_emitted_particle_can_be_steered()
    {
        var particles = Play(new ParticleEffect { Acceleration = new Vector3(0, -10, 0) });
        // Emit returns a reference to the stored particle, so setting Custom afterwards changes
        // the particle itself and not a copy.
        ref var emitted = ref particles.Emit(new Vector3(1, 2, 0), new Vector3(60, 0, 0), lifetime: 1);
        emitted.Custom = new Vector4(0, 50, 0, 0);
        _test.Frames(30);
        var flown = particles.Particles[0];
        // After half a second, X is 1 + 60 * 0.5 = 31 and Y about 2 - 10 * 0.25 / 2 = 0.75. The
        // tolerance absorbs the error of stepping frame by frame.
        TestWorld.AssertNear(new Vector3(31, 0.7f, 0), flown.Position, 0.1f);

        foreach (ref var particle in particles.Particles)
            particle.Velocity = new Vector3(particle.Custom.X, particle.Custom.Y, 0);
        // At time scale 0 particles neither move nor age, so these 10 frames don't count towards
        // the lifetime of one second. The others add up to 30 + 20 + 15 = 65 frames, just past it.
        _test.World.Time.Scale = 0;
        _test.Frames(10);
        Assert.Equal(flown.Position, particles.Particles[0].Position);
        _test.World.Time.Scale = 1;
        _test.Frames(20);
        Assert.InRange(particles.Particles[0].Position.Y, 10, 20);
        _test.Frames(15);
        Assert.Equal(0, particles.Particles.Length);
    }

    [Theory]
    [InlineData(true, 110)]
    [InlineData(false, 10)]
    public void Local_space_particles_move_with_their_object(bool localSpace, float x)
    {
        var particles = Play(
            new ParticleEffect
            {
                Bursts = [new Burst(0, 1)],
                Speed = 0,
                Size = 2,
                LocalSpace = localSpace,
            },
            new Vector3(10, 0, 0)
        );
        var camera = _test.World.Create("Camera");
        camera.Add(new Camera());
        _test.Frames(1);
        particles.Object.Position = new Vector3(110, 0, 0);
        _test.Frames(1);
        // With size 2 the first vertex lies 1 to the left of the particle's centre. A local
        // particle follows the object to 110, the other stays at 10 where it was emitted.
        Assert.Equal(x - 1, _test.World.Rendering.BuildDrawList().Vertices[0].Position.X, 0.001);
    }

    [Fact]
    public void Changing_a_copy_s_effect_leaves_the_original_alone()
    {
        var shared = new ParticleEffect { Rate = 60, Lifetime = 10 };
        var first = Play(shared);
        var second = first.Object.Copy().Require<ParticleEmitter>();
        // The copy must own its effect: if it were shared, this would also stop the first emitter
        // and change the shared rate.
        second.Effect.Rate = 0;
        _test.Frames(10);
        Assert.Equal((60, 10, 0), (shared.Rate, first.Particles.Length, second.Particles.Length));
    }

    public void Dispose() => _test.Dispose();
}
