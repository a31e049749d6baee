namespace Lattix;

/// <summary>
/// Base class of popups that ask a question. The buttons "ButtonOK" and "ButtonDismiss" run the callbacks of the
/// request and close the popup. A subclass shows the texts.
/// </summary>
public abstract class AbstractModalPopup : AbstractView
{
    public const string BUTTON_OK_CALLBACK = "ButtonOKCallback";
    public const string BUTTON_OK_TEXT = "ButtonOKText";
    public const string BUTTON_DISMISS_CALLBACK = "ButtonDismissCallback";
    public const string BUTTON_DISMISS_TEXT = "ButtonDismissText";
    public const string BODY_TEXT = "BodyText";

    SObject? _request;

    public AbstractButton? ButtonOk { get; private set; }

    public AbstractButton? ButtonDismiss { get; private set; }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        _request = data;
        if (data is not null)
            ModalOpened(Text(BUTTON_OK_TEXT), Text(BUTTON_DISMISS_TEXT), Text(BODY_TEXT));

        string Text(string key) => data.HasKey(key) ? data.GetString(key) : "";
    }

    /// <summary>Chooses the buttons by the texts that are given. Without an OK text, no button works.</summary>
    protected virtual void ModalOpened(string okText, string dismissText, string bodyText)
    {
        if (okText != "" && dismissText != "")
            DisplayTwoButtonPopup(okText, dismissText, bodyText);
        else if (okText != "")
            DisplayOneButtonPopup(okText, bodyText);
    }

    protected virtual void DisplayOneButtonPopup(string okText, string bodyText)
    {
        AddOKButton(okText);
        SetBodyText(bodyText);
    }

    protected virtual void DisplayTwoButtonPopup(string okText, string dismissText, string bodyText)
    {
        AddOKButton(okText);
        AddDismissButton(dismissText);
        SetBodyText(bodyText);
    }

    protected virtual void AddOKButton(string text) =>
        ButtonOk = Connect("ButtonOK", BUTTON_OK_CALLBACK, "No OK button found, please name it 'ButtonOK");

    protected virtual void AddDismissButton(string text) =>
        ButtonDismiss = Connect(
            "ButtonDismiss",
            BUTTON_DISMISS_CALLBACK,
            "No Dismiss button found, please name it 'ButtonDismiss"
        );

    protected virtual void SetBodyText(string bodyText) { }

    AbstractButton? Connect(string name, string callbackKey, string errorIfMissing)
    {
        var button = GetButtonForName(name);
        if (button is null)
            World.Log.Error(errorIfMissing);
        button?.AddButtonPressedHandlerNoButton(() =>
        {
            if (_request?.HasKey(callbackKey) == true)
                _request.GetAction(callbackKey)?.Invoke();
            RequestOverlayClose(GetType());
        });
        return button;
    }
}
