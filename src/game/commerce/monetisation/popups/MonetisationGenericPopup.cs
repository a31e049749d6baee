/*
 * Shows one message that fades and shrinks into place, waits to be dismissed, then fades out and
 * destroys itself. OnCreated leads the tick button, the backdrop and the back key to Close and
 * hides the object until Show. The owner sets both texts and calls Show; Show and Hide share
 * Animate, which blocks dismissal while a motion runs.
 */
using System.Numerics;

namespace Zorvane;

/// <summary>The monetisation layer's message, with a heading and a text. Each copy is shown once.</summary>
public sealed class MonetisationGenericPopup : Component
{
    [Authored]
    CanvasGroup _overlay = null!;

    [Authored]
    CanvasGroup _panel = null!;

    [Authored]
    Text _headingText = null!;

    [Authored]
    Text _panelText = null!;

    Action? _closedCallback;
    /// <summary>
    /// Set when the appearing motion ends and cleared as a motion starts. Close checks it, so a
    /// second press during the fade can't start another Hide or repeat the callback.
    /// </summary>
    bool _buttonsEnabled;

    internal static SceneObject Template()
    {
        var popup = new MonetisationGenericPopup();
        var panel = PopupTemplate.Panel(
            "Panel",
            440,
            300,
            PopupTemplate.Title("TextPanelBold", UiRect.Box(0, 110, 380, 34)).Bind(out popup._headingText),
            PopupTemplate.Image("Picture", UiRect.Box(0, 48, 164, 82), "unplugged"),
            PopupTemplate.Message("TextPanel", UiRect.Box(0, -28, 380, 64)).Bind(out popup._panelText),
            Widgets.Button("CloseButton", UiRect.Box(0, -96, 62, 62), "tick", color: "leaf"),
            MenuParts.Sprigs()
        );
        return new SceneObject
        {
            UiRect.Fill(),
            popup,
            new BackKeyCatcher { Order = ViewLayers.Monetisation },
            PopupTemplate.Backdrop().With(new Button()).Bind(out popup._overlay),
            panel.Bind(out popup._panel),
        };
    }

    protected override void OnCreated()
    {
        _panel.Object.Require("CloseButton").OnClick(Close);
        _overlay.Object.Require<Button>().Clicked.Add(Close);
        Object.Require<BackKeyCatcher>().Pressed.Add(Close);
        Object.Active = false;
    }

    public void SetHeadingText(string text) => _headingText.Value = text;

    public void SetText(string text) => _panelText.Value = text;

    /// <param name="closedCallback">Called once, when the popup has faded out.</param>
    public void Show(Action? closedCallback)
    {
        _closedCallback = closedCallback;
        // Starts at 1.2 and settles at 1, while Hide goes on to 0.8, so the panel shrinks in both
        // directions.
        _panel.Object.LocalScale = new Vector3(1.2f);
        _panel.Alpha = _overlay.Alpha = 0;
        Object.Active = true;
        Animate(1, 1, MonetisationPopup.ShowMotion, () => _buttonsEnabled = true);
    }

    /// <summary>Hides the popup, unless it is still appearing or already hiding.</summary>
    public void Close()
    {
        if (_buttonsEnabled)
            Hide();
    }

    /// <summary>
    /// Unlike Close, this doesn't check whether the buttons are enabled, so a caller can use it
    /// without waiting for the player.
    /// </summary>
    public void Hide() =>
        Animate(
            0,
            0.8f,
            MonetisationPopup.HideMotion,
            () =>
            {
                // The callback runs while this object still exists. MonetisationPopup uses it to
                // forget this popup, so that the next message can be shown at once.
                _closedCallback?.Invoke();
                Object.Destroy();
            }
        );

    void Animate(float alpha, float scale, Motion motion, Action done)
    {
        _buttonsEnabled = false;
        _overlay.FadeTo(alpha, motion);
        _panel.FadeTo(alpha, motion);
        // Only the scale motion carries the callback. The three share one duration, so a single
        // callback stands for the end of them all.
        _panel.Object.ScaleTo(scale, motion with { Done = done });
    }
}
