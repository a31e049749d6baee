namespace Zorvane;

/// <summary>Keeps its child "Button" transparent until <see cref="Show"/> fades it in.</summary>
public sealed class CallToActionButton : Component
{
    const float FadeSeconds = 0.5f;

    Drawable Graphic => Object.Require<Drawable>("Button");

    protected override void OnCreated() => Graphic.Color = Color.Clear;

    public void Show() => Graphic.FadeTo(1, new Motion(FadeSeconds, Ease.Linear));
}
