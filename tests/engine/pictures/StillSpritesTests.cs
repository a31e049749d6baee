/*
 * Checks that sprites merged into one StillSprites component are painted as they were when
 * separate, and that the merged picture follows its parent's position and the group's tint. The
 * vertices painted before the merge serve as the reference for both comparisons.
 */
using System.Numerics;

namespace Engine.Tests;

public class StillSpritesTests
{
    [Fact]
    public void Joined_sprites_look_as_they_did_and_are_tinted_and_moved_together()
    {
        using var test = new TestWorld();
        var world = test.World;
        var sprite = Sprite.Of(new Texture(4, 2));
        var group = new CanvasGroup();
        var scenery = new SceneObject("scenery", at: new(5, 0, 0), scale: 2) { group };
        world.Add(new SceneObject("eye") { new Camera() });
        world.Add(scenery);
        // Position, turn, flip, colour and size vary between the trees, so that losing one of them
        // in the merge shows up in the vertices.
        for (var i = 0; i < 3; i++)
            scenery.Add(
                new SceneObject("tree", at: new(i * 10, i, 0), turn: i * 30)
                {
                    new SpriteRenderer
                    {
                        Sprite = sprite,
                        FlipX = i == 1,
                        Color = new(1, 0.5f, i, 0.5f),
                        Size = i == 2 ? new Vector2(6, 6) : null,
                    },
                }
            );
        // Slicing an array copies it, so the reference stays as it was when later paints change
        // the buffer.
        Vertex[] Seen() => world.Drawing.Paint().Vertices[..world.Drawing.Paint().VertexCount];

        var apart = Seen();
        var joined = scenery.Add<StillSprites>();
        // Iterates over a copy because the loop destroys the children. The renderer is handed over
        // before its tree goes.
        foreach (var tree in scenery.Children.ToArray())
        {
            joined.Add(tree.Get<SpriteRenderer>()!);
            tree.Destroy(atOnce: true);
        }
        AssertSame(apart, Seen());

        scenery.Position += new Vector3(7, 0, 0);
        group.Tint = new Color(0.5f, 1, 1);
        var moved = apart.Select(corner => corner with { Position = corner.Position + new Vector3(7, 0, 0) });
        // Red sits in the lowest byte: the tint of 0.5 takes it from 255 to 128 and leaves the
        // other channels alone.
        AssertSame([.. moved.Select(corner => corner with { Color = corner.Color & 0xFFFFFF00 | 128 })], Seen());
    }

    static void AssertSame(Vertex[] expected, Vertex[] seen)
    {
        // Zip stops at the shorter array, so the count is checked first: three sprites with four
        // corners each.
        Assert.Equal(12, seen.Length);
        foreach (var (one, other) in expected.Zip(seen))
        {
            TestWorld.Near(one.Position, other.Position);
            Assert.Equal((one.TexturePlace, one.Color), (other.TexturePlace, other.Color));
        }
    }
}
