namespace Zorvane;

/// <summary>
/// Base class of popups that fade in over a dimmed backdrop and accept input immediately. They animate on real time, so
/// they also open and close in a paused game. <c>PopupTemplate.Create</c> builds what they animate.
/// </summary>
public abstract class BaseHalvernPopup : AbstractView
{
    const float FadeSeconds = 0.2f;

    PopupFade _fade = null!;

    public override BackKeyRule BackKey => BackKeyRule.Closes;

    public override void Setup(ViewManagerBase manager)
    {
        _fade = new PopupFade(Object);
        base.Setup(manager);
    }

    public override void OnShowComplete()
    {
        Services.Sound.SFXChannel.Play(Sounds.swipe_in);
        _fade.Show(FadeSeconds);
        base.OnShowComplete();
    }

    public override void OnHideStart()
    {
        DisableAllInputs();
        _fade.Hide(IfStillOpen(OnHideComplete));
        Services.Sound.SFXChannel.Play(Sounds.swipe_out);
    }
}
