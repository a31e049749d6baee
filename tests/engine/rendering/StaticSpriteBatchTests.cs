/*
 * Checks that moving sprites into a StaticSpriteBatch leaves the drawn vertices unchanged, and
 * that the batch still obeys its object's position and the canvas group's tint. The vertices drawn
 * before batching are kept and, shifted and recoloured by hand, also give the expected result of
 * the second comparison.
 */
using System.Numerics;

namespace Engine.Tests;

public class StaticSpriteBatchTests
{
    [Fact]
    public void Batched_sprites_look_unchanged_and_are_tinted_and_moved_together()
    {
        using var test = new TestWorld();
        var world = test.World;
        var sprite = Sprite.FromTexture(new Texture(4, 2));
        var group = new CanvasGroup();
        var scenery = new SceneObject("scenery", at: new(5, 0, 0), scale: 2) { group };
        world.Add(new SceneObject("eye") { new Camera() });
        world.Add(scenery);
        for (var i = 0; i < 3; i++)
            scenery.Add(
                new SceneObject("tree", at: new(i * 10, i, 0), angle: i * 30)
                {
                    new SpriteRenderer
                    {
                        // The first tree uses the sprite's own size, the second is flipped, and
                        // the third overrides the size, so the batch has to keep these settings
                        // per sprite.
                        Sprite = sprite,
                        FlipX = i == 1,
                        Color = new(1, 0.5f, i, 0.5f),
                        Size = i == 2 ? new Vector2(6, 6) : null,
                    },
                }
            );
        // The range on the array makes a copy, cut to the vertices in use, so later draw lists
        // can't alter the kept result.
        Vertex[] DrawnVertices() =>
            world.Rendering.BuildDrawList().Vertices[..world.Rendering.BuildDrawList().VertexCount];

        var separate = DrawnVertices();
        var batch = scenery.Add<StaticSpriteBatch>();
        // Destroying a tree changes the children, hence the copy. It happens at once, or the tree
        // would still be drawn beside the batch.
        foreach (var tree in scenery.Children.ToArray())
        {
            batch.Add(tree.Require<SpriteRenderer>());
            tree.Destroy(immediately: true);
        }
        AssertSame(separate, DrawnVertices());

        scenery.Position += new Vector3(7, 0, 0);
        group.Tint = new Color(0.5f, 1, 1);
        var moved = separate.Select(vertex => vertex with { Position = vertex.Position + new Vector3(7, 0, 0) });
        // Halving red turns 255 into 128 in the lowest byte; the mask keeps green, blue and alpha.
        AssertSame(
            [.. moved.Select(vertex => vertex with { Color = vertex.Color & 0xFFFFFF00 | 128 })],
            DrawnVertices()
        );
    }

    static void AssertSame(Vertex[] expected, Vertex[] actual)
    {
        // Guards the loop below, since Zip would silently ignore surplus vertices.
        Assert.Equal(12, actual.Length);
        foreach (var (one, other) in expected.Zip(actual))
        {
            TestWorld.AssertNear(one.Position, other.Position);
            Assert.Equal((one.Uv, one.Color), (other.Uv, other.Color));
        }
    }
}
