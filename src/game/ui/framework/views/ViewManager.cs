namespace Lattix;

/// <summary>The one manager of the game: opens the first view when it starts, and knows what is open.</summary>
public sealed class ViewManager : ViewManagerBase
{
    bool _overridingStartup;

    /// <summary>Raised when the first view has been asked for.</summary>
    public Signal OnViewManagerStarted { get; } = new();

    protected override void OnCreated()
    {
        if (World.FindAll<ViewManager>(inactiveToo: true).Count > 1)
            Object.Destroy(atOnce: true);
    }

    protected override void OnStarted()
    {
        if (!_overridingStartup)
            Init();
    }

    /// <summary>Leaves it to the caller when the first view opens.</summary>
    public Action OverrideStartupSequence()
    {
        _overridingStartup = true;
        return Init;
    }

    void Init()
    {
        if (DontDestroyThisOnLoad && Object.Parent is null)
            Object.Keep();
        if (World.Resource<LattixConfig>("LXConfig") is { } config)
            _lattixConfig = config;
        else
            World.Log.Error("There is no LXConfig, so no view can be found.");
        try
        {
            if (!OpenViewsOfScene())
                World.Log.Warning("Lattix -- ViewManager: No views assigned to start with!");
        }
        finally
        {
            ViewManagerStarted();
        }
    }

    public void ViewManagerStarted() => OnViewManagerStarted.Raise();

    /// <summary>The class name of the screen before the current one.</summary>
    public string? GetLastView() => _lastScreenType?.Name;

    public bool IsViewShowing(Type view) => CurrentScreen?.GetType() == view;

    public bool IsViewShowing<T>()
        where T : AbstractView => IsViewShowing(typeof(T));

    public IReadOnlyDictionary<Type, AbstractView> GetCurrentOverlays() => _currentOverlays;

    /// <summary>Also while it comes or goes.</summary>
    public bool IsOverlayShowing(Type overlay) => _currentOverlays.ContainsKey(overlay);

    public bool IsOverlayShowing<T>()
        where T : AbstractView => IsOverlayShowing(typeof(T));

    /// <summary>The open overlay of this class, or of one made directly from it.</summary>
    public T? GetOverlay<T>()
        where T : AbstractView =>
        (T?)_currentOverlays.Values.FirstOrDefault(overlay => IsOrExtends(overlay.GetType(), typeof(T)));

    static bool IsOrExtends(Type type, Type wanted) => type == wanted || type.BaseType == wanted;

    /// <summary>The one that opened last.</summary>
    public AbstractView? GetTopOverlay() => _currentOverlays.Values.LastOrDefault();
}
