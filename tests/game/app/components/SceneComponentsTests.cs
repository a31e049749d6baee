using System.Numerics;
using Tarnwick.Cam;

namespace Zorvane.Tests;

public sealed class SceneComponentsTests : IDisposable
{
    readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(1600, 900, 0.8f, 1.33f)]
    [InlineData(1600, 912, 2, 1)]
    [InlineData(1200, 900, 2, 1)]
    public void The_adapters_zoom_only_on_wide_screens(int width, int height, float outZoom, float inZoom)
    {
        _test.World.Display.Resize(width, height);
        var (zoomOut, zoomIn) = (new TW_GameCamera { UseZoom = true }, new TWGameCamera { UseZoom = true });
        var (first, second) = (new SpriteCamera { ZoomFactor = 2 }, new SpriteCamera { ZoomFactor = 2 });
        _test.World.Add(new SceneObject { new Camera(), first, zoomOut });
        _test.World.Add(new SceneObject { new Camera(), second, zoomIn });
        _test.Frames(2);
        Assert.Equal((outZoom, inZoom), (first.ZoomFactor, second.ZoomFactor));
        Assert.Equal(10 * 2 / outZoom, zoomOut.ZoomPoint(10));
        zoomOut.UseZoom = false;
        _test.Frames(1);
        Assert.Equal(191 / 0.84f, first.Object.Require<Camera>().HalfHeight);
    }

    [Fact]
    public void A_particle_group_loops_the_named_emitters_and_lets_them_finish_their_cycle()
    {
        var (group, rain, snow) = (new BaseParticleFX(), Emitter(), Emitter());
        _test.World.Add(
            new SceneObject
            {
                group,
                new SceneObject("Rain") { rain },
                new SceneObject("Snow") { snow },
            }
        );
        _test.Frames(1);
        group.PlayFX(["Rain"]);
        _test.Frames(90);
        group.StopAll(force: false);
        group.StopAll(force: true);
        _test.Frames(20);
        Assert.Equal((true, false), (rain.IsPlaying, snow.IsPlaying));
        _test.Frames(30);
        Assert.False(rain.IsPlaying);

        static ParticleEmitter Emitter() =>
            new()
            {
                PlayOnEnable = false,
                Effect = new() { Rate = 20, Lifetime = 0.1f },
            };
    }

    [Fact]
    public void A_timeline_steps_through_a_flipbook_and_reports_its_end_once_for_each_play()
    {
        Sprite[] frames = [.. Enumerable.Range(0, 4).Select(static _ => Sprite.FromTexture(new RenderTexture(1, 1)))];
        var (renderer, animator) = (new SpriteRenderer(), new SpriteAnimator { Clips = [new("Clip", frames)] });
        var (controller, ends) = (new TimelineController(), 0);
        var track = new SpriteFrameTimeLineTrack { Binding = animator, Clips = [new(0, 1, 0)] };
        _test.World.Add(new SceneObject { renderer, animator, new Timeline(), track, controller });
        controller.OnComplete(() => ends++).Play();
        _test.Frames(36);
        controller.Pause();
        _test.Frames(60);
        Assert.Equal((frames[2], 0), (renderer.Sprite, ends));
        controller.Play();
        _test.Frames(22);
        Assert.Same(frames[3], renderer.Sprite);
        _test.Frames(30);
        controller.Play();
        _test.Frames(10);
        Assert.Equal((1, true), (ends, controller.IsPlaying));
    }

    [Fact]
    public void The_bare_vehicle_is_started_by_a_tap_times_its_straight_jumps_and_steers()
    {
        using var game = new GameWorld();
        game.World.Scenes.Load("Driving");
        game.Until(() => game.World.Find<Showcase.Vehicle>() is not null);
        var car = game.World.Find<Showcase.Vehicle>()!;
        game.Tap(0, -100);
        game.Seconds(8);
        var lap = car.LapTime;
        Assert.InRange(lap, 5, 7);
        game.World.Input.Press(Key.Space);
        game.Seconds(0.3);
        Assert.InRange(car.Object.Position.Y, 1.8f, 5);
        game.World.Input.Press(0, new Vector2(20, 20));
        game.Seconds(0.6);
        Assert.InRange(car.Object.Angles.Y, 10, 80);
        Assert.Equal(lap, car.LapTime);
    }
}
