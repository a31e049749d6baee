using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// Base class of the popups with the buttons "MuteSFX" and "MuteMusic". Muting here is not saved in the profile.
/// </summary>
public abstract class SoundOptionsPopup : BaseHalvernPopup
{
    protected const string PausePanelSprite = "pause_popup_panel";

    const string MUTE_SFX_SPRITE_ON = "icon-sound-on";
    const string MUTE_SFX_SPRITE_OFF = "icon-sound-off";
    const string MUTE_MUSIC_SPRITE_ON = "icon-music-on";
    const string MUTE_MUSIC_SPRITE_OFF = "icon-music-off";

    protected static SoundManager Sound => Services.Sound;

    /// <summary>Builds the row "Buttons", in which hidden buttons leave no gap.</summary>
    protected static SceneObject ButtonRow(float y, params SceneObject[] buttons) =>
        MenuParts
            .Group("Buttons", 0, y, buttons)
            .With(new HorizontalLayout { Spacing = 18, Vertical = VerticalAlign.Middle })
            .With(new ContentFitter { Width = true, Height = true });

    protected static SceneObject MuteButton(string name, float size = 64) =>
        Widgets.Button(name, UiRect.Box(0, 0, size, size), name == "MuteSFX" ? "sound-on" : "music-on");

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        UpdateMuteIcons();
        AddButtonPressedHandler("CloseButton", Close);
        AddButtonPressedHandler("Overlay", Close);
        AddButtonPressedHandler("MuteSFX", HandleMuteSFX);
        AddButtonPressedHandler("MuteMusic", HandleMuteMusic);
    }

    protected void Close() => RequestOverlayClose(GetType());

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
}
