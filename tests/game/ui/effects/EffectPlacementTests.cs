/*
 * Checks where effects end up in the world: an attach point is held inside its sprite, and
 * confetti starts where the player pressed and is gone again later. xUnit builds a new instance
 * for each case, so each one gets its own GameWorld and disposes it.
 */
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
        // The sprite is 40 wide around (100, 200), so x is held to 80..120 and y to 180..220: (0,
        // 900) becomes (80, 220). A scale of 0 leaves no width, so x falls to 100. The offset (1,
        // 2) comes on top, unscaled even when mirrored, and z is the sprite's 7, not the 0 passed
        // in.
        point.SetAttachPointInWorldSpace(new Vector3(x, y, 0));
        Assert.True(Vector3.Distance(new Vector3(endX + 1, endY + 2, 7), point.GetWorldPosition()) < 0.001f);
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
