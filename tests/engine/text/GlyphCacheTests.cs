using System.Numerics;
using Xunit;

namespace Engine.Tests;

public sealed class GlyphCacheTests : IDisposable
{
    readonly World _world = new();

    public void Dispose() => _world.Dispose();

    static TextLayout Layout(string text, float size = 20) =>
        new(Fonts.Andika())
        {
            Text = text,
            Size = size,
            Box = new Vector2(301.3f, 50),
            Horizontal = HorizontalAlign.Center,
        };

    /// <summary>The opacity of a glyph at a place counted in shares from its lower left.</summary>
    static int Ink(GlyphQuad glyph, float x, float y)
    {
        var column = (int)((glyph.Part.X + x * glyph.Part.Width) * glyph.Texture.Width);
        var row = (int)((1 - glyph.Part.Y - y * glyph.Part.Height) * glyph.Texture.Height);
        return glyph.Texture.Pixels![(row * glyph.Texture.Width + column) * 4 + 3];
    }

    [Fact]
    public void A_glyph_shows_the_right_way_up_where_its_letter_stands()
    {
        var layout = Layout("L", 100);

        var letter = layout.Glyphs(new GlyphCache(), 2)[0];

        Assert.Equal(255, Ink(letter, 0.5f, 0.07f));
        Assert.Equal(0, Ink(letter, 0.7f, 0.7f));
        Assert.Equal(layout.Lines[0].Baseline, letter.Area.Y, 2f);
        Assert.InRange(letter.Area.Center.X, 145, 156);
        Assert.InRange(letter.Area.Height, 70, 76);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(1.8947f)]
    [InlineData(2.842f)]
    public void A_text_at_rest_shows_its_glyphs_pixel_for_pixel(float pixelsPerUnit)
    {
        foreach (var glyph in Layout("Jump, Tom!").Glyphs(new GlyphCache(), pixelsPerUnit, 0.1f))
        {
            var corner = glyph.Area.Min * pixelsPerUnit;
            Assert.Equal(MathF.Round(corner.X), corner.X, 0.01f);
            Assert.Equal(MathF.Round(corner.Y), corner.Y, 0.01f);
            Assert.Equal(glyph.Part.Width * glyph.Texture.Width, glyph.Area.Width * pixelsPerUnit, 0.01f);
            Assert.Equal(glyph.Part.Height * glyph.Texture.Height, glyph.Area.Height * pixelsPerUnit, 0.01f);
        }
    }

    [Fact]
    public void Outlines_lie_below_all_letters_and_reach_around_them()
    {
        var glyphs = Layout("box").Glyphs(new GlyphCache(), 2, 0.1f);

        Assert.Equal(6, glyphs.Length);
        for (var i = 0; i < 3; i++)
        {
            Assert.True(glyphs[i].IsOutline);
            Assert.False(glyphs[i + 3].IsOutline);
            Assert.InRange(glyphs[i + 3].Area.X - glyphs[i].Area.X, 1.4f, 2.6f);
            Assert.InRange(glyphs[i].Area.Height - glyphs[i + 3].Area.Height, 3, 5);
        }
    }

    [Fact]
    public void A_text_that_grows_is_drawn_anew_only_now_and_then_and_sharp_in_the_end()
    {
        var cache = new GlyphCache();
        var layout = Layout("o");
        Assert.Equal(0, layout.Glyphs(cache, 0).Length);
        var texture = layout.Glyphs(cache, 0.1f)[0].Texture;
        var before = texture.Version;

        for (var frame = 1; frame <= 60; frame++)
        {
            cache.NextFrame();
            var size = layout.Glyphs(cache, 0.1f + frame * 0.05f)[0].Area.Width;
            if (frame > 20)
                Assert.InRange(size, 10, 14);
        }
        Assert.InRange(texture.Version - before, 1, 10);

        var atRest = layout.Glyphs(cache, 3.1f)[0];
        Assert.Equal(atRest.Part.Width * texture.Width, atRest.Area.Width * 3.1f, 0.01f);
    }

    [Fact]
    public void Full_textures_go_when_nothing_shows_them_and_come_back_when_asked()
    {
        const string letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
        var cache = new GlyphCache(mostPages: 2);
        var shown = Layout("box");
        shown.Glyphs(cache, 2);
        // More than two textures hold, but all in one frame.
        var hidden = Layout(letters, 300);
        var textures = new HashSet<Texture>();
        foreach (var glyph in hidden.Glyphs(cache, 1))
            textures.Add(glyph.Texture);
        Assert.True(textures.Count > 2);
        Assert.All(textures, texture => Assert.True(texture.Exists()));

        for (var frame = 0; frame < 20; frame++)
        {
            cache.NextFrame();
            Layout(letters, 100 + frame).Glyphs(cache, 1);
            foreach (var glyph in shown.Glyphs(cache, 2))
                Assert.True(glyph.Texture.Exists());
        }

        Assert.Single(textures, texture => texture.Exists());
        foreach (var glyph in hidden.Glyphs(cache, 1))
            Assert.True(glyph.Texture.Exists());
    }
}
