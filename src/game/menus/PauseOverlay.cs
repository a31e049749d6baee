using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// Lies over a game that its opener has paused: play on, switch sounds or music off for now, or leave. The music is
/// softer meanwhile.
/// </summary>
public sealed partial class PauseOverlay : BaseHalvernPopup
{
    const string MUTE_SFX_SPRITE_ON = "icon-sound-on";
    const string MUTE_SFX_SPRITE_OFF = "icon-sound-off";
    const string MUTE_MUSIC_SPRITE_ON = "icon-music-on";
    const string MUTE_MUSIC_SPRITE_OFF = "icon-music-off";

    const float PausedVolume = 0.6f;
    const float UsualVolume = 0.8f;

    /// <summary>Where what is being played was chosen.</summary>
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
        ShowMutes();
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
        Flip(EVENT_MUTE_VO, Sound.VOChannel, Sound.HelpVOChannel, Sound.SFXChannel, Sound.UIChannel);

    void HandleMuteMusic() => Flip(EVENT_MUTE_MUSIC, Sound.BGChannel);

    /// <summary>Each from its own state; the event tells of the first.</summary>
    void Flip(string eventName, params AudioChannel[] channels)
    {
        foreach (var channel in channels)
            channel.Mute(!channel.IsMuted());
        ShowMutes();
        Services.Tracking.TrackEvent(eventName, PARAM_TOGGLED_ON, channels[0].IsMuted() ? "true" : "false");
    }

    void ShowMutes()
    {
        ShowIcon("MuteSFX", Sound.SFXChannel.IsMuted() ? MUTE_SFX_SPRITE_OFF : MUTE_SFX_SPRITE_ON);
        ShowIcon("MuteMusic", Sound.BGChannel.IsMuted() ? MUTE_MUSIC_SPRITE_OFF : MUTE_MUSIC_SPRITE_ON);
    }

    void ShowIcon(string button, string piece) => RequireButton(button).Icon.Sprite = Widgets.Piece(piece);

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
        Sound.BGChannel.SetVolume(UsualVolume, seconds: 1);
        Services.State.PauseGame(false);
    }
}
