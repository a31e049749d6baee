namespace Zorvane;

/// <summary>
/// Fades and scales a popup's "Canvas/Overlay" and "Canvas/SafeArea/Panel" in and out on real time. Creating it hides
/// them.
/// </summary>
sealed class PopupFade
{
    static readonly Motion _showMotion = new(0.2f, Ease.InOutQuad) { RealTime = true };
    static readonly Motion _hideMotion = _showMotion with { Seconds = 0.1f };

    readonly Dictionary<SpriteRenderer, float> _startSpriteAlpha = [];
    readonly SceneObject _popup;
    readonly CanvasGroup _overlay;
    readonly SceneObject _panel;
    readonly CanvasGroup? _panelCanvas;

    public PopupFade(SceneObject popup)
    {
        _popup = popup;
        _overlay = popup.Require<CanvasGroup>("Canvas/Overlay");
        _overlay.Alpha = 0;
        _panel = popup.Require("Canvas/SafeArea/Panel");
        _panel.LocalScale = new(1.2f);
        _panelCanvas = _panel.Get<CanvasGroup>();
        _panelCanvas?.Alpha = 0;
        foreach (var sprite in popup.GetAllInChildren<SpriteRenderer>())
        {
            _startSpriteAlpha[sprite] = sprite.Color.A;
            sprite.Color = sprite.Color.WithAlpha(0);
        }
    }

    /// <param name="fadeSeconds">The length of the backdrop's and the panel's fade.</param>
    public void Show(float fadeSeconds)
    {
        var fade = _showMotion with { Seconds = fadeSeconds };
        _overlay.FadeTo(1, fade);
        _panelCanvas?.FadeTo(1, fade);
        foreach (var sprite in _popup.GetAllInChildren<SpriteRenderer>())
            if (_startSpriteAlpha.TryGetValue(sprite, out var alpha))
                sprite.FadeTo(alpha, _showMotion);
        _panel.ScaleTo(1, _showMotion);
    }

    public void Hide(Action done)
    {
        _overlay.FadeTo(0, _hideMotion);
        _panelCanvas?.FadeTo(0, _hideMotion);
        foreach (var sprite in _popup.GetAllInChildren<SpriteRenderer>())
            sprite.FadeTo(0, _hideMotion);
        _panel.ScaleTo(0.8f, _hideMotion with { Done = done });
    }
}
