namespace Lattix;

// Scene changes: the cover closes, the screen closes, the scene loads, its first view shows, the cover lifts.
public abstract partial class ViewManagerBase
{
    readonly Dictionary<string, Type> _viewToOpenWithScene = [];
    readonly Dictionary<string, Type> _overlayToOpenWithScene = [];
    readonly Dictionary<Type, SObject> _dataForViews = [];

    /// <summary>The latest scene change, also after it has ended. Only this one's load opens views.</summary>
    SceneChange? _change;

    /// <summary>True while the old screen closes and the scene loads. No other screen opens then.</summary>
    bool IsLeaving => _change?.Stage == SceneStage.Leaving;

    /// <summary>True to keep the manager across scenes. Otherwise it can't open views in the next scene.</summary>
    public bool DontDestroyThisOnLoad { get; set; } = true;

    /// <summary>
    /// True if the next scene's screen lifts the cover itself, for example after loading its content.
    /// </summary>
    public bool ManuallyHideLoadingOverlay { get; set; }

    /// <summary>
    /// True from a scene request until that scene has loaded. Further requests are ignored meanwhile.
    /// </summary>
    public bool IsChangingScene => _change?.Stage is SceneStage.Covering or SceneStage.Leaving;

    public void RequestScene(LoadSceneType loadType, string sceneName, Type? loadingOverlay)
    {
        World.Log.Info($"RequestScene:: Trying to move to scene {sceneName} loadType:{loadType}");
        if (IsChangingScene)
        {
            World.Log.Info($"REQUESTED SCENE {sceneName} BUT CANT MOVE FORWARD");
            return;
        }
        var change = Begin(sceneName, loadType, SceneStage.Covering);
        if (
            loadingOverlay is not null
            && _currentOverlays.GetValueOrDefault(loadingOverlay) is StateCompleteTransitionOverlay cover
        )
        {
            change.Cover = cover;
            cover.ShowLoading(sceneLoading: true);
        }
        else
            LoadingOverlayShowComplete();
    }

    /// <summary>
    /// Loads a scene at the end of this frame, without a cover, in place of any scene that is on its way. The current
    /// screen stays open until another replaces it.
    /// </summary>
    public void RequestSceneImmediately(string sceneName) =>
        Run(LoadScene(Begin(sceneName, LoadSceneType.Load, SceneStage.Immediate)));

    /// <summary>Starts a change in place of the last one, whose cover it takes over.</summary>
    SceneChange Begin(string scene, LoadSceneType type, SceneStage stage) =>
        _change = new SceneChange(scene, type) { Stage = stage, Cover = _change?.Cover };

    public void RequestSceneWithView(Type view, LoadSceneType loadType, string sceneName)
    {
        // An ignored request must not change what opens when the scene loads some other time.
        if (!IsChangingScene)
            OpenViewWhenSceneLoads(view, sceneName);
        RequestScene(loadType, sceneName, null);
    }

    public void RequestSceneWithView<T>(LoadSceneType loadType, string sceneName)
        where T : AbstractView => RequestSceneWithView(typeof(T), loadType, sceneName);

    public void RequestSceneWithOverlay(Type overlay, LoadSceneType loadType, string sceneName)
    {
        if (!IsChangingScene)
            OpenOverlayWhenSceneLoads(overlay, sceneName);
        RequestScene(loadType, sceneName, null);
    }

    public void RequestSceneWithOverlay<T>(LoadSceneType loadType, string sceneName)
        where T : AbstractView => RequestSceneWithOverlay(typeof(T), loadType, sceneName);

    /// <summary>Makes this screen open the next time the scene loads, instead of the scene's own views.</summary>
    public void OpenViewWhenSceneLoads(Type view, string sceneName) =>
        OpenWhenSceneLoads(_viewToOpenWithScene, "a view", view, sceneName);

    public void OpenOverlayWhenSceneLoads(Type overlay, string sceneName) =>
        OpenWhenSceneLoads(_overlayToOpenWithScene, "an overlay", overlay, sceneName);

    void OpenWhenSceneLoads(Dictionary<string, Type> toOpen, string kind, Type view, string sceneName)
    {
        if (DontDestroyThisOnLoad)
            toOpen[sceneName] = view;
        else
            World.Log.Warning(
                $"Lattix:: You are trying to set {kind} to open when a scene loads, but nothing will happen as the view manager will be destroyed between scenes"
            );
    }

    /// <summary>Stores data for the next view of this class that is opened because a scene contains it.</summary>
    public void SetDataForView(Type view, SObject data) => _dataForViews[view] = data;

    public void SetDataForView<T>(SObject data)
        where T : AbstractView => SetDataForView(typeof(T), data);

    /// <summary>
    /// Called by a view when it has finished showing, and by the cover whenever it hides the whole screen. Only the
    /// cover's call has an effect: it advances the scene change.
    /// </summary>
    public void ViewCompletedLoading(AbstractView view)
    {
        if (view is not StateCompleteTransitionOverlay { IsCovering: true } cover)
            return;
        if (IsChangingScene)
            LoadingOverlayShowComplete();
        else
            // A scene was loaded without the cover meanwhile, so there is nothing to wait for.
            cover.HideLoading();
    }

    /// <summary>Continues a scene change once the screen is covered: closes the screen, then loads the scene.</summary>
    public void LoadingOverlayShowComplete()
    {
        if (_change is not { Stage: SceneStage.Covering } change)
            return;
        World.Log.Info("LoadingOverlayShowComplete");
        change.Stage = SceneStage.Leaving;
        if (CurrentScreen is null)
            StartLoadingScene();
        else
            // A screen that is already hiding for another screen also starts the load when it has closed.
            ScreenClose();
    }

    void StartLoadingScene()
    {
        DropTargetScreen();
        Run(LoadScene(_change!));
    }

    /// <summary>Forgets the requested screen, and destroys it if it has not opened yet.</summary>
    void DropTargetScreen()
    {
        if (TargetScreen != CurrentScreen)
            TargetScreen?.Object.Destroy();
        TargetScreen = null;
    }

    IEnumerator<Wait> LoadScene(SceneChange change)
    {
        yield return Wait.FrameEnd;
        if (change != _change)
            yield break;
        var load = World.Scenes.Load(
            change.Scene,
            additive: change.Type is LoadSceneType.LoadAdditive or LoadSceneType.LoadAdditiveAsync,
            inBackground: change.Type is LoadSceneType.LoadAsync or LoadSceneType.LoadAdditiveAsync
        );
        if (load.IsDone)
            SceneLoaded(load, change);
        else
            // Done is raised before the new scene's start hooks, which may request the next scene.
            load.Done.Add(() => SceneLoaded(load, change));
    }

    void SceneLoaded(SceneLoad load, SceneChange change)
    {
        if (change != _change)
            return;
        // A screen that was requested in the old scene must not keep the new scene's from opening.
        DropTargetScreen();
        change.Stage = SceneStage.Loaded;
        if (load.Scene is not null)
            LiftCoverOnFailure(() => LevelWasLoaded(change.Scene));
        else
            LiftCover();
    }

    /// <summary>Opens the view that was requested together with the scene, or else the scene's own views.</summary>
    void LevelWasLoaded(string scene)
    {
        if (!DontDestroyThisOnLoad || scene == TWScene.EmptyScene)
            return;
        if (_viewToOpenWithScene.Remove(scene, out var view))
            RequestView(view);
        else if (_overlayToOpenWithScene.Remove(scene, out var overlay))
            RequestOverlay(overlay);
        else if (!OpenViewsOfScene())
            World.Log.Warning("Lattix:: No views or overlays have been set to open when this scene loads.");
    }

    /// <summary>
    /// Opens the views that the scene contains, or else its configured starting view. Returns false if there is
    /// neither.
    /// </summary>
    private protected bool OpenViewsOfScene()
    {
        var placed = FindUnopenedViews();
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

    /// <summary>
    /// Returns the active views that the manager has not set up, which are those that came with a scene.
    /// </summary>
    List<AbstractView> FindUnopenedViews()
    {
        var views = World.FindAll<AbstractView>();
        views.RemoveAll(static view => view.HasManager);
        return views;
    }

    /// <summary>
    /// Ends a scene change when a view has finished showing: lifts the cover, unless the screen does that itself.
    /// </summary>
    void ReleaseCover()
    {
        if (_change is not { } change || IsChangingScene || change.Scene == TWScene.EmptyScene)
            return;
        if (ManuallyHideLoadingOverlay)
            change.Cover = null;
        else
            LiftCover();
    }

    /// <summary>
    /// Runs a step of opening a view and lifts the cover if it throws, so that the player is not stuck behind the
    /// cover.
    /// </summary>
    void LiftCoverOnFailure(Action step)
    {
        try
        {
            step();
        }
        catch when (!IsChangingScene)
        {
            LiftCover();
            throw;
        }
    }

    void LiftCover()
    {
        _change?.Cover?.HideLoading();
        _change?.Cover = null;
    }

    void CoverClosed()
    {
        _change?.Cover = null;
        LoadingOverlayShowComplete();
    }
}
