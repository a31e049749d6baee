namespace Zorvane;

/// <summary>
/// A popup that jumps in over a dimmed screen and takes input once it stands. It moves on game time: opened in a paused
/// game, it waits for the game to go on.
/// </summary>
public abstract class BaseZVPopup : AbstractView
{
    static readonly Motion _fadeIn = new(0.3f, Ease.InOutQuad);
    static readonly Motion _jumpIn = new(0.5f, Ease.OutBack);
    static readonly Motion _out = new(0.2f, Ease.InOutQuad);

    CanvasGroup _overlay = null!;
    CanvasGroup _panel = null!;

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
        _panel.Object.ScaleTo(1, _jumpIn with { Done = WhileOpen(OnShowComplete) });
        Services.Sound.SFXChannel.Play(Sounds.swipe_in);
    }

    public override void OnHideStart()
    {
        // It may still be on its way in.
        World.Tweens.Stop(_panel.Object);
        _overlay.FadeTo(0, _out);
        _panel.FadeTo(0, _out);
        _panel.Object.ScaleTo(0, _out with { Done = WhileOpen(OnHideComplete) });
        Services.Sound.SFXChannel.Play(Sounds.swipe_out);
    }
}
