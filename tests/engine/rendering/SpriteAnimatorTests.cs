/*
 * Checks that a SpriteAnimator shows each sprite of a clip for the right number of frames and
 * reports the end of a clip that doesn't loop. The test plays a clip of three sprites, notes the
 * visible one before each of 20 frames and compresses the notes into runs.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class SpriteAnimatorTests : IDisposable
{
    readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(false, "a5 b5 c5 c5", "ended")]
    [InlineData(true, "a5 b5 c5 a5", "")]
    public void Each_sprite_is_shown_for_its_duration(bool loop, string shown, string events)
    {
        var texture = new Texture(1, 1);
        Sprite MakeSprite(string name) =>
            new()
            {
                Name = name,
                Texture = texture,
                Region = new Rect(0, 0, 1, 1),
                Size = Vector2.One,
            };
        var renderer = new SpriteRenderer();
        // At 12 sprites a second and 60 frames a second, a sprite lasts five frames.
        var animator = new SpriteAnimator
        {
            Clips = [new SpriteClip("turn", [MakeSprite("a"), MakeSprite("b"), MakeSprite("c")], 12, loop)],
        };
        animator.Ended.Add(() => _test.Events.Add("ended"));
        _test.World.Add(new SceneObject { renderer, animator });
        _test.Frames(3);

        // An unknown clip leaves the renderer empty and raises no event, since the events are
        // compared at the end.
        animator.Play("none");
        Assert.Null(renderer.Sprite);
        animator.Play("turn");
        var names = "";
        for (var i = 0; i < 20; i++)
        {
            names += renderer.Sprite!.Name;
            _test.Frames(1);
        }
        // Names are one letter long, so five characters are five frames. A sprite changing one
        // frame early would give a4 instead of a5.
        Assert.Equal(
            shown,
            string.Join(" ", names.Chunk(5).Select(run => $"{run[0]}{run.Count(name => name == run[0])}"))
        );
        Assert.Equal(events, _test.TakeEvents());
    }
}
