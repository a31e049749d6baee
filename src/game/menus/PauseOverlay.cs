using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// The pause popup: resume, mute sounds or music without saving that choice, or leave the level. The opener pauses the
/// game and the popup resumes it. The music is quieter while it is open.
/// </summary>
public sealed partial class PauseOverlay : BaseHalvernPopup
{
    const string MUTE_SFX_SPRITE_ON = "icon-sound-on";
    const string MUTE_SFX_SPRITE_OFF = "icon-sound-off";
    const string MUTE_MUSIC_SPRITE_ON = "icon-music-on";
    const string MUTE_MUSIC_SPRITE_OFF = "icon-music-off";

    const float PausedVolume = 0.6f;
    const float NormalVolume = 0.8f;

    /// <summary>The menu scene in which the current level or track was chosen.</summary>
    internal static string HomeScene =>
        GameService.Data is { CurrentGameMode: GameData.GameModes.Racing } data
        && data.ZVData.Racing.CurrentMode == RacingEngineMode.Sandbox
            ? TWScene.SandboxMenu
            : TWScene.LevelSelect;

    static SoundManager Sound => Services.Sound;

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
        UpdateMuteIcons();
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("CloseButton", RequestOverlayClose<PauseOverlay>);
        AddButtonPressedHandler("Overlay", RequestOverlayClose<PauseOverlay>);
        AddButtonPressedHandler("MuteSFX", HandleMuteSFX);
        AddButtonPressedHandler("MuteMusic", HandleMuteMusic);
        AddButtonPressedHandler("HomeButton", HandleHome);
    }

    void HandleMuteSFX() =>
        ToggleMute(EVENT_MUTE_VO, Sound.VOChannel, Sound.HelpVOChannel, Sound.SFXChannel, Sound.UIChannel);

    void HandleMuteMusic() => ToggleMute(EVENT_MUTE_MUSIC, Sound.BGChannel);

    /// <summary>
    /// Toggles the mute of each channel separately, and sends an analytics event with the first channel's new state.
    /// </summary>
    void ToggleMute(string eventName, params AudioChannel[] channels)
    {
        foreach (var channel in channels)
            channel.Mute(!channel.IsMuted());
        UpdateMuteIcons();
        Services.Tracking.TrackEvent(eventName, PARAM_TOGGLED_ON, channels[0].IsMuted() ? "true" : "false");
    }

    void UpdateMuteIcons()
    {
        ShowIcon("MuteSFX", Sound.SFXChannel.IsMuted() ? MUTE_SFX_SPRITE_OFF : MUTE_SFX_SPRITE_ON);
        ShowIcon("MuteMusic", Sound.BGChannel.IsMuted() ? MUTE_MUSIC_SPRITE_OFF : MUTE_MUSIC_SPRITE_ON);
    }

    void ShowIcon(string button, string spriteName) =>
        RequireButton(button).Icon.Sprite = Widgets.GetSprite(spriteName);

    void HandleHome()
    {
        Resume();
        Services.Scene.MoveToScene(HomeScene, immediateLoad: false, manuallyHideLoadingOverlay: false);
        Services.Tracking.TrackEvent(EVENT_GONE_HOME_VIA_PAUSE, []);
    }

    public override void OnHideStart()
    {
        Resume();
        base.OnHideStart();
    }

    static void Resume()
    {
        Sound.BGChannel.SetVolume(NormalVolume, seconds: 1);
        Services.State.PauseGame(false);
    }
}
