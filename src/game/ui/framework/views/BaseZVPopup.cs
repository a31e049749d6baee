namespace Zorvane;

/// <summary>
/// Base class of popups that scale in over a dimmed backdrop and accept input once that has finished. They animate on
/// game time, so in a paused game they wait until it resumes. <c>PopupTemplate.Create</c> builds what they animate.
/// </summary>
public abstract class BaseZVPopup : AbstractView
{
    static readonly Motion _fadeIn = new(0.3f, Ease.InOutQuad);
    static readonly Motion _scaleIn = new(0.5f, Ease.OutBack);
    static readonly Motion _hideMotion = new(0.2f, Ease.InOutQuad);

    CanvasGroup _overlay = null!;
    CanvasGroup _panel = null!;

    public override BackKeyRule BackKey => BackKeyRule.Closes;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _overlay = Object.Require<CanvasGroup>("UICanvas/Overlay");
        _panel = Object.Require<CanvasGroup>("UICanvas/SafeArea/Panel");
        _overlay.Alpha = _panel.Alpha = 0;
        _panel.Object.LocalScale = default;
    }

    public override void OnShowStart(SObject? data)
    {
        _overlay.FadeTo(1, _fadeIn);
        _panel.FadeTo(1, _fadeIn);
        _panel.Object.ScaleTo(1, _scaleIn with { Done = IfStillOpen(OnShowComplete) });
        Services.Sound.SFXChannel.Play(Sounds.swipe_in);
    }

    public override void OnHideStart()
    {
        // The show animation may still be running.
        World.Tweens.Stop(_panel.Object);
        _overlay.FadeTo(0, _hideMotion);
        _panel.FadeTo(0, _hideMotion);
        _panel.Object.ScaleTo(0, _hideMotion with { Done = IfStillOpen(OnHideComplete) });
        Services.Sound.SFXChannel.Play(Sounds.swipe_out);
    }
}
