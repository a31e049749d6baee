namespace Zorvane;

/// <summary>A question of the game's own, where a phone would show one of its system.</summary>
public sealed partial class DevicePopup : BaseZVPopup
{
    Action<bool>? _answer;

    /// <param name="title">"" for none.</param>
    /// <param name="no">None leaves one button.</param>
    /// <param name="answer">Called once, with whether the first button was chosen.</param>
    public void Ask(string title, string message, string yes, string? no, Action<bool> answer)
    {
        _answer = answer;
        Write("Words/Title", title);
        Write("Words/Message", message);
        Write("Buttons/YesButton/Look/Face/Text", yes);
        Write("Buttons/NoButton/Look/Face/Text", no ?? "");
        Panel("Words/Title").Active = title != "";
        Panel("Buttons/NoButton").Active = no is not null;
    }

    SceneObject Panel(string part) => Object.Find("UICanvas/SafeArea/Panel/" + part)!;

    void Write(string part, string text) => Panel(part).Get<Text>()!.Value = text;

    public override void OnShowComplete()
    {
        AddButtonPressedHandler("YesButton", () => Close(true));
        AddButtonPressedHandler("NoButton", () => Close(false));
        base.OnShowComplete();
    }

    void Close(bool yes)
    {
        if (IsHiding)
            return;
        RequestOverlayClose<DevicePopup>();
        _answer?.Invoke(yes);
    }
}
