using System.Globalization;
using System.Text;
using HarfBuzzSharp;

namespace Engine;

/// <summary>A glyph on an endless line: its font, its character in the text, and its place in ems.</summary>
readonly record struct ShapedGlyph(Font Font, ushort Id, int Character, float X, float Y);

/// <summary>
/// A text as one endless line, measured in ems, so that it serves every size and width. Kept by its <see cref="Font"/>.
/// </summary>
sealed class ShapedText
{
    readonly float[] _ends;
    readonly bool[] _letterStarts;

    public ShapedText(Font font, string text)
    {
        _ends = new float[text.Length];
        _letterStarts = new bool[text.Length];
        var glyphs = new List<ShapedGlyph>(text.Length);
        // Fonts have no picture of a tab.
        var written = text.Replace('\t', ' ');
        var x = 0f;
        Font? runFont = null;
        var runScript = Script.Common;
        var runStart = 0;
        for (var at = 0; at < text.Length; )
        {
            var length = StringInfo.GetNextTextElementLength(text.AsSpan(at));
            _letterStarts[at] = true;
            if (text[at] is '\n' or '\r')
            {
                EndRun(at);
                runStart = at + length;
                _ends.AsSpan(at, length).Fill(x);
            }
            else
            {
                var letter = written.AsSpan(at, length);
                Rune.DecodeFromUtf16(letter, out var first, out _);
                // A question mark is as bold as the word before it, whichever font that word needed.
                var letterFont =
                    Rune.GetUnicodeCategory(first) == UnicodeCategory.OtherPunctuation
                    && runFont?.Face?.Has(letter) == true
                        ? runFont
                        : font.FontFor(letter);
                var script = UnicodeFunctions.Default.GetScript(first.Value);
                var anyScript = script == Script.Common || script == Script.Inherited;
                if (letterFont != runFont || !anyScript && runScript != Script.Common && script != runScript)
                {
                    EndRun(at);
                    runFont = letterFont;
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
                x = face.Shape(runFont, written, runStart, end - runStart, x, glyphs, _ends);
            runStart = end;
        }
    }

    public ShapedGlyph[] Glyphs { get; }

    /// <summary>Where a character begins; the text's length gives the end of it all.</summary>
    public float Edge(int character) => character == 0 ? 0 : _ends[character - 1];

    /// <summary>Whether a caret may stand before a character: not inside a letter with its marks.</summary>
    public bool IsLetterStart(int character) => character == _letterStarts.Length || _letterStarts[character];
}
