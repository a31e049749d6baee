namespace Zorvane;

/// <summary>
/// A screen's title, displayed by the text at the child path "TextHolder/Text". Its rectangle shrinks to a short text.
/// </summary>
public sealed class HeaderText : Component
{
    const float MinWidth = 200;
    const float Margins = 76;

    string _previousText = "";
    float? _maxWidth;

    public void SetText(string text)
    {
        _previousText = text;
        var label = Object.Require<Text>("TextHolder/Text");
        label.Value = text;
        if (Object.Rect is not { } rect)
            return;
        _maxWidth ??= rect.SizeDelta.X;
        var width = MathF.Max(label.PreferredSize.X + Margins, MinWidth);
        rect.SizeDelta = rect.SizeDelta with { X = MathF.Min(width, _maxWidth.Value) };
    }

    public string GetText() => _previousText;
}
