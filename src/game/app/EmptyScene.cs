namespace Tarnwick;

/// <summary>
/// Runs in the scene between any two others: unloads the old scene's bundles, closes its overlays and then lets the
/// next scene load.
/// </summary>
public sealed class EmptyScene : Component
{
    protected override void OnStarted()
    {
        // The next scene must not start paused.
        if (Services.State.IsPaused())
            Services.State.PauseGame(false);
        GameService.Resources.Unload();
        Services.View.RequestOverlayForceCloseAll([typeof(SplashScreenView)]);
        Services.Scene.EmptySceneLoaded();
        Services.Sound.VOChannel.DropPending();
    }
}
