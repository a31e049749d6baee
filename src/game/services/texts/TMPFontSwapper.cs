using System.Numerics;

namespace Zorvane;

/// <summary>Sets the label beside it as the language needs it: Chinese signs fill their line and want more air.</summary>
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
        // The lower edge stays where it is.
        rect.AnchoredPosition -= new Vector2(0, set.TopMargin * rect.Pivot.Y);
        if (label.Value.Contains('\n'))
            rect.AnchoredPosition -= new Vector2(0, set.YOffset);
    }
}
