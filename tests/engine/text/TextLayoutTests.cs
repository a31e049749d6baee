/*
 * Checks line breaking, shrinking, alignment, spacing and carets of text layouts. The tests set a
 * layout's properties, read results such as Lines, MeasuredSize or FittedSize, and may then change
 * a property and read again, so results must follow the current settings. LinesOf turns the line
 * ranges back into strings for comparison. Coordinates have y pointing up, so later lines have
 * lower baselines.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class TextLayoutTests : IDisposable
{
    readonly World _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// A line's range leaves out the newline, and also the spaces where it was wrapped, so these
    /// don't appear in the result.
    /// </summary>
    static string[] LinesOf(TextLayout layout)
    {
        var lines = new List<string>();
        foreach (var line in layout.Lines)
            lines.Add(layout.Text[line.Start..line.End]);
        return [.. lines];
    }

    // Chinese characters are one em wide, so a box of 50 holds five at size 10.
    [Theory]
    [InlineData("把方块拖到这里", 50, "把方块拖到|这里")]
    [InlineData("把方块拖到，这里", 50, "把方块拖|到，这里")]
    [InlineData("把方块拖（到）这里", 50, "把方块拖|（到）这里")]
    [InlineData("我们跳——再跳", 40, "我们|跳——再|跳")]
    [InlineData("第12关 OK", 25, "第12|关|OK")]
    [InlineData("블록을 여기로 끌어다", 45, "블록을|여기로|끌어다")]
    [InlineData("jump over  the box", 38, "jump|over|the box")]
    [InlineData("a well-known trick", 42, "a well-|known|trick")]
    [InlineData("Tu viens ?", 42, "Tu|viens ?")]
    [InlineData("Hey Tom\u00A0hop", 46, "Hey|Tom\u00A0hop")]
    [InlineData("one\ntwo\r\n\nthree\n", 100, "one|two||three|")]
    [InlineData("", 100, "")]
    public void Lines_break_where_the_language_allows(string text, float width, string expected)
    {
        // In the second case 到 would fit as the fifth character, but the comma after it must not
        // start a line, so both move down. An opening bracket likewise must not end a line. A
        // final newline adds an empty line, and an empty text still has one line.
        var layout = new TextLayout(Fonts.Chinese())
        {
            Text = text,
            Size = 10,
            Box = new Vector2(width, 100),
        };

        Assert.Equal(expected.Split('|'), LinesOf(layout));
    }

    [Fact]
    public void A_word_wider_than_the_box_breaks_between_letters_but_never_before_a_combining_mark()
    {
        const string accented = "e\u0301";
        var layout = new TextLayout(Fonts.Andika())
        {
            Text = string.Concat(Enumerable.Repeat(accented, 30)),
            Size = 10,
            Box = new Vector2(40, 100),
        };

        var lines = LinesOf(layout);

        Assert.True(lines.Length > 1);
        // Each accented letter is two chars. A line starting with a bare accent would mean that a
        // pair was split, and joining the lines shows that no char was lost.
        Assert.All(lines, line => Assert.StartsWith(accented, line));
        Assert.Equal(layout.Text, string.Concat(lines));

        // Even without any width, a line takes at least one letter with its mark, so 30 pairs give
        // 30 lines.
        layout.Box = new Vector2(0, 0);
        Assert.Equal(30, layout.Lines.Length);
    }

    [Theory]
    [InlineData("Drag the extraordinary tiles into the slots below", 90, 40)]
    [InlineData("Extraordinary", 50, 100)]
    [InlineData("one\ntwo\nthree\nfour", 200, 30)]
    public void A_text_shrinks_just_enough_to_fit_without_breaking_a_word(string text, float width, float height)
    {
        var layout = new TextLayout(Fonts.Comfortaa())
        {
            Text = text,
            Size = 60,
            MinSize = 5,
            Box = new Vector2(width, height),
        };
        var fitted = layout.FittedSize;

        // The range excludes both the minimum of 5 and the full size of 60, so the result comes
        // from the fitting itself.
        Assert.InRange(fitted, 5.5f, 59);
        Assert.True(IsWhole());

        // A minimum of 0 turns shrinking off, so the text is laid out at exactly this size. Half a
        // unit more than the fitted size must already overflow or break a word.
        layout.MinSize = 0;
        layout.Size = fitted + 0.5f;
        Assert.False(IsWhole());

        // Measuring alone isn't enough, as a word broken in two could still fit the box. The
        // pieces between spaces and line ends must equal the words of the text.
        bool IsWhole() =>
            layout.MeasuredSize.X <= width + 0.1f
            && layout.MeasuredSize.Y <= height + 0.1f
            && LinesOf(layout).SelectMany(line => line.Split(' ')).SequenceEqual(text.Split([' ', '\n']));
    }

    [Fact]
    public void A_text_fits_a_box_of_its_measured_width()
    {
        var layout = new TextLayout(Fonts.Andika()) { Size = 13.7f, Wrap = false };
        foreach (var text in new[] { "Jump over the box", "Съешь ещё мягких булок", "a b c d e f g h i j k l m n o p" })
        {
            layout.Wrap = false;
            layout.Text = text;
            // The box gets the width measured without wrapping. Turning wrapping on must then not
            // break the line through a rounding difference.
            layout.Box = layout.MeasuredSize;
            layout.Wrap = true;

            Assert.Equal([text], LinesOf(layout));
        }
    }

    [Theory]
    [InlineData(HorizontalAlign.Left, VerticalAlign.Top, 0, 100)]
    [InlineData(HorizontalAlign.Center, VerticalAlign.Middle, 85, 65)]
    [InlineData(HorizontalAlign.Right, VerticalAlign.Bottom, 170, 30)]
    public void A_text_is_aligned_in_its_box(HorizontalAlign across, VerticalAlign up, float left, float top)
    {
        var font = Fonts.Chinese();
        // Makes the line exactly 30 units high. The two characters are 2 * size wide and the
        // trailing spaces don't count, so 170 units stay free across and 70 upwards. Centring
        // therefore gives a left edge of 85 and a top of 100 - 35 = 65.
        var size = 30 / (font.Ascent + font.Descent);
        var layout = new TextLayout(font)
        {
            Text = "方块  ",
            Size = size,
            Box = new Vector2(170 + 2 * size, 100),
            Horizontal = across,
            Vertical = up,
        };

        var line = layout.Lines[0];

        Assert.Equal(left, line.X, 0.01f);
        Assert.Equal(top, line.Baseline + font.Ascent * size, 0.01f);
    }

    [Fact]
    public void Line_spacing_scales_the_distance_between_baselines()
    {
        var font = Fonts.Andika();
        var layout = new TextLayout(font)
        {
            Text = "one\ntwo",
            Size = 20,
            Wrap = false,
            LineSpacing = 0.5f,
        };

        // Half of the line height at size 20 is LineHeight * 10. The total height is one full line
        // plus that single distance.
        Assert.Equal(font.LineHeight * 10, layout.Lines[0].Baseline - layout.Lines[1].Baseline, 0.01f);
        Assert.Equal((font.Ascent + font.Descent) * 20 + font.LineHeight * 10, layout.MeasuredSize.Y, 0.01f);
    }

    [Fact]
    public void Caret_positions_and_character_indices_convert_both_ways()
    {
        var layout = new TextLayout(Fonts.Comfortaa(Fonts.Chinese()))
        {
            Text = "Ae\u0301 fi\n字 b",
            Size = 20,
            Box = new Vector2(200, 80),
        };
        // Before A, é (two chars), the space, f, i, the newline, 字, the space and b, and at the end.
        int[] indices = [0, 1, 3, 4, 5, 6, 7, 8, 9, 10];

        var last = new Vector2(-1, 100);
        // Index 2 is left out because it lies between e and its accent, where no caret may stand.
        foreach (var index in indices)
        {
            var caret = layout.Caret(index);
            // Moving on means further right or on a lower line. The start value of (-1, 100) lets
            // the first caret pass.
            Assert.True(caret.X > last.X || caret.Y < last.Y, $"The caret at {index} doesn't move on.");
            // A point just right or left of a caret must both lead back to the same index.
            Assert.Equal(index, layout.CharacterAt(caret.Center + new Vector2(0.4f, 0)));
            Assert.Equal(index, layout.CharacterAt(caret.Center - new Vector2(0.4f, 0)));
            last = caret.Min;
        }

        // Points outside go to the nearest line and its nearest end: above right to the newline at
        // 6, below left to 字 at 7.
        Assert.Equal(6, layout.CharacterAt(new Vector2(500, 500)));
        Assert.Equal(7, layout.CharacterAt(new Vector2(-500, -500)));
    }

    [Fact]
    public void Showing_an_unchanged_text_allocates_nothing()
    {
        var font = Fonts.Andika();
        var cache = new GlyphCache();
        var layout = new TextLayout(font);
        // These frames fill the cache and the layout's buffers, so the measured ones show the
        // steady state.
        Show(10);

        Assert.Equal(0, Allocations.Measure(() => Show(200)));

        void Show(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                cache.NextFrame();
                // Assigning equal values again, as a caller may do every frame, must not cause
                // work that allocates.
                layout.Text = "Jump over the box";
                layout.Font = font;
                layout.Size = 20;
                layout.MinSize = 5;
                layout.Box = new Vector2(100, 30);
                layout.Horizontal = HorizontalAlign.Center;
                layout.Glyphs(cache, 2, 0.1f);
            }
        }
    }
}
