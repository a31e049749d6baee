namespace Lattix;

/// <summary>
/// Requests to open and close views and to change the scene. Views are identified by their class. The view manager
/// carries the requests out; each view forwards its own to the manager.
/// </summary>
public interface IRequestable
{
    /// <summary>
    /// Closes the current screen and loads a scene. Ignored while another scene change is in progress.
    /// </summary>
    /// <param name="loadType">How to load the scene.</param>
    /// <param name="sceneName">The scene to load.</param>
    /// <param name="loadingOverlay">
    /// The class of the scene-change cover. If it is null or not open, the change is not covered.
    /// </param>
    void RequestScene(LoadSceneType loadType, string sceneName, Type? loadingOverlay);

    /// <summary>Changes the scene without a cover, and opens this screen instead of the scene's own views.</summary>
    void RequestSceneWithView(Type view, LoadSceneType loadType, string sceneName);

    void RequestSceneWithView<T>(LoadSceneType loadType, string sceneName)
        where T : AbstractView;

    void RequestSceneWithOverlay(Type overlay, LoadSceneType loadType, string sceneName);

    void RequestSceneWithOverlay<T>(LoadSceneType loadType, string sceneName)
        where T : AbstractView;

    /// <summary>Opens an overlay and returns it. If one of this class is already open, returns that one.</summary>
    AbstractView RequestOverlay(Type overlay);

    T RequestOverlay<T>()
        where T : AbstractView;

    /// <summary>
    /// Closes an overlay with its hide animation; does nothing if it is not open or is already hiding. An overlay that
    /// has not started to show gets <see cref="AbstractView.OnShowStart"/> first, so it always has its data when it
    /// hides.
    /// </summary>
    void RequestOverlayClose(Type overlay);

    void RequestOverlayClose<T>()
        where T : AbstractView;

    /// <summary>
    /// Closes an overlay immediately, skipping <see cref="AbstractView.OnHideStart"/> and with it whatever the overlay
    /// does when it is dismissed.
    /// </summary>
    void RequestOverlayForceClose(Type overlay);

    void RequestOverlayForceClose<T>()
        where T : AbstractView;

    /// <summary>
    /// Replaces the current screen and returns the new one. Returns null and does nothing if that screen is already
    /// open, the previously requested screen has not finished showing, or the scene is being left.
    /// </summary>
    AbstractView? RequestView(Type view);

    AbstractView? RequestView<T>()
        where T : AbstractView;

    /// <summary>Opens a screen, replacing it with a new instance if it is already the current screen.</summary>
    AbstractView? RequestForceReopenView(Type view);

    AbstractView? RequestForceReopenView<T>()
        where T : AbstractView;
}
