namespace Tarnwick;

/// <summary>The scene between any two others: lets go of everything that the old one has used.</summary>
public sealed class EmptyScene : Component
{
    protected override void OnStarted()
    {
        // Whoever left a paused game must not arrive in one.
        if (Services.State.IsPaused())
            Services.State.PauseGame(false);
        GameService.Resources.Unload();
        Services.View.RequestOverlayForceCloseAll([typeof(SplashScreenView)]);
        Services.Scene.EmptySceneLoaded();
        Services.Sound.VOChannel.ClearQueue();
    }
}
