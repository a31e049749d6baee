namespace Zorvane;

/// <summary>Gives the text and the button on its object the style that all screens share.</summary>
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
            text.SmallestSize = SmallestTextSize;
        }
        if (Object.Get<ButtonAnimator>() is { } button)
            button.Animation = style.ButtonAnimation;
    }
}
