using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// The pause popup: resume, mute, help, the privacy page, or leave the level. The opener pauses the game and the popup
/// resumes it. The music is quieter while it is open.
/// </summary>
public sealed partial class PauseOverlay : SoundOptionsPopup
{
    const float PausedVolume = 0.6f;

    bool _shouldResume = true;

    /// <summary>The menu scene in which the current level or track was chosen.</summary>
    internal static string HomeScene =>
        GameService.Data is { CurrentGameMode: GameData.GameModes.Racing } data
        && data.ZVData.Racing.CurrentMode == RacingEngineMode.Sandbox
            ? TWScene.SandboxMenu
            : TWScene.LevelSelect;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        Sound.BGChannel.SetVolume(PausedVolume, seconds: 1);
    }

    public override void OnShowStart(SObject? data)
    {
        if (data?.HasKey(GameUIOverlay.FreshOpen) == true)
            Services.Tracking.TrackEvent(EVENT_PAUSE_POPUP_OPENED, []);
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("HelpButton", HandleHelp);
        AddButtonPressedHandler("HomeButton", HandleHome);
        AddButtonPressedHandler("PrivacyButton", HandlePrivacy);
    }

    /// <summary>The game stays paused under the help popup, which opens this popup again when it closes.</summary>
    void HandleHelp()
    {
        RequestOverlay<HelpPopup>();
        _shouldResume = false;
        Close();
        Services.Tracking.TrackEvent(EVENT_HELP_POPUP_OPENED, []);
    }

    /// <summary>The game stays paused under the gate, which resumes it when it closes.</summary>
    void HandlePrivacy()
    {
        Services.Tracking.TrackEvent(EVENT_EXIT_PRIVACY_POLICY, []);
        var data = new SObject();
        data.AddString(ParentsGate.URLToOpen, Services.CMS.GetText(Strings.privacy_policy_url));
        data.AddString(ParentsGate.OverlayToOpenOnCancel, nameof(PauseOverlay));
        data.AddAction(ParentsGate.CloseCallback, RestoreMusic);
        SendDataToView<ParentsGate>(data);
        RequestOverlay<ParentsGate>();
        _shouldResume = false;
        Close();
    }

    void HandleHome()
    {
        DisableAllInputs();
        Resume();
        Services.Scene.MoveToScene(HomeScene, immediateLoad: false, manuallyHideLoadingOverlay: false);
        Services.Tracking.TrackEvent(EVENT_GONE_HOME_VIA_PAUSE, []);
    }

    public override void OnHideStart()
    {
        if (_shouldResume)
            Resume();
        base.OnHideStart();
    }

    static void Resume()
    {
        RestoreMusic();
        Services.State.PauseGame(false);
    }

    static void RestoreMusic() => Sound.BGChannel.SetVolume(SoundManager.MusicVolume, seconds: 1);
}
