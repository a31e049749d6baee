using System.Globalization;
using System.Text;
using HarfBuzzSharp;

namespace Engine;

/// <summary>
/// A positioned glyph of a <see cref="ShapedText"/>: its font, glyph id, character index and position in ems.
/// </summary>
readonly record struct ShapedGlyph(Font Font, ushort Id, int Character, float X, float Y);

/// <summary>
/// A text shaped as a single unwrapped line. It is measured in ems, so its <see cref="Font"/> caches one instance for
/// all sizes and widths.
/// </summary>
sealed class ShapedText
{
    readonly float[] _ends;
    readonly bool[] _graphemeStarts;

    public ShapedText(Font font, string text)
    {
        _ends = new float[text.Length];
        _graphemeStarts = new bool[text.Length];
        var glyphs = new List<ShapedGlyph>(text.Length);
        // Fonts have no glyph for a tab.
        var shapingText = text.Replace('\t', ' ');
        var x = 0f;
        Font? runFont = null;
        var runScript = Script.Common;
        var runStart = 0;
        for (var at = 0; at < text.Length; )
        {
            var length = StringInfo.GetNextTextElementLength(text.AsSpan(at));
            _graphemeStarts[at] = true;
            if (text[at] is '\n' or '\r')
            {
                EndRun(at);
                runStart = at + length;
                _ends.AsSpan(at, length).Fill(x);
            }
            else
            {
                var grapheme = shapingText.AsSpan(at, length);
                Rune.DecodeFromUtf16(grapheme, out var first, out _);
                // Punctuation uses the font of the preceding word, so that their weights match.
                var graphemeFont =
                    Rune.GetUnicodeCategory(first) == UnicodeCategory.OtherPunctuation
                    && runFont?.Face?.Has(grapheme) == true
                        ? runFont
                        : font.FontFor(grapheme);
                var script = UnicodeFunctions.Default.GetScript(first.Value);
                var anyScript = script == Script.Common || script == Script.Inherited;
                if (graphemeFont != runFont || !anyScript && runScript != Script.Common && script != runScript)
                {
                    EndRun(at);
                    runFont = graphemeFont;
                    runScript = Script.Common;
                }
                if (!anyScript)
                    runScript = script;
            }
            at += length;
        }
        EndRun(text.Length);
        Glyphs = [.. glyphs];

        void EndRun(int end)
        {
            if (end > runStart && runFont?.Face is { } face)
                x = face.Shape(runFont, shapingText, runStart, end - runStart, x, glyphs, _ends);
            runStart = end;
        }
    }

    public ShapedGlyph[] Glyphs { get; }

    /// <summary>Returns the x at which a character starts, in ems. The text's length gives the total width.</summary>
    public float Edge(int character) => character == 0 ? 0 : _ends[character - 1];

    /// <summary>True if a grapheme cluster starts, or the text ends, at this index: a valid caret position.</summary>
    public bool IsGraphemeStart(int character) => character == _graphemeStarts.Length || _graphemeStarts[character];
}
