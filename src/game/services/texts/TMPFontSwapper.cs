using System.Numerics;

namespace Zorvane;

/// <summary>
/// Applies the current language's font, line spacing and margins to the <see cref="Text"/> on its object, once at the
/// start. Chinese and Korean characters fill the whole line height and need more spacing.
/// </summary>
public sealed class TMPFontSwapper : Component
{
    protected override void OnStarted()
    {
        if (World.Resource<TMPLocalisedFontAssets>("Fonts/LocalisedFonts") is not { } fonts)
            return;
        var set = fonts.GetFont(CMS.Current.GetCurrentLanguage());
        var label = Object.Require<Text>();
        if (set.Font != "")
            label.Font = set.Font;
        label.LineSpacing = set.LineSpacing;
        var rect = Object.Rect!;
        rect.SizeDelta -= new Vector2(0, set.TopMargin);
        // Keep the bottom edge in place.
        rect.AnchoredPosition -= new Vector2(0, set.TopMargin * rect.Pivot.Y);
        if (label.Value.Contains('\n'))
            rect.AnchoredPosition -= new Vector2(0, set.YOffset);
    }
}
