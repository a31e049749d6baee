/*
 * Checks fonts through the text layouts that use them: kerning, combining marks, fallback fonts
 * and damaged files. Widths are compared to find out which font or spacing was used, and glyph
 * sizes in the cache's texture to tell real glyphs from the missing-character box. The world
 * provides the log that receives font errors, and the temporary folder holds the damaged files.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class FontTests : IDisposable
{
    readonly World _world = new();
    readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_folder, true);
    }

    /// <summary>
    /// Size 100 makes widths read as hundredths of an em, and without wrapping the text's full
    /// length is measured.
    /// </summary>
    static float WidthOf(Font font, string text) =>
        new TextLayout(font)
        {
            Text = text,
            Size = 100,
            Wrap = false,
        }
            .MeasuredSize
            .X;

    [Fact]
    public void Letters_are_kerned_and_marks_join_their_letter()
    {
        var font = Fonts.Comfortaa();

        // AVAVA has the same letters as AAA and VV together, so only closer A-V pairs can make it
        // narrower, here by over 0.05 em.
        Assert.True(WidthOf(font, "AVAVA") < WidthOf(font, "AAA") + WidthOf(font, "VV") - 5);
        Assert.Equal(WidthOf(font, "déjà"), WidthOf(font, "de\u0301ja\u0300"), 0.01f);
    }

    [Theory]
    [InlineData("Ça, œuf, Größe, niño, ação")]
    [InlineData("İstanbul ığdır şeker")]
    [InlineData("Zażółć gęślą jaźń")]
    [InlineData("Съешь ещё йод")]
    [InlineData("方块方塊，“开始”")]
    [InlineData("블록을")]
    public void Every_language_of_the_game_has_its_glyphs(string text)
    {
        var cache = new GlyphCache();
        // The glyph that a font shows for a missing character.
        var box = new TextLayout(Fonts.Comfortaa()) { Text = "方" }
            .Glyphs(cache, 4)[0]
            .UvRect;

        var font = Fonts.Comfortaa(Fonts.Andika(), Fonts.Chinese());
        var glyphs = new TextLayout(font) { Text = text }.Glyphs(cache, 4);

        // One glyph is expected for each char but spaces, so new samples need precomposed accents.
        Assert.Equal(text.Count(letter => letter != ' '), glyphs.Length);
        foreach (var glyph in glyphs)
            Assert.NotEqual(box.Size, glyph.UvRect.Size);
    }

    [Fact]
    public void Punctuation_uses_the_font_of_the_preceding_word()
    {
        var font = Fonts.Comfortaa(Fonts.Chinese());

        // After Korean letters the question mark comes from the fallback font, but alone it comes
        // from the first font.
        Assert.Equal(WidthOf(Fonts.Chinese(), "블록?"), WidthOf(font, "블록?"), 0.01f);
        Assert.NotEqual(WidthOf(Fonts.Chinese(), "?"), WidthOf(font, "?"), 0.01f);
    }

    [Theory]
    [InlineData("nowhere.ttf", -1)]
    [InlineData("empty.ttf", 0)]
    [InlineData("cut.ttf", 3000)]
    [InlineData("half.ttf", 300_000)]
    public void A_damaged_font_is_logged_once_and_draws_nothing(string name, int length)
    {
        var file = Path.Combine(_folder, name);
        // A length of -1 leaves the file missing. The others keep that many leading bytes of a
        // good font.
        if (length >= 0)
            File.WriteAllBytes(file, File.ReadAllBytes(Fonts.AndikaFile)[..length]);
        var lines = new List<string>();
        _world.Log.Written += (level, line) => lines.Add($"{level} {line}");

        var font = new Font(file);
        var layout = new TextLayout(font) { Box = new Vector2(100, 50) };
        // Creating a font and a layout logs nothing yet; the error comes with the first use.
        Assert.Empty(lines);

        foreach (var text in new[] { "Jump over", "the box" })
        {
            layout.Text = text;
            // A new cache each time makes sure the second text asks the font again, and still
            // there must be one log line.
            Assert.Equal(0, layout.Glyphs(new GlyphCache(), 2).Length);
            Assert.Equal(0, layout.MeasuredSize.X);
            Assert.True(layout.Caret(3).Height > 0);
        }

        var line = Assert.Single(lines);
        Assert.StartsWith("Error", line);
        Assert.Contains(file, line);
    }
}
