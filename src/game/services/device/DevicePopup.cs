namespace Zorvane;

/// <summary>The game's stand-in for a phone's native message box, with one or two buttons.</summary>
public sealed partial class DevicePopup : BaseZVPopup
{
    [Authored]
    Text _title = null!;

    [Authored]
    Text _message = null!;

    [Authored]
    LattixUGUIButton _yesButton = null!;

    [Authored]
    LattixUGUIButton _noButton = null!;

    Action<bool>? _answer;
    bool _defaultAnswer;

    /// <summary>Fills in the popup's texts. Call it right after requesting the popup.</summary>
    /// <param name="title">The heading, or "" for none.</param>
    /// <param name="message">The text under the heading.</param>
    /// <param name="yes">The label of the confirming button.</param>
    /// <param name="no">The label of the declining button, or null to hide that button.</param>
    /// <param name="answer">
    /// Called once, with true if the confirming button was pressed. A popup that closes in another way counts as
    /// declined, unless it had only the confirming button.
    /// </param>
    public void Ask(string title, string message, string yes, string? no, Action<bool> answer)
    {
        _answer = answer;
        _defaultAnswer = no is null;
        _title.Value = title;
        _message.Value = message;
        _yesButton.Label.Value = yes;
        _noButton.Label.Value = no ?? "";
        _title.Object.Active = title != "";
        _noButton.Object.Active = no is not null;
    }

    public override void OnShowComplete()
    {
        _yesButton.AddButtonPressedHandlerNoButton(() => Close(true));
        _noButton.AddButtonPressedHandlerNoButton(() => Close(false));
        base.OnShowComplete();
    }

    void Close(bool yes)
    {
        if (IsHiding)
            return;
        RequestOverlayClose<DevicePopup>();
        Answer(yes);
    }

    public override void OnHideComplete()
    {
        base.OnHideComplete();
        Answer(_defaultAnswer);
    }

    void Answer(bool yes)
    {
        var answer = _answer;
        _answer = null;
        answer?.Invoke(yes);
    }
}
