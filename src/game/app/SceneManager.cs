namespace Tarnwick;

/// <summary>
/// The one way from scene to scene: each change leads through <see cref="EmptyScene"/>, so that the old scene is gone
/// before the next one comes, and is remembered for the back button.
/// </summary>
public sealed class SceneManager : AbstractService
{
    /// <summary>When a screen's own back action is dropped.</summary>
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

    /// <summary>The scene that was asked for last.</summary>
    public string? PreviousScene { get; set; }

    /// <summary>The shop's back button has led to the menu.</summary>
    public bool FromShop { get; set; }

    public int HistoryLength => _sceneHistory.Count;

    public override void Setup()
    {
        _sceneHistory.Clear();
        _sceneHistory.Add(World.Scenes.Active.Name);
    }

    /// <param name="sceneName">One of <see cref="TWScene"/>.</param>
    /// <param name="immediateLoad">Without the cover and the empty scene.</param>
    /// <param name="manuallyHideLoadingOverlay">The new screen lifts the cover itself, when it has all it needs.</param>
    public void MoveToScene(string sceneName, bool immediateLoad, bool manuallyHideLoadingOverlay)
    {
        if (!immediateLoad && Services.View.IsChangingScene)
        {
            World.Log.Warning($"The scene is changing already, so nobody moves to \"{sceneName}\".");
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
        PreviousScene = sceneName;
        AddSceneToHistory(sceneName);
        if (_sceneHistory is [TWScene.ParentsArea])
            Reset();

        World.Log.Info("MoveToScene:: Requesting Scene 1" + sceneName);
        if (immediateLoad)
            Services.View.RequestSceneImmediately(SceneToLoad(sceneName));
        else
        {
            World.Log.Info("MoveToScene:: Requesting Scene 2");
            Services.View.RequestScene(LoadSceneType.LoadAsync, TWScene.EmptyScene, _loadingOverlayType);
        }
        Services.View.ManuallyHideLoadingOverlay = manuallyHideLoadingOverlay;
    }

    /// <summary>Called by the empty scene: the old one is gone, the next may come.</summary>
    public void EmptySceneLoaded()
    {
        Services.State.ClearBehaviours();
        GC.Collect();
        Services.View.RequestScene(
            LoadSceneType.LoadAsync,
            SceneToLoad(PreviousScene ?? TWScene.GameScene),
            _loadingOverlayType
        );
    }

    /// <summary>Nobody is left in an empty room: where a scene doesn't exist, play goes on.</summary>
    string SceneToLoad(string sceneName)
    {
        if (World.Scenes.Has(sceneName) || !World.Scenes.Has(TWScene.GameScene))
            return sceneName;
        World.Log.Warning($"There is no scene \"{sceneName}\" yet; \"{TWScene.GameScene}\" takes its place.");
        return TWScene.GameScene;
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
        // The first scene can't be entered again: its services are running.
        MoveToScene(target == TWScene.SplashScene ? TWScene.MainApp : target, immediate, false);
    }

    public void OverrideBackButton(bool overriden) => _overrideBackButton = overriden;

    public void OverrideBackButton(bool overriden, Action handler, CustomBackActionType type)
    {
        _customBackHandler = handler;
        _customBackActionType = type;
        _overrideBackButton = overriden;
    }

    /// <summary>The scene that the player is in.</summary>
    public string GetCurrentItem(bool pop)
    {
        if (_sceneHistory.Count == 0)
            return TWScene.MainApp;
        var current = _sceneHistory[^1];
        if (pop)
            _sceneHistory.RemoveAt(_sceneHistory.Count - 1);
        return current;
    }

    /// <summary>The scene before it. Taking it out takes out both, as moving there puts it back.</summary>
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

    /// <summary>A scene that was visited before is gone back to: all after it are forgotten.</summary>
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
