namespace Zorvane.LevelEditor;

/// <summary>Base class of the editor's popups whose backdrop and panel fade in and out.</summary>
public abstract class BaseEditorPopup : EditorOverlay
{
    CanvasGroup _bg = null!;
    CanvasGroup _panel = null!;

    protected virtual float FadeSeconds => 0.2f;

    /// <summary>Seconds by which the panel fades in later than the backdrop.</summary>
    protected virtual float PanelDelay => 0.1f;

    Motion Fade => new(FadeSeconds, Ease.InOutQuad);

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        (_bg, _panel) = (Object.Require<CanvasGroup>("UICanvas/BG"), Object.Require<CanvasGroup>("UICanvas/Panel"));
        _bg.Alpha = _panel.Alpha = 0;
    }

    public override void OnShowStart(SObject? data)
    {
        _bg.FadeTo(1, Fade);
        _panel.FadeTo(1, Fade with { Delay = PanelDelay, Done = IfStillOpen(OnShowComplete) });
    }

    public override void OnHideStart()
    {
        DisableAllInputs();
        World.Tweens.Stop(_bg);
        World.Tweens.Stop(_panel);
        _bg.FadeTo(0, Fade);
        _panel.FadeTo(0, Fade with { Done = OnHideComplete });
    }

    /// <summary>Asks for confirmation, and if it is given runs an action and closes this popup.</summary>
    protected void ConfirmAndClose(string question, Action action) =>
        EditorAreYouSurePopup.Ask(
            question,
            () =>
            {
                action();
                Close();
            }
        );
}
