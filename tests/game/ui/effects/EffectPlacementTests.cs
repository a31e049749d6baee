using System.Numerics;

namespace Zorvane.Tests;

public sealed class EffectPlacementTests : IDisposable
{
    readonly GameWorld _game = new();

    World World => _game.World;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(1, 105, 190, 105, 190)]
    [InlineData(-1, 105, 190, 105, 190)]
    [InlineData(1, 0, 900, 80, 220)]
    [InlineData(0, 105, 190, 100, 190)]
    public void An_attach_point_stays_within_its_sprite(float scaleX, float x, float y, float endX, float endY)
    {
        var point = new AtlasedSpriteAttachPoint { WorldOffset = new Vector2(1, 2) };
        var sprite = new SpriteRenderer
        {
            Sprite = GameService.Resources.Load<Atlas>("toys", "effects")!.Find("Dot"),
            Size = new Vector2(40),
        };
        World.Add(new SceneObject("Sprite", at: new(100, 200, 7)) { sprite, point }).LocalScale = new(scaleX, 1, 1);
        point.SetAttachPointInWorldSpace(new Vector3(x, y, 0));
        Assert.True(Vector3.Distance(new Vector3(endX + 1, endY + 2, 7), point.GetWorldPosition()) < 0.001f);
    }

    [Theory]
    [InlineData("FXCamera", true, 50)]
    [InlineData("FXCamera", false, 20)]
    [InlineData("Other", true, 1)]
    public void An_attached_object_sits_on_its_camera_and_may_follow_it(string tag, bool parent, float x)
    {
        var camera = World.Add(new SceneObject("Camera", at: new(20, 0, 0), tag: tag));
        var thing = World.Add(
            new SceneObject("Thing", at: new(1, 0, 0))
            {
                new AttachToCamera { AttachOnStart = true, Parent = parent },
            }
        );
        _game.Frames(3);
        camera.Position = new Vector3(50, 0, 0);
        Assert.Equal(x, thing.Position.X);
    }

    [Fact]
    public void Moths_swarm_to_their_target_only_after_the_delay_and_for_the_time()
    {
        var (emitter, moths) = (new ParticleEmitter(), new MothParticleSystem());
        World.Add(new SceneObject { emitter, moths });
        var lamp = World.Add(new SceneObject("Lamp", at: new(10, 0, 0)));
        emitter.Emit(Vector3.Zero, Vector3.Zero, lifetime: 20);
        moths.Play(lamp, time: 5, delay: 1);
        _game.Seconds(0.9);
        Assert.Equal(0, emitter.Particles[0].Position.X);
        _game.Seconds(5.2);
        lamp.Position = Vector3.Zero;
        _game.Seconds(0.6);
        Assert.Equal(10, emitter.Particles[0].Position.X, 0.5f);
    }

    [Fact]
    public void A_press_bursts_confetti_there_which_removes_itself()
    {
        var camera = new Camera();
        World.Add(
            new SceneObject("ConfettiCamera", at: new(0, 0, -1000))
            {
                camera,
                new PlayConfetti { confetti = Confetti.Template(0, 10) },
            }
        );
        _game.Frames(1);
        _game.Tap(40, -30);
        Assert.True(
            Vector3.Distance(new Vector3(40, -30, 0), Assert.Single(World.FindAll<Confetti>()).Object.Position) < 0.01f
        );
        _game.Seconds(5);
        Assert.Empty(World.FindAll<Confetti>());
    }
}
