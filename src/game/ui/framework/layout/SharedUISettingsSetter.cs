namespace Zorvane;

/// <summary>
/// Applies the shared style (<see cref="SharedUIConfigData"/>) to the text and the button animator on its object.
/// </summary>
public sealed class SharedUISettingsSetter : Component
{
    const float SmallestTextSize = 10;

    public bool IsHeaderText;

    protected override void OnCreated()
    {
        var style = Widgets.Style;
        if (Object.Get<Text>() is { } text)
        {
            text.Font = IsHeaderText ? style.Font : style.BodyFont;
            text.Color = IsHeaderText ? style.HeaderTextColor : style.BodyTextColor;
            text.Size = IsHeaderText ? style.HeaderTextMaxSize : style.BodyTextMaxSize;
            text.MinSize = SmallestTextSize;
        }
        if (Object.Get<ButtonAnimator>() is { } button)
            button.Animation = style.ButtonAnimation;
    }
}
