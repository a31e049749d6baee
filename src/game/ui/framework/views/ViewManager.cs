namespace Lattix;

/// <summary>
/// The game's single view manager. It opens the first view at start-up, answers queries about open views, and is the
/// only reader of the back key.
/// </summary>
public sealed class ViewManager : ViewManagerBase
{
    bool _overridingStartup;

    /// <summary>Raised after the first view has been requested.</summary>
    public Signal OnViewManagerStarted { get; } = new();

    protected override void OnCreated()
    {
        if (World.FindAll<ViewManager>(includeInactive: true).Count > 1)
            Object.Destroy(immediately: true);
    }

    protected override void OnStarted()
    {
        if (!_overridingStartup)
            Init();
    }

    /// <summary>
    /// Stops the manager from opening the first view by itself, and returns the action that opens it.
    /// </summary>
    public Action OverrideStartupSequence()
    {
        _overridingStartup = true;
        return Init;
    }

    void Init()
    {
        if (DontDestroyThisOnLoad && Object.Parent is null)
            Object.KeepAcrossScenes();
        _lattixConfig = LattixConfig.Load();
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

    protected override void OnFrame()
    {
        if (World.Input.WasPressed(Key.Escape))
            HandleBackKey();
    }

    /// <summary>Closes the open popups or, if there are none, passes the key to the current screen.</summary>
    void HandleBackKey()
    {
        var overlays = _currentOverlays.Values.ToList();
        var rule = overlays.Select(static overlay => overlay.BackKey).DefaultIfEmpty().Max();
        var catcher = World.FindAll<BackKeyCatcher>().MaxBy(static catcher => catcher.Order);
        if (catcher is not null && rule != BackKeyRule.ClosesFirst)
            catcher.Pressed.Raise();
        else if (rule == BackKeyRule.ClosesFirst)
            RequestOverlayClose(overlays.FindLast(overlay => overlay.BackKey == rule)!.GetType());
        else if (rule == BackKeyRule.Closes)
        {
            // Closing one popup may close or replace another.
            foreach (var popup in overlays.Where(overlay => overlay.BackKey == rule && overlay.HasManager))
                RequestOverlayClose(popup.GetType());
        }
        else if (CurrentScreen is { IsHiding: false } screen && !IsChangingScene)
            screen.OnBackKey();
    }

    public void ViewManagerStarted() => OnViewManagerStarted.Raise();

    /// <summary>Returns the class name of the previous screen, or null if there was none.</summary>
    public string? GetLastView() => _lastScreenType?.Name;

    public bool IsViewShowing(Type view) => CurrentScreen?.GetType() == view;

    public bool IsViewShowing<T>()
        where T : AbstractView => IsViewShowing(typeof(T));

    public IReadOnlyDictionary<Type, AbstractView> GetCurrentOverlays() => _currentOverlays;

    /// <summary>
    /// Returns true if an overlay of this class is open, from its request until it has finished hiding.
    /// </summary>
    public bool IsOverlayShowing(Type overlay) => _currentOverlays.ContainsKey(overlay);

    public bool IsOverlayShowing<T>()
        where T : AbstractView => IsOverlayShowing(typeof(T));

    /// <summary>Returns the open overlay of this class or of a direct subclass, or null.</summary>
    public T? GetOverlay<T>()
        where T : AbstractView
    {
        // Some callers ask in every frame, so this must not allocate.
        foreach (var overlay in _currentOverlays.Values)
            if (IsOrExtends(overlay.GetType(), typeof(T)))
                return (T)overlay;
        return null;
    }

    static bool IsOrExtends(Type type, Type wanted) => type == wanted || type.BaseType == wanted;

    /// <summary>Returns the newest overlay, or null if none is open.</summary>
    public AbstractView? GetTopOverlay() => _currentOverlays.Values.LastOrDefault();
}
