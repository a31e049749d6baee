namespace Zorvane;

/// <summary>Per-language font and spacing settings for texts of several lines.</summary>
public sealed class TMPLocalisedFontAssets
{
    public LocalisedFontSet DefaultFont = new();
    public LocalisedFontSet[] FallbackFontsForLanguage = [];

    public LocalisedFontSet GetFont(string language) =>
        Array.Find(FallbackFontsForLanguage, set => set.Language == language) ?? DefaultFont;
}

public sealed record LocalisedFontSet
{
    public string Language { get; init; } = "";

    /// <summary>The font's name, or "" to keep the label's font.</summary>
    public string Font { get; init; } = "";

    /// <summary>The space left free above the text, in UI units.</summary>
    public float TopMargin { get; init; }

    /// <summary>A multiplier for the font's line spacing.</summary>
    public float LineSpacing { get; init; } = 1;

    /// <summary>The distance by which a text with line breaks moves down, in UI units.</summary>
    public float YOffset { get; init; }
}
