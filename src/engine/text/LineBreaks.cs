namespace Engine;

/// <summary>
/// Line-breaking rules. Latin, Cyrillic and Korean text breaks at spaces, Chinese between ideographs, and hyphenated
/// words after the hyphen.
/// </summary>
static class LineBreaks
{
    const string NeverFirst = "。，、．：；！？）」』】》〉〕］｝”’…—～·・％℃" + "!?:;,.)]}%";
    const string NeverLast = "（「『【《〈〔［｛“‘￥" + "([{$";

    /// <summary>True for whitespace at which a line may break. A no-break space is treated as a letter.</summary>
    public static bool IsBreakingSpace(char character) => character is ' ' or '\t' or '\r' or '\u3000' or '\u200B';

    /// <summary>True if a new line may start with the character at this index.</summary>
    public static bool CanBreakBefore(string text, int index)
    {
        var before = text[index - 1];
        var first = text[index];
        if (IsBreakingSpace(first))
            return false;
        // French puts a space before these punctuation marks.
        if (IsBreakingSpace(before))
            return first is not ('!' or '?' or ':' or ';');
        if (IsKorean(before) || IsKorean(first))
            return false;
        if (IsIdeographic(before) || IsIdeographic(first))
            return !NeverFirst.Contains(first) && !NeverLast.Contains(before);
        return before is '-' or '–' or '—' && char.IsLetter(first) && index > 1 && char.IsLetter(text[index - 2]);
    }

    static bool IsKorean(char character) =>
        character is >= '\uAC00' and <= '\uD7AF' or >= '\u1100' and <= '\u11FF' or >= '\u3130' and <= '\u318F';

    /// <summary>
    /// True for Chinese characters and punctuation, full-width forms, and surrogates (rare ideographs and emoji).
    /// </summary>
    static bool IsIdeographic(char character) =>
        character is >= '\u2E80' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF'
        || char.IsSurrogate(character);
}
