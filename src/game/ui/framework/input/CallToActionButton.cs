namespace Zorvane;

/// <summary>Keeps its child "Button" hidden until it is asked to come.</summary>
public sealed class CallToActionButton : Component
{
    const float Seconds = 0.5f;

    Drawable Picture => Object.Require<Drawable>("Button");

    protected override void OnCreated() => Picture.Color = Color.Clear;

    public void Show() => Picture.FadeTo(1, new Motion(Seconds, Ease.Linear));
}
