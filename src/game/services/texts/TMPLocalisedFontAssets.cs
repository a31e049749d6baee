namespace Zorvane;

/// <summary>How titles of several lines are set in each language.</summary>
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

    /// <summary>Empty keeps the label's own.</summary>
    public string Font { get; init; } = "";

    /// <summary>Interface units that stay free above the text.</summary>
    public float TopMargin { get; init; }

    /// <summary>A factor on the font's own distance between lines.</summary>
    public float LineSpacing { get; init; } = 1;

    /// <summary>How far down a text of several lines moves.</summary>
    public float YOffset { get; init; }
}
