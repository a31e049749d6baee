/*
 * Puts a yes-or-no question to the player and turns the way the popup closes into one tracked
 * answer. The yes button answers before it asks to close, while the other ways out leave the
 * answer to OnHideStart. The flag _isAnswered links the two paths, so that a yes isn't followed by
 * a refusal.
 */
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>Asks whether notifications are wanted, before the device asks for its permission.</summary>
public sealed class PullNotificationWarningPopup : BaseHalvernPopup
{
    bool _isAnswered;

    internal static SceneObject Template()
    {
        var panel = PopupTemplate.Panel(
            "Panel",
            440,
            270,
            MenuArt
                .Picture("Picture", MenuArt.GetSprite("tile-flag", "popups"), 0, 70, scale: 1.2f)
                .With(new Swaying { Rock = 6 }),
            PopupTemplate.Message("Question", UiRect.Box(0, -4, 380, 64), Strings.pre_notification_body),
            Widgets.Button("NoButton", UiRect.Box(-92, -76, 170, 52), key: Strings.pre_notification_not_now),
            Widgets.Button("YesButton", UiRect.Box(92, -76, 170, 52), key: Strings.pre_notification_yes, color: "leaf"),
            MenuParts.Sprigs()
        );
        return PopupTemplate.Create(new PullNotificationWarningPopup(), panel, backdropIsButton: true);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("YesButton", HandleRequestNotification);
        AddButtonPressedHandler("NoButton", HandleClose);
        AddButtonPressedHandler("Overlay", HandleClose);
    }

    void HandleRequestNotification()
    {
        World.Log.Info("Handle Request Notification");
        // Must come before the popup hides, or OnHideStart would find no answer and send a
        // refusal.
        Answer(isWanted: true);
        RequestOverlayClose<PullNotificationWarningPopup>();
    }

    /// <summary>
    /// Sends no answer itself, because OnHideStart does so for any close without one.
    /// </summary>
    void HandleClose()
    {
        World.Log.Info("Handle Close");
        RequestOverlayClose<PullNotificationWarningPopup>();
    }

    /// <summary>Closing in any way but with "YesButton" is a refusal.</summary>
    public override void OnHideStart()
    {
        if (!_isAnswered)
            Answer(isWanted: false);
        base.OnHideStart();
    }

    /// <summary>
    /// Tracks 1 for yes and 0 for no. The manager's two methods are empty while its feature is off,
    /// so tracking is then the only outward effect.
    /// </summary>
    void Answer(bool isWanted)
    {
        _isAnswered = true;
        Services.Tracking.TrackEvent(EVENT_NOTIFICATION_PREPROMPT_RESULT, PARAM_NOTIFICATION_RESULT, isWanted ? 1 : 0);
        if (isWanted)
            PullNotificationManager.Instance!.ShowPermissions();
        else
            PullNotificationManager.Instance!.ResetAskCounter();
    }
}
