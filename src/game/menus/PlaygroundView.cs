namespace Zorvane;

/// <summary>Stands in for the levels until there are some: the heroes play, and an arrow leads to another game of theirs.</summary>
public sealed partial class PlaygroundView : AbstractView
{
    public override void OnShowComplete()
    {
        base.OnShowComplete();
        Services.Sound.BGChannel.FadeInAndPlay(Sounds.musicSoft, fadeTime: 2, volume: 1, loop: true);
        AddButtonPressedHandler("NextButton", PlayOn);
    }

    static void PlayOn() =>
        Services.Scene.MoveToScene(TWScene.GameScene, immediateLoad: false, manuallyHideLoadingOverlay: false);
}
