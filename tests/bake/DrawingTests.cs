using System.Numerics;
using Engine;

namespace Bake.Tests;

public sealed class DrawingTests : IDisposable
{
    const string Red = """<rect width="100" height="100" fill="#FF0000"/>""";

    readonly BakeFixture _fixture = new();

    public void Dispose() => _fixture.Dispose();

    [Fact]
    public void EachMarkedGroupBecomesASprite()
    {
        _fixture.WriteSvg("bundles/b/atlases/a/whole.svg", Red);
        _fixture.WriteSvg(
            "bundles/b/atlases/a/sheet.svg",
            """
            <linearGradient id="paint"><stop stop-color="#00FF00"/></linearGradient>
            <g fill="#0000FF" transform="translate(500 500)">
              <g data-sprite="blue" data-box="-10 0 40 20" data-pivot="0 20" data-border="1 2 3 4" transform="scale(9)">
                <rect x="-10" width="40" height="20"/>
              </g>
              <g data-sprite="green" data-box="0 0 10 10" display="none">
                <rect width="10" height="10" fill="url(#paint)"/>
              </g>
            </g>
            """,
            "data-scale='0.5'"
        );
        Assert.True(_fixture.Bake(), _fixture.Report);
        foreach (var (atlas, pixels) in new[] { ("a_1x", 1.5f), ("a_2x", 3f) })
        {
            var sprites = _fixture.Open("b").Load<Atlas>(atlas)!;
            Assert.Equal(3, sprites.Sprites.Count);
            var blue = sprites.Find("blue")!;
            Assert.Equal(new Vector2(20, 10), blue.Size);
            Assert.Equal(new Vector2(0.25f, 0), blue.Pivot);
            Assert.Equal(new Vector4(0.5f, 1, 1.5f, 2), blue.Border);
            Assert.Equal(blue.Size * pixels, blue.Region.Size);
            // Includes the two pixels of padding that repeat the edge.
            AssertFilled(blue, 0xFFFF0000, 2);
            AssertFilled(sprites.Find("green")!, 0xFF00FF00, 2);
            AssertFilled(sprites.Find("whole")!, 0xFF0000FF, 2);
        }
    }

    [Fact]
    public void TransparentPixelsHaveTheColorOfTheirNeighbours()
    {
        _fixture.WriteSvg("bundles/b/textures/dot.svg", """<circle cx="50" cy="50" r="20" fill="#FFC93C"/>""");
        Assert.True(_fixture.Bake(), _fixture.Report);
        var texture = _fixture.Open("b").Load<Texture>("dot_2x")!;
        Assert.Equal((300, 300), (texture.Width, texture.Height));
        Assert.Equal(0x003CC9FFu, Pixel(texture, 0, 0));
        Assert.Equal(0xFF3CC9FF, Pixel(texture, 150, 150));
        var colors = Enumerable.Range(0, 300 * 300).Select(i => Pixel(texture, i % 300, i / 300));
        Assert.All(colors.Distinct(), color => Assert.InRange(color & 0xFF, 0xF0u, 0xFFu));
    }

    [Fact]
    public void ACharacterIsSplitIntoParts()
    {
        _fixture.WriteSvg(
            "bundles/b/characters/hero.svg",
            """
            <g id="hero" data-pivot="50 90">
              <g id="arm" data-pivot="20 50" data-parent="body"><rect x="10" y="40" width="20" height="20"/></g>
              <g id="body" data-pivot="50 60">
                <rect x="30" y="30" width="40" height="40"/>
                <g id="eye" data-pivot="50 40" data-reach="4 2" display="none"><circle cx="50" cy="40" r="5"/></g>
                <rect x="40" y="50" width="20" height="10"/>
              </g>
            </g>
            """,
            "data-scale='0.5'"
        );
        Assert.True(_fixture.Bake(), _fixture.Report);
        var bundle = _fixture.Open("b");
        var parts = bundle.Load<CharacterData>("hero")!.Parts;
        Assert.Equal(
            [("hero", ""), ("body", "hero"), ("arm", "body"), ("eye", "body")],
            parts.Select(part => (part.Name, part.Parent))
        );
        Assert.Equal([new(0, 0), new(0, 15), new(-15, 20), new(0, 25)], parts.Select(part => part.Pivot));
        Assert.Equal([true, true, true, false], parts.Select(part => part.Visible));
        Assert.Equal(new Vector2(2, 1), parts[3].LookRange);
        Assert.Empty(parts[0].Sprites);
        // From back to front: the arm, the body's back, the eye, the body's front.
        Assert.Equal(
            [
                [1, 3],
                [0],
                [2],
            ],
            parts.Skip(1).Select(part => part.Sprites.Select(picture => picture.Order))
        );

        var atlas = bundle.Load<Atlas>("hero_2x")!;
        var front = atlas.Find(parts[1].Sprites[1].Sprite)!;
        // 10 x 5 units, plus at least one transparent pixel on each side.
        Assert.InRange(front.Size.X, 10 + 2 / 1.5f - 0.01f, 10 + 4 / 1.5f);
        Assert.InRange(front.Size.Y, 5 + 2 / 1.5f - 0.01f, 5 + 4 / 1.5f);
        // The sprite's lower edge is at the body's pivot.
        Assert.InRange(front.Pivot.Y * front.Size.Y, 1 / 1.5f - 0.01f, 2 / 1.5f);
    }

    [Fact]
    public void PackedSpritesNeverOverlap()
    {
        var random = new Random(5);
        var sizes = Enumerable.Range(0, 400).Select(_ => (random.Next(4, 300), random.Next(4, 300))).ToArray();
        var (places, pages) = Packer.Pack(sizes, 2048);
        Assert.All(pages, page => Assert.True(page is { Width: <= 2048, Height: <= 2048 }));
        var taken = pages.Select(page => new bool[page.Width, page.Height]).ToArray();
        foreach (var (place, (width, height)) in places.Zip(sizes))
        {
            for (var x = place.X; x < place.X + width; x++)
            {
                for (var y = place.Y; y < place.Y + height; y++)
                {
                    Assert.False(taken[place.Page][x, y]);
                    taken[place.Page][x, y] = true;
                }
            }
        }
        Assert.InRange(taken.Sum(page => page.Length), 1, sizes.Sum(size => size.Item1 * size.Item2) * 1.3);
    }

    static void AssertFilled(Sprite sprite, uint color, int padding)
    {
        var (min, max) = (sprite.Region.Min - new Vector2(padding), sprite.Region.Max + new Vector2(padding));
        for (var y = (int)min.Y; y < max.Y; y++)
        {
            for (var x = (int)min.X; x < max.X; x++)
                Assert.Equal(color, Pixel(sprite.Texture, x, y));
        }
    }

    static uint Pixel(Texture texture, int x, int y) =>
        BitConverter.ToUInt32(texture.Pixels!, (y * texture.Width + x) * 4);
}
