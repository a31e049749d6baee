namespace Zorvane;

/// <summary>
/// A popup that settles over a dimmed screen and takes input from the first moment. It moves on real time, so that it
/// opens and closes in a paused game too.
/// </summary>
public abstract class BaseHalvernPopup : AbstractView
{
    static readonly Motion _in = new(0.2f, Ease.InOutQuad) { RealTime = true };
    static readonly Motion _out = _in with { Seconds = 0.1f };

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
        foreach (var sprite in Object.GetAllBelow<SpriteRenderer>())
        {
            _startSpriteAlpha[sprite] = sprite.Color.A;
            sprite.Color = sprite.Color.WithAlpha(0);
        }
        base.Setup(manager);
    }

    public override void OnShowComplete()
    {
        Services.Sound.SFXChannel.Play(Sounds.swipe_in);
        _overlay.FadeTo(1, _in);
        _panelCanvas?.FadeTo(1, _in);
        foreach (var sprite in Object.GetAllBelow<SpriteRenderer>())
            if (_startSpriteAlpha.TryGetValue(sprite, out var alpha))
                sprite.FadeTo(alpha, _in);
        _panel.ScaleTo(1, _in);
        base.OnShowComplete();
    }

    public override void OnHideStart()
    {
        _overlay.FadeTo(0, _out);
        _panelCanvas?.FadeTo(0, _out);
        foreach (var sprite in Object.GetAllBelow<SpriteRenderer>())
            sprite.FadeTo(0, _out);
        _panel.ScaleTo(0.8f, _out with { Done = WhileOpen(OnHideComplete) });
        Services.Sound.SFXChannel.Play(Sounds.swipe_out);
    }
}
