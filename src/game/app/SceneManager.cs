namespace Tarnwick;

/// <summary>
/// Changes scenes and keeps their history for the back button. A change normally passes through
/// <see cref="EmptyScene"/>, so that the old scene is unloaded before the next one loads.
/// </summary>
public sealed class SceneManager : AbstractService
{
    /// <summary>When a custom back handler is cleared.</summary>
    public enum CustomBackActionType
    {
        NULLIFY_ON_CALLBACK = 0,
        NULLIFY_ON_SCENE_LOAD = 1,
    }

    readonly List<string> _sceneHistory = [];
    bool _overrideBackButton;
    Action? _customBackHandler;
    CustomBackActionType _customBackActionType;
    Type _loadingOverlayType = typeof(StateCompleteTransitionOverlay);

    /// <summary>The most recently requested scene. Despite the name, this is the current or loading scene.</summary>
    public string? PreviousScene { get; set; }

    /// <summary>True if the menu was reached through the shop's back button.</summary>
    public bool FromShop { get; set; }

    public int HistoryLength => _sceneHistory.Count;

    public override void Setup()
    {
        _sceneHistory.Clear();
        _sceneHistory.Add(World.Scenes.Active.Name);
    }

    /// <summary>Starts a scene change. Unless immediate, it is ignored while another change is in progress.</summary>
    /// <param name="sceneName">A name from <see cref="TWScene"/>.</param>
    /// <param name="immediateLoad">True to skip the scene-change cover and the empty scene.</param>
    /// <param name="manuallyHideLoadingOverlay">True if the new view hides the cover itself once it is ready.</param>
    public void MoveToScene(string sceneName, bool immediateLoad, bool manuallyHideLoadingOverlay)
    {
        if (!immediateLoad && Services.View.IsChangingScene)
        {
            World.Log.Warning($"Ignored a move to \"{sceneName}\": a scene change is in progress.");
            return;
        }
        if (_customBackActionType == CustomBackActionType.NULLIFY_ON_SCENE_LOAD)
            _customBackHandler = null;
        if (PreviousScene != TWScene.none)
            Services.Tracking.TrackEvent(
                ZorvaneTrackingEvents.EVENT_SCREEN_CHANGE,
                ZorvaneTrackingEvents.PARAM_SCREEN_NAME,
                sceneName
            );
        // A level under test that isn't taken back to the editor would replace every level played from now on.
        if (sceneName is not (TWScene.Editor or TWScene.GameScene))
            GameService.Data.ZVData.levelEditorTestJSON = null;

        PreviousScene = sceneName;
        AddSceneToHistory(sceneName);
        if (_sceneHistory is [TWScene.ParentsArea])
            Reset();

        World.Log.Info("MoveToScene:: Requesting Scene 1" + sceneName);
        if (immediateLoad)
            Services.View.RequestSceneImmediately(sceneName);
        else
        {
            World.Log.Info("MoveToScene:: Requesting Scene 2");
            Services.View.RequestScene(LoadSceneType.LoadAsync, TWScene.EmptyScene, _loadingOverlayType);
        }
        Services.View.ManuallyHideLoadingOverlay = manuallyHideLoadingOverlay;
    }

    /// <summary>Called by <see cref="EmptyScene"/> once the old scene is unloaded; loads the requested scene.</summary>
    public void EmptySceneLoaded()
    {
        Services.State.ClearBehaviours();
        GC.Collect();
        Services.View.RequestScene(LoadSceneType.LoadAsync, PreviousScene ?? TWScene.MainApp, _loadingOverlayType);
    }

    public void GoBack(bool immediate)
    {
        if (_overrideBackButton && _customBackHandler is { } handler)
        {
            handler();
            if (_customBackActionType == CustomBackActionType.NULLIFY_ON_CALLBACK)
                _customBackHandler = null;
            return;
        }
        if (GetCurrentItem(pop: false) == TWScene.MainApp)
            return;
        var target = GetPreviousItemFromHistory(pop: false);
        // The splash scene can't be loaded again: the services that it creates are already running.
        MoveToScene(target == TWScene.SplashScene ? TWScene.MainApp : target, immediate, false);
    }

    public void OverrideBackButton(bool overriden) => _overrideBackButton = overriden;

    public void OverrideBackButton(bool overriden, Action handler, CustomBackActionType type)
    {
        _customBackHandler = handler;
        _customBackActionType = type;
        _overrideBackButton = overriden;
    }

    /// <summary>Returns the last scene in the history, or the main menu's scene if the history is empty.</summary>
    public string GetCurrentItem(bool pop)
    {
        if (_sceneHistory.Count == 0)
            return TWScene.MainApp;
        var current = _sceneHistory[^1];
        if (pop)
            _sceneHistory.RemoveAt(_sceneHistory.Count - 1);
        return current;
    }

    /// <summary>Returns the scene before the current one, or the main menu's scene if there is none.</summary>
    /// <param name="pop">True to remove both from the history; moving to the returned scene adds it again.</param>
    public string GetPreviousItemFromHistory(bool pop)
    {
        if (_sceneHistory.Count < 2)
            return TWScene.MainApp;
        var previous = _sceneHistory[^2];
        if (pop)
            _sceneHistory.RemoveRange(_sceneHistory.Count - 2, 2);
        return previous;
    }

    public void Reset() => _sceneHistory.Clear();

    public void SetLoadingOverlayType<T>()
        where T : AbstractView => _loadingOverlayType = typeof(T);

    /// <summary>Appends a scene to the history or, if it is already there, removes the entries after it.</summary>
    void AddSceneToHistory(string sceneName)
    {
        var visited = _sceneHistory.IndexOf(sceneName);
        if (visited < 0)
            _sceneHistory.Add(sceneName);
        else
            _sceneHistory.RemoveRange(visited + 1, _sceneHistory.Count - visited - 1);
    }

    public override string ToString() => string.Concat(_sceneHistory.Select(scene => " > " + scene));
}
