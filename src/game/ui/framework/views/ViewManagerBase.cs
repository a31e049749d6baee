namespace Lattix;

/// <summary>Opens and closes all views.</summary>
public abstract class ViewManagerBase : Component
{
    public bool ManuallyHideLoadingOverlay { get; set; }

    public void RequestScene(LoadSceneType loadType, string sceneName, Type? loadingOverlay) { }

    public void RequestSceneImmediately(string sceneName) { }

    public void RequestOverlayForceCloseAll(List<Type> exceptions) { }
}
