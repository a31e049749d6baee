/*
 * Fades in a question for adults and reports the result to CrossPromotionalToolManager, which
 * decides about the link. The manager copies the template and sets BodyText, OnStarted fades the
 * gate in, and only then does TakeInput connect the controls. An answer or dismissal goes to the
 * manager, whose call to Close fades the gate out and destroys it.
 */
using System.Numerics;

namespace Zorvane;

/// <summary>The gate in front of a link of the page of more games. It is used once, and allows one attempt.</summary>
public sealed class CrossPromotionalParentsGate : Component
{
    static readonly Motion _appear = new(0.2f, Ease.Linear);
    static readonly Motion _vanish = new(0.1f, Ease.Linear);

    [Authored]
    CanvasGroup _canvas = null!;

    [Authored]
    YearPanel _panel = null!;

    [Authored]
    Button _overlayButton = null!;

    bool _isClosing;

    [NotAuthored]
    public string BodyText
    {
        get => _panel.Question.Value;
        set => _panel.Question.Value = value;
    }

    internal static SceneObject Template()
    {
        var gate = new CrossPromotionalParentsGate();
        var canvas = Widgets
            .Canvas("Canvas", ViewLayers.Gate)
            .With(new CanvasGroup { Alpha = 0 })
            .Bind(out gate._canvas);
        canvas.Add(PopupTemplate.Backdrop().With(new Button()).Bind(out gate._overlayButton));
        canvas.Add(YearPanel.Template(questionKey: "").Bind(out gate._panel));
        gate._panel.Object.LocalScale = new Vector3(1.1f);
        return new SceneObject
        {
            gate,
            new BackKeyCatcher { Order = ViewLayers.Gate },
            canvas,
        };
    }

    protected override void OnStarted()
    {
        // Close may come before this call; fading in would then work against the fade-out.
        if (!_isClosing)
            Animate(1, 1, _appear, TakeInput);
    }

    void TakeInput()
    {
        _overlayButton.Clicked.Add(Dismiss);
        _panel.CloseButton.OnClick(Dismiss);
        Object.Require<BackKeyCatcher>().Pressed.Add(Dismiss);
        _panel.Answered.Add(HandleAnswer);
        _panel.TakeInput();
    }

    /// <summary>
    /// The panel's close button, the backdrop and the back key count as a failed answer.
    /// </summary>
    void Dismiss() => HandleAnswer(isAdult: false);

    void HandleAnswer(bool isAdult)
    {
        // The controls stay connected during the fade-out, so a second tap must not reach the
        // manager, which has already dropped this gate.
        if (_isClosing)
            return;
        if (isAdult)
            CrossPromotionalToolManager.Instance?.CompletedParentsGate();
        else
            CrossPromotionalToolManager.Instance?.CloseParentsGate(failed: true);
    }

    public void Close()
    {
        _isClosing = true;
        Animate(0, 0.9f, _vanish, () => Object.Destroy());
    }

    void Animate(float alpha, float scale, Motion motion, Action done)
    {
        _canvas.FadeTo(alpha, motion);
        // Only the scaling carries the callback, so it runs once for the two animations.
        _panel.Object.ScaleTo(scale, motion with { Done = done });
    }
}
