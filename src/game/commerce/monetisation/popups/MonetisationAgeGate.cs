namespace Zorvane;

/// <summary>
/// The monetisation layer's own year-of-birth gate, for use inside any canvas. It only calls back: its owner closes it.
/// </summary>
public sealed class MonetisationAgeGate : Component
{
    [Authored]
    YearPanel _panel = null!;

    [Authored]
    Button _overlayButton = null!;

    Action? _closeCallback;
    Action? _completeCallback;

    internal static SceneObject Template()
    {
        var gate = new MonetisationAgeGate();
        var canvas = new SceneObject("Canvas")
        {
            UiRect.Fill(),
            PopupTemplate.Backdrop().With(new Button()).Bind(out gate._overlayButton),
            YearPanel.Template(Strings.parents_gate_body).Bind(out gate._panel),
        };
        return new SceneObject { UiRect.Fill(), gate, canvas };
    }

    protected override void OnCreated() => Object.Active = false;

    /// <param name="closeCallback">Called for a child's year, the close button and the backdrop.</param>
    /// <param name="completeCallback">Called for an adult's year.</param>
    public void SetCallbacks(Action? closeCallback, Action? completeCallback) =>
        (_closeCallback, _completeCallback) = (closeCallback, completeCallback);

    public void Show()
    {
        _panel.Field.Value = "";
        Object.Active = true;
        _overlayButton.Clicked.Add(HandleClose);
        _panel.CloseButton.OnClick(HandleClose);
        _panel.Answered.Add(HandleAnswer);
        _panel.TakeInput();
    }

    void HandleClose() => _closeCallback?.Invoke();

    void HandleAnswer(bool isAdult) => (isAdult ? _completeCallback : _closeCallback)?.Invoke();

    public void Close()
    {
        SetCallbacks(null, null);
        Object.Active = false;
        Object.Destroy();
    }
}
