namespace Zorvane;

/// <summary>Switches the image on its object between two sprites to show whether the game is muted.</summary>
public sealed class AudioButtonState : Component
{
    /// <summary>The name of the UI sprite that is shown while the game is not muted.</summary>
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
        Object.Require<Image>().Sprite = Widgets.GetSprite(Services.State.IsMuted() ? AudioOffSprite : AudioOnSprite);
}
