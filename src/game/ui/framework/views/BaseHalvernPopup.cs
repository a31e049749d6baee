namespace Zorvane;

/// <summary>
/// Base class of popups that fade in over a dimmed backdrop and accept input immediately. They animate on real time, so
/// they also open and close in a paused game. The template's canvas must be named "Canvas".
/// </summary>
public abstract class BaseHalvernPopup : AbstractView
{
    static readonly Motion _showMotion = new(0.2f, Ease.InOutQuad) { RealTime = true };
    static readonly Motion _hideMotion = _showMotion with { Seconds = 0.1f };

    readonly Dictionary<SpriteRenderer, float> _startSpriteAlpha = [];
    CanvasGroup _overlay = null!;
    SceneObject _panel = null!;
    CanvasGroup? _panelCanvas;

    public override void Setup(ViewManagerBase manager)
    {
        _overlay = Object.Require<CanvasGroup>("Canvas/Overlay");
        _overlay.Alpha = 0;
        _panel = Object.Require("Canvas/SafeArea/Panel");
        _panel.LocalScale = new(1.2f);
        _panelCanvas = _panel.Get<CanvasGroup>();
        _panelCanvas?.Alpha = 0;
        foreach (var sprite in Object.GetAllInChildren<SpriteRenderer>())
        {
            _startSpriteAlpha[sprite] = sprite.Color.A;
            sprite.Color = sprite.Color.WithAlpha(0);
        }
        base.Setup(manager);
    }

    public override void OnShowComplete()
    {
        Services.Sound.SFXChannel.Play(Sounds.swipe_in);
        _overlay.FadeTo(1, _showMotion);
        _panelCanvas?.FadeTo(1, _showMotion);
        foreach (var sprite in Object.GetAllInChildren<SpriteRenderer>())
            if (_startSpriteAlpha.TryGetValue(sprite, out var alpha))
                sprite.FadeTo(alpha, _showMotion);
        _panel.ScaleTo(1, _showMotion);
        base.OnShowComplete();
    }

    public override void OnHideStart()
    {
        _overlay.FadeTo(0, _hideMotion);
        _panelCanvas?.FadeTo(0, _hideMotion);
        foreach (var sprite in Object.GetAllInChildren<SpriteRenderer>())
            sprite.FadeTo(0, _hideMotion);
        _panel.ScaleTo(0.8f, _hideMotion with { Done = IfStillOpen(OnHideComplete) });
        Services.Sound.SFXChannel.Play(Sounds.swipe_out);
    }
}
