using System.Numerics;

namespace Engine.Tests;

public sealed class ParticlesTests : IDisposable
{
    readonly TestWorld _test = new();

    Particles Play(ParticleEffect effect, Vector3 at = default)
    {
        var particles = new Particles { Effect = effect };
        _test.World.Add(new SceneObject("Effect", at) { particles });
        return particles;
    }

    [Theory]
    // Frames, then how many live: a steady stream, bursts, a delay, a pace, the loop's second burst, a warm start.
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
    public void Sends_out_as_many_as_its_effect_says(string name, int frames, int living)
    {
        var bursts = new ParticleEffect { Life = 10, Bursts = [new Burst(0, 4), new Burst(0.5f, 3)] };
        var particles = Play(
            name switch
            {
                "stream" => new ParticleEffect { Life = 10, Rate = 30 },
                "late" => bursts with { Delay = 0.5f },
                "slow" => bursts with { Pace = 0.5f },
                "loop" => bursts with { Loop = true },
                "warm" => bursts with { Prewarmed = true },
                _ => bursts,
            }
        );
        _test.Frames(frames);
        Assert.Equal(living, particles.Living.Length);
    }

    [Fact]
    public void Stopped_the_living_finish_and_children_obey_too()
    {
        var top = Play(
            new ParticleEffect
            {
                Life = 0.5f,
                Rate = 60,
                Loop = true,
            }
        );
        var below = new Particles { Effect = top.Effect };
        top.Object.Add(new SceneObject("Below") { below });
        _test.Frames(40);

        top.Stop();
        _test.Frames(15);
        Assert.True(top.IsPlaying && below.IsPlaying);
        Assert.InRange(below.Living.Length, 10, 20);
        _test.Frames(20);
        Assert.False(top.IsPlaying || below.IsPlaying);

        top.Play();
        _test.Frames(10);
        top.Pause();
        var paused = below.Living.Length;
        _test.Frames(10);
        Assert.Equal((10, paused), (paused, below.Living.Length));
        top.Play();
        _test.Frames(1);
        Assert.Equal(11, below.Living.Length);
        top.Clear();
        Assert.Equal(0, below.Living.Length);
        top.Emits = false;
        _test.Frames(5);
        Assert.Equal((0, 5), (top.Living.Length, below.Living.Length));
    }

    [Fact]
    public void A_burst_leaves_no_side_out()
    {
        var particles = Play(new ParticleEffect { Bursts = [new Burst(0, 4)] });
        _test.Frames(1);
        var corners = new HashSet<(int, int)>();
        foreach (var particle in particles.Living)
            corners.Add((Math.Sign(particle.Velocity.X), Math.Sign(particle.Velocity.Y)));
        Assert.Equal(4, corners.Count);
    }

    [Fact]
    public void One_sent_out_by_hand_flies_where_the_game_steers_it()
    {
        var particles = Play(new ParticleEffect { Force = new Vector3(0, -10, 0) });
        ref var made = ref particles.Emit(new Vector3(1, 2, 0), new Vector3(60, 0, 0), life: 1);
        made.Custom = new Vector4(0, 50, 0, 0);
        _test.Frames(30);
        var flown = particles.Living[0];
        TestWorld.Near(new Vector3(31, 0.7f, 0), flown.Position, 0.1f);

        foreach (ref var living in particles.Living)
            living.Velocity = new Vector3(living.Custom.X, living.Custom.Y, 0);
        _test.World.Time.Scale = 0;
        _test.Frames(10);
        Assert.Equal(flown.Position, particles.Living[0].Position);
        _test.World.Time.Scale = 1;
        _test.Frames(20);
        Assert.InRange(particles.Living[0].Position.Y, 10, 20);
        _test.Frames(15);
        Assert.Equal(0, particles.Living.Length);
    }

    [Theory]
    [InlineData(true, 110)]
    [InlineData(false, 10)]
    public void Attached_ones_go_along_with_the_object(bool attached, float x)
    {
        var particles = Play(
            new ParticleEffect
            {
                Bursts = [new Burst(0, 1)],
                Speed = 0,
                Size = 2,
                Attached = attached,
            },
            new Vector3(10, 0, 0)
        );
        var camera = _test.World.Create("Camera");
        camera.Add(new Camera());
        _test.Frames(1);
        particles.Object.Position = new Vector3(110, 0, 0);
        _test.Frames(1);
        Assert.Equal(x - 1, _test.World.Drawing.Paint().Vertices[0].Position.X, 0.001);
    }

    [Fact]
    public void Copies_change_alone()
    {
        var shared = new ParticleEffect { Rate = 60, Life = 10 };
        var first = Play(shared);
        var second = first.Object.Copy().Get<Particles>()!;
        second.Effect.Rate = 0;
        _test.Frames(10);
        Assert.Equal((60, 10, 0), (shared.Rate, first.Living.Length, second.Living.Length));
    }

    public void Dispose() => _test.Dispose();
}
