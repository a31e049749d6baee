/*
 * Checks how glyphs are rasterised into the cache's textures and placed on screen. A test lays out
 * a text and asks for its glyphs at a number of pixels per unit, then compares each quad's area
 * with its texture rectangle or pixels. NextFrame marks the passing of a frame, on which both the
 * reuse of glyphs at changing sizes and the eviction of pages depend. The world is created before
 * and disposed after each test.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class GlyphCacheTests : IDisposable
{
    readonly World _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The uneven box width puts centred text at fractional positions, so glyphs meet whole pixels
    /// only if they are snapped to them.
    /// </summary>
    static TextLayout Layout(string text, float size = 20) =>
        new(Fonts.Andika())
        {
            Text = text,
            Size = size,
            Box = new Vector2(301.3f, 50),
            Horizontal = HorizontalAlign.Center,
        };

    /// <summary>Returns a glyph's alpha at a position given as fractions from its lower left.</summary>
    static int AlphaAt(GlyphQuad glyph, float x, float y)
    {
        var column = (int)((glyph.UvRect.X + x * glyph.UvRect.Width) * glyph.Texture.Width);
        // Texture coordinates count from the bottom but pixel rows from the top, hence the 1
        // minus. A pixel has four bytes with alpha last, hence the * 4 + 3 below.
        var row = (int)((1 - glyph.UvRect.Y - y * glyph.UvRect.Height) * glyph.Texture.Height);
        return glyph.Texture.Pixels![(row * glyph.Texture.Width + column) * 4 + 3];
    }

    [Fact]
    public void A_glyph_is_upright_and_at_its_letter_s_position()
    {
        var layout = Layout("L", 100);

        var letter = layout.Glyphs(new GlyphCache(), 2)[0];

        // The first point lies on the foot of the L, the second in the empty space at its upper
        // right. A flipped or mirrored glyph fails at least one of them.
        Assert.Equal(255, AlphaAt(letter, 0.5f, 0.07f));
        Assert.Equal(0, AlphaAt(letter, 0.7f, 0.7f));
        Assert.Equal(layout.Lines[0].Baseline, letter.Area.Y, 2f);
        Assert.InRange(letter.Area.Center.X, 145, 156);
        Assert.InRange(letter.Area.Height, 70, 76);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(1.8947f)]
    [InlineData(2.842f)]
    public void At_a_steady_size_glyph_texels_match_screen_pixels(float pixelsPerUnit)
    {
        foreach (var glyph in Layout("Jump, Tom!").Glyphs(new GlyphCache(), pixelsPerUnit, 0.1f))
        {
            // In pixels, the corner must be a whole number and the size must equal the texel
            // count, or the texture would be resampled and look blurred.
            var corner = glyph.Area.Min * pixelsPerUnit;
            Assert.Equal(MathF.Round(corner.X), corner.X, 0.01f);
            Assert.Equal(MathF.Round(corner.Y), corner.Y, 0.01f);
            Assert.Equal(glyph.UvRect.Width * glyph.Texture.Width, glyph.Area.Width * pixelsPerUnit, 0.01f);
            Assert.Equal(glyph.UvRect.Height * glyph.Texture.Height, glyph.Area.Height * pixelsPerUnit, 0.01f);
        }
    }

    [Fact]
    public void Outlines_are_drawn_before_all_letters_and_surround_them()
    {
        var glyphs = Layout("box").Glyphs(new GlyphCache(), 2, 0.1f);

        Assert.Equal(6, glyphs.Length);
        for (var i = 0; i < 3; i++)
        {
            Assert.True(glyphs[i].IsOutline);
            Assert.False(glyphs[i + 3].IsOutline);
            // An outline of 0.1 em at size 20 is 2 units wide. It moves the left edge by about 2
            // and adds about 4 to the height; the ranges allow for rounding to half-unit pixels.
            Assert.InRange(glyphs[i + 3].Area.X - glyphs[i].Area.X, 1.4f, 2.6f);
            Assert.InRange(glyphs[i].Area.Height - glyphs[i + 3].Area.Height, 3, 5);
        }
    }

    [Fact]
    public void A_growing_text_is_rasterised_rarely_and_is_sharp_once_it_stops()
    {
        var cache = new GlyphCache();
        var layout = Layout("o");
        Assert.Equal(0, layout.Glyphs(cache, 0).Length);
        var texture = layout.Glyphs(cache, 0.1f)[0].Texture;
        var before = texture.Version;

        for (var frame = 1; frame <= 60; frame++)
        {
            cache.NextFrame();
            // The width is in layout units, so it should hardly change while the scale grows from
            // 0.1 to 3.1. The first 20 frames aren't checked, as a glyph of a few pixels is too
            // coarse.
            var size = layout.Glyphs(cache, 0.1f + frame * 0.05f)[0].Area.Width;
            if (frame > 20)
                Assert.InRange(size, 10, 14);
        }
        // Version counts the texture's changes: at least one, but far fewer than the 60 frames.
        Assert.InRange(texture.Version - before, 1, 10);

        // This repeats the last frame's scale, so the text counts as at rest and must get texels
        // that match the pixels.
        var atRest = layout.Glyphs(cache, 3.1f)[0];
        Assert.Equal(atRest.UvRect.Width * texture.Width, atRest.Area.Width * 3.1f, 0.01f);
    }

    [Fact]
    public void Unused_pages_are_evicted_and_their_glyphs_rasterised_again_on_demand()
    {
        const string letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
        var cache = new GlyphCache(maxPages: 2);
        var shown = Layout("box");
        shown.Glyphs(cache, 2);
        // More glyphs than fit on two pages, all used in one frame.
        var hidden = Layout(letters, 300);
        var textures = new HashSet<Texture>();
        foreach (var glyph in hidden.Glyphs(cache, 1))
            textures.Add(glyph.Texture);
        // The limit of two pages gives way when one frame needs more, since a page in use must not
        // be destroyed.
        Assert.True(textures.Count > 2);
        Assert.All(textures, texture => Assert.True(texture.Exists()));

        for (var frame = 0; frame < 20; frame++)
        {
            cache.NextFrame();
            // A new size in each frame forces new glyphs and so presses for space, while "box" is
            // requested every time and must keep its page.
            Layout(letters, 100 + frame).Glyphs(cache, 1);
            foreach (var glyph in shown.Glyphs(cache, 2))
                Assert.True(glyph.Texture.Exists());
        }

        // All but one of the large text's pages must be gone. Asking for that text again must then
        // bring textures that exist.
        Assert.Single(textures, texture => texture.Exists());
        foreach (var glyph in hidden.Glyphs(cache, 1))
            Assert.True(glyph.Texture.Exists());
    }
}
