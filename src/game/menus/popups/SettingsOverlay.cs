/*
 * Adapts one popup to the menus and to a running game. Setup hides the buttons that don't apply,
 * OnShowStart switches to the game layout if the data asks for it, and OnShowComplete attaches the
 * handlers. Closing resumes the game in OnHideComplete, unless OpenBehindGate has cleared
 * _shouldResumeGame.
 */
using System.Numerics;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// The settings popup: mutes, the difficulty, and the grown-ups' links behind the parents gate. The opener pauses the
/// game, and the popup resumes it unless it hands over to the gate.
/// </summary>
public sealed partial class SettingsOverlay : SoundOptionsPopup
{
    /// <summary>The name of the home button, and the data key whose presence shows it.</summary>
    public const string HomeButton = nameof(HomeButton);

    [Authored]
    Image _panelBG = null!;

    [Authored]
    HorizontalLayout _buttonRow = null!;

    bool _shouldResumeGame = true;

    static PullNotificationManager Notifications => PullNotificationManager.Instance!;

    static string KidsSafeAddress => GameService.Data.Config.KidsSafeAddress ?? "";

    /// <summary>
    /// Reads the current scene without taking it off the history. Setup asks once, so the button
    /// doesn't change while the popup is open.
    /// </summary>
    static bool CanChangeDifficulty =>
        Services.View.CurrentScreen is PackSelectView
        || Services.Scene.GetCurrentItem(pop: false) == TWScene.LevelSelect;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        RequireButton(HomeButton).Object.Active = false;
        RequireButton("Difficulty").Object.Active = CanChangeDifficulty;
        // Without an address in the config there is nothing to open, so the button is hidden.
        RequireButton("KidsSafeButton").Object.Active = KidsSafeAddress != "";
        // The platform check comes first, so on Amazon the notification manager isn't asked at
        // all.
        RequireButton("PullNotificationButton").Object.Active =
            TW_Globals.PLATFORM_ID != TW_BuildPlatforms.Amazon && Notifications.GetNativePermissionStatus();
    }

    public override void OnShowStart(SObject? data)
    {
        if (data?.HasKey(GameUIOverlay.FreshOpen) == true)
            Services.Tracking.TrackEvent(EVENT_SETTINGS_POPUP_OPENED, []);
        // The presence of the key is what counts; its value isn't read.
        if (data?.HasKey(HomeButton) == true)
            UseGameLayout();
        base.OnShowStart(data);
    }

    void UseGameLayout()
    {
        _panelBG.Sprite = MenuArt.GetSprite(PausePanelSprite, "popups");
        // The row has fewer or other buttons in this layout, and the wider spacing spreads them
        // over the panel.
        _buttonRow.Spacing = 80;
        RequireButton(HomeButton).Object.Active = true;
        RequireButton("CloseButton").Object.Require<UiRect>().AnchoredPosition = new Vector2(63, -27);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler(HomeButton, Close);
        AddButtonPressedHandler("Difficulty", HandleDifficulty);
        AddButtonPressedHandler("PullNotificationButton", HandleNotificationSwitch);
        AddButtonPressedHandler(
            "PrivacyButton",
            () => OpenBehindGate(Services.CMS.GetText(Strings.privacy_policy_url), EVENT_EXIT_PRIVACY_POLICY)
        );
        AddButtonPressedHandler("KidsSafeButton", () => OpenBehindGate(KidsSafeAddress, EVENT_EXIT_KIDS_SAFE));
        if (TW_Globals.PLATFORM_ID != TW_BuildPlatforms.Amazon)
            UpdateNotificationLabel();
    }

    /// <summary>
    /// Leaves _shouldResumeGame set, so the game resumes when this popup has closed, even though
    /// the difficulty popup opens.
    /// </summary>
    void HandleDifficulty()
    {
        Close();
        var data = new SObject();
        data.AddBool(DifficultyChangePopup.OpenedFromSettings, true);
        SendDataToView<DifficultyChangePopup>(data);
        RequestOverlay<DifficultyChangePopup>();
    }

    /// <summary>
    /// The event is sent and the address opened in the gate's complete callback, not on the press.
    /// On cancel the gate gets this popup's type name as the overlay to open.
    /// </summary>
    void OpenBehindGate(string address, string eventName)
    {
        var data = new SObject();
        data.AddString(ParentsGate.OverlayToOpenOnCancel, nameof(SettingsOverlay));
        data.AddAction(
            ParentsGate.CompleteCallback,
            () =>
            {
                Services.Tracking.TrackEvent(eventName, []);
                Browser.Open(address);
            }
        );
        SendDataToView<ParentsGate>(data);
        RequestOverlay<ParentsGate>();
        // Must be cleared before the popup finishes hiding, or OnHideComplete would resume the
        // game under the gate.
        _shouldResumeGame = false;
        Close();
    }

    void HandleNotificationSwitch()
    {
        if (Notifications.GetInAppPermissionStatus())
            Notifications.DisablePullNotifications();
        else
            Notifications.EnablePullNotifications();
        // Reads the status again after the switch, so the label offers the opposite action:
        // "disable" while notifications are on.
        UpdateNotificationLabel();
    }

    void UpdateNotificationLabel() =>
        RequireButton("PullNotificationButton").Label.Value = Services.CMS.GetText(
            Notifications.GetInAppPermissionStatus() ? Strings.disable_notifications : Strings.enable_notifications
        );

    /// <summary>
    /// Resumes after the hiding is over, unlike PauseOverlay, which resumes when it starts to hide.
    /// </summary>
    public override void OnHideComplete()
    {
        base.OnHideComplete();
        if (_shouldResumeGame)
            Services.State.PauseGame(false);
    }
}
