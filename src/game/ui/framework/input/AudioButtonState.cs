namespace Zorvane;

/// <summary>Shows on its image whether the game's sound is on.</summary>
public sealed class AudioButtonState : Component
{
    /// <summary>Names of interface pieces.</summary>
    public string AudioOnSprite = "icon-sound-on";
    public string AudioOffSprite = "icon-sound-off";

    protected override void OnStarted()
    {
        if (Services.State is not { } state)
            return;
        state.GameMuted.Add(Show);
        state.GameUnmuted.Add(Show);
        Show();
    }

    void Show() =>
        Object.Require<Image>().Sprite = Widgets.Piece(Services.State.IsMuted() ? AudioOffSprite : AudioOnSprite);
}
