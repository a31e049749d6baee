namespace Lattix;

/// <summary>
/// The ways from view to view. A view is named by its class. The manager serves these requests, and every view passes its
/// own on to it.
/// </summary>
public interface IRequestable
{
    /// <param name="loadType">How the scene comes.</param>
    /// <param name="sceneName">The scene to go to.</param>
    /// <param name="loadingOverlay">The overlay that covers the change; none, or one that isn't open, for a bare one.</param>
    void RequestScene(LoadSceneType loadType, string sceneName, Type? loadingOverlay);

    /// <summary>Changes the scene and opens this screen in it, whatever else it holds.</summary>
    void RequestSceneWithView(Type view, LoadSceneType loadType, string sceneName);

    void RequestSceneWithView<T>(LoadSceneType loadType, string sceneName)
        where T : AbstractView;

    void RequestSceneWithOverlay(Type overlay, LoadSceneType loadType, string sceneName);

    void RequestSceneWithOverlay<T>(LoadSceneType loadType, string sceneName)
        where T : AbstractView;

    /// <summary>Opens an overlay, or gives the one of this class that is open.</summary>
    AbstractView RequestOverlay(Type overlay);

    T RequestOverlay<T>()
        where T : AbstractView;

    /// <summary>Harmless when it isn't open, or closes already.</summary>
    void RequestOverlayClose(Type overlay);

    void RequestOverlayClose<T>()
        where T : AbstractView;

    /// <summary>At once, without the way in which it hides.</summary>
    void RequestOverlayForceClose(Type overlay);

    void RequestOverlayForceClose<T>()
        where T : AbstractView;

    /// <summary>
    /// Opens a screen in place of the current one. Null when nothing comes of it: this screen is open already, or the one
    /// asked for before it is still on its way.
    /// </summary>
    AbstractView? RequestView(Type view);

    AbstractView? RequestView<T>()
        where T : AbstractView;

    /// <summary>Opens a screen anew that is open already.</summary>
    AbstractView? RequestForceReopenView(Type view);

    AbstractView? RequestForceReopenView<T>()
        where T : AbstractView;
}
