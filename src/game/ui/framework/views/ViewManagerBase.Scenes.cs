namespace Lattix;

// Changes of scene: the cover closes, the screen goes, the scene comes, its first view opens, the cover lifts.
public abstract partial class ViewManagerBase
{
    readonly Dictionary<string, Type> _viewToOpenWithScene = [];
    readonly Dictionary<string, Type> _overlayToOpenWithScene = [];
    readonly Dictionary<Type, SObject> _dataForViews = [];

    /// <summary>From the request for a scene until that scene is there.</summary>
    bool _loadScene;

    /// <summary>From the moment in which nobody sees the screen any more.</summary>
    bool _isLeaving;
    LoadSceneType _loadType;
    string _requestedSceneName = "";
    StateCompleteTransitionOverlay? _sceneLoadingOverlay;

    /// <summary>Only a manager that outlives its scene can open anything in the next one.</summary>
    public bool DontDestroyThisOnLoad { get; set; } = true;

    /// <summary>The new screen lifts the cover itself, when it has all that it needs.</summary>
    public bool ManuallyHideLoadingOverlay { get; set; }

    /// <summary>Another scene is on its way, and no second one will be taken.</summary>
    public bool IsChangingScene => _loadScene;

    public void RequestScene(LoadSceneType loadType, string sceneName, Type? loadingOverlay)
    {
        World.Log.Info($"RequestScene:: Trying to move to scene {sceneName} loadType:{loadType}");
        if (_loadScene)
        {
            World.Log.Info($"REQUESTED SCENE {sceneName} BUT CANT MOVE FORWARD");
            return;
        }
        _loadScene = true;
        (_loadType, _requestedSceneName) = (loadType, sceneName);
        if (
            loadingOverlay is not null
            && _currentOverlays.GetValueOrDefault(loadingOverlay) is StateCompleteTransitionOverlay cover
        )
        {
            _sceneLoadingOverlay = cover;
            cover.ShowLoading(sceneLoading: true);
        }
        else
            LoadingOverlayShowComplete();
    }

    /// <summary>Without a cover, and without waiting for anything: the screen stays until another takes its place.</summary>
    public void RequestSceneImmediately(string sceneName)
    {
        (_loadType, _requestedSceneName) = (LoadSceneType.Load, sceneName);
        Run(LoadScene());
    }

    public void RequestSceneWithView(Type view, LoadSceneType loadType, string sceneName)
    {
        OpenViewWhenSceneLoads(view, sceneName);
        RequestScene(loadType, sceneName, null);
    }

    public void RequestSceneWithView<T>(LoadSceneType loadType, string sceneName)
        where T : AbstractView => RequestSceneWithView(typeof(T), loadType, sceneName);

    public void RequestSceneWithOverlay(Type overlay, LoadSceneType loadType, string sceneName)
    {
        OpenOverlayWhenSceneLoads(overlay, sceneName);
        RequestScene(loadType, sceneName, null);
    }

    public void RequestSceneWithOverlay<T>(LoadSceneType loadType, string sceneName)
        where T : AbstractView => RequestSceneWithOverlay(typeof(T), loadType, sceneName);

    /// <summary>The next time that this scene comes, this screen opens in it, whatever else it holds.</summary>
    public void OpenViewWhenSceneLoads(Type view, string sceneName) =>
        OpenWhenSceneLoads(_viewToOpenWithScene, "a view", view, sceneName);

    public void OpenOverlayWhenSceneLoads(Type overlay, string sceneName) =>
        OpenWhenSceneLoads(_overlayToOpenWithScene, "an overlay", overlay, sceneName);

    void OpenWhenSceneLoads(Dictionary<string, Type> toOpen, string what, Type view, string sceneName)
    {
        if (DontDestroyThisOnLoad)
            toOpen[sceneName] = view;
        else
            World.Log.Warning(
                $"Lattix:: You are trying to set {what} to open when a scene loads, but nothing will happen as the view manager will be destroyed between scenes"
            );
    }

    /// <summary>For the first view of this class that comes with a scene.</summary>
    public void SetDataForView<T>(SObject data)
        where T : AbstractView => _dataForViews[typeof(T)] = data;

    /// <summary>Called by a view that stands in full view, and by the cover whenever it hides all else.</summary>
    public void ViewCompletedLoading(AbstractView view)
    {
        if (view is not StateCompleteTransitionOverlay { IsCovering: true } cover)
            return;
        if (_loadScene)
            LoadingOverlayShowComplete();
        else
            // The scene that asked for it has come in another way.
            cover.HideLoading();
    }

    /// <summary>Nobody sees the screen any more: it goes, and the scene after it.</summary>
    public void LoadingOverlayShowComplete()
    {
        if (!_loadScene || _isLeaving)
            return;
        World.Log.Info("LoadingOverlayShowComplete");
        _isLeaving = true;
        if (CurrentScreen is null)
            StartLoadingScene();
        else
            // One that hides already, for another screen, starts the load when it has closed.
            ScreenClose();
    }

    void StartLoadingScene()
    {
        // A screen that still waited for its turn has missed it.
        TargetScreen?.Object.Destroy();
        TargetScreen = null;
        Run(LoadScene());
    }

    IEnumerator<Wait> LoadScene()
    {
        yield return Wait.FrameEnd;
        var load = World.Scenes.Load(
            _requestedSceneName,
            beside: _loadType is LoadSceneType.LoadAdditive or LoadSceneType.LoadAdditiveAsync,
            inBackground: _loadType is LoadSceneType.LoadAsync or LoadSceneType.LoadAdditiveAsync
        );
        if (load.IsDone)
            SceneLoaded(load);
        else
            // Before anything in the new scene has started, since that may ask for the next one.
            load.Done.Add(() => SceneLoaded(load));
    }

    void SceneLoaded(SceneLoad load)
    {
        _loadScene = _isLeaving = false;
        if (load.Scene is not null)
            LiftCoverOnFailure(LevelWasLoaded);
        else
            LiftCover();
    }

    /// <summary>Opens what was asked for together with the scene, or else what belongs to it.</summary>
    void LevelWasLoaded()
    {
        if (!DontDestroyThisOnLoad || _requestedSceneName == TWScene.EmptyScene)
            return;
        if (_viewToOpenWithScene.Remove(_requestedSceneName, out var view))
            RequestView(view);
        else if (_overlayToOpenWithScene.Remove(_requestedSceneName, out var overlay))
            RequestOverlay(overlay);
        else if (!OpenViewsOfScene())
            World.Log.Warning("Lattix:: No views or overlays have been set to open when this scene loads.");
    }

    /// <summary>The views that stand in the scene, or else the one that the configuration names for it.</summary>
    private protected bool OpenViewsOfScene()
    {
        var placed = ViewsOfScene();
        foreach (var view in placed)
        {
            _dataForViews.Remove(view.GetType(), out var data);
            RequestView(view.GetType(), data);
        }
        if (placed.Count > 0)
            return true;
        var start = _lattixConfig.GetViewDataForScene(World.Scenes.Active.Name);
        if (LattixExtensions.GetType(start.StartingViewName) is not { } first)
            return false;
        if (start.StartingViewType == ViewType.Overlay)
            RequestOverlay(first);
        else
            RequestView(first);
        return true;
    }

    /// <summary>Those that nobody has opened yet.</summary>
    List<AbstractView> ViewsOfScene()
    {
        var views = World.FindAll<AbstractView>();
        views.RemoveAll(static view => view.HasManager);
        return views;
    }

    /// <summary>The first view of a new scene stands: the change is over.</summary>
    void ReleaseCover()
    {
        if (_loadScene || _requestedSceneName == TWScene.EmptyScene)
            return;
        if (ManuallyHideLoadingOverlay)
            _sceneLoadingOverlay = null;
        else
            LiftCover();
    }

    /// <summary>Better a screen that shows half of what it should than a player who is left below the cover.</summary>
    void LiftCoverOnFailure(Action step)
    {
        try
        {
            step();
        }
        catch when (!_loadScene)
        {
            LiftCover();
            throw;
        }
    }

    void LiftCover()
    {
        _sceneLoadingOverlay?.HideLoading();
        _sceneLoadingOverlay = null;
    }

    void CoverClosed()
    {
        _sceneLoadingOverlay = null;
        LoadingOverlayShowComplete();
    }
}
