namespace Engine;

/// <summary>Where a line may end: Latin, Cyrillic and Korean writing at blanks, Chinese between any two signs.</summary>
static class LineBreaks
{
    const string NeverFirst = "。，、．：；！？）」』】》〉〕］｝”’…—～·・％℃" + "!?:;,.)]}%";
    const string NeverLast = "（「『【《〈〔［｛“‘￥" + "([{$";

    /// <summary>A blank that may end a line; a no-break space is an ordinary letter.</summary>
    public static bool IsBlank(char character) => character is ' ' or '\t' or '\r' or '\u3000' or '\u200B';

    /// <summary>Whether a new line may begin with this character.</summary>
    public static bool MayBegin(string text, int at)
    {
        var before = text[at - 1];
        var first = text[at];
        if (IsBlank(first))
            return false;
        // French writes a blank before these.
        if (IsBlank(before))
            return first is not ('!' or '?' or ':' or ';');
        if (IsKorean(before) || IsKorean(first))
            return false;
        if (IsSign(before) || IsSign(first))
            return !NeverFirst.Contains(first) && !NeverLast.Contains(before);
        return before is '-' or '–' or '—' && char.IsLetter(first) && at > 1 && char.IsLetter(text[at - 2]);
    }

    static bool IsKorean(char character) =>
        character is >= '\uAC00' and <= '\uD7AF' or >= '\u1100' and <= '\u11FF' or >= '\u3130' and <= '\u318F';

    /// <summary>Chinese signs with their punctuation and wide letters; surrogates are rare signs and pictures.</summary>
    static bool IsSign(char character) =>
        character is >= '\u2E80' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF00' and <= '\uFFEF'
        || char.IsSurrogate(character);
}
