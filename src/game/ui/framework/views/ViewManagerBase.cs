namespace Lattix;

/// <summary>
/// Opens and closes all views: one screen at a time, any number of overlays on top of it, and the views that start with
/// each scene. This file handles the screens.
/// </summary>
public abstract partial class ViewManagerBase : Component, IRequestable
{
    SObject? _targetScreenData;
    private protected Type? _lastScreenType;
    private protected LattixConfig _lattixConfig = new();

    public AbstractView? CurrentScreen
    {
        get => field.OrNull();
        private set;
    }

    /// <summary>
    /// The most recently requested screen. It becomes <see cref="CurrentScreen"/> when it starts to show.
    /// </summary>
    public AbstractView? TargetScreen
    {
        get => field.OrNull();
        private set;
    }

    /// <summary>The screen that was current at the last request, until it has closed.</summary>
    public AbstractView? LastScreen
    {
        get => field.OrNull();
        private set;
    }

    /// <summary>Raised when a screen starts to show.</summary>
    public Signal<AbstractView> ViewOpened { get; } = new();

    /// <summary>Raised when a screen starts to hide.</summary>
    public Signal<AbstractView> ViewClosed { get; } = new();

    public AbstractView? RequestView(Type view) => RequestView(view, null);

    public AbstractView? RequestView<T>()
        where T : AbstractView => RequestView(typeof(T), null);

    public AbstractView? RequestView<T>(SObject? data)
        where T : AbstractView => RequestView(typeof(T), data);

    public AbstractView? RequestView(Type view, SObject? data)
    {
        // No screen opens in a scene that is being left, or while the last requested one has not finished showing.
        if (IsLeaving || TargetScreen is { } last && (last.GetType() == view || IsOpening(last)))
            return null;
        var target = FindInScene(view) ?? Instantiate(view);
        SetUp(target);
        _lastScreenType = CurrentScreen?.GetType() ?? _lastScreenType;
        (LastScreen, TargetScreen, _targetScreenData) = (CurrentScreen, target, data);
        if (CurrentScreen is null)
            ScreenOpen();
        else
        {
            ScreenClose();
            if (target.showingType == AbstractView.ShowingTypes.ShowImmediately)
                ScreenOpen();
        }
        return target;
    }

    public AbstractView? RequestForceReopenView(Type view) => RequestForceReopenView(view, null);

    public AbstractView? RequestForceReopenView<T>()
        where T : AbstractView => RequestForceReopenView(typeof(T), null);

    public AbstractView? RequestForceReopenView(Type view, SObject? data)
    {
        if (IsLeaving)
            return null;
        if (CurrentScreen is { } open && open == TargetScreen && open.GetType() == view)
        {
            open.Object.Destroy(immediately: true);
            _lastScreenType = view;
        }
        return RequestView(view, data);
    }

    /// <summary>
    /// Returns an unopened view of this class that came with the scene, moved to the views' parent, or null.
    /// </summary>
    AbstractView? FindInScene(Type view)
    {
        var found = FindUnopenedViews().Find(view.IsInstanceOfType);
        found?.Object.SetParent(_lattixConfig.DetermineParentObjectPath());
        return found;
    }

    AbstractView Instantiate(Type view)
    {
        var folder = _lattixConfig.ViewTemplatePath(view.Name);
        World.Log.Info("What is screen type to load:: " + view.Name);
        if (World.Templates.Find(folder, view.Name) is not { } template || template.Get<AbstractView>() is null)
            throw new InvalidOperationException($"There is no template for the view {view.Name}.");
        return template.Copy(_lattixConfig.DetermineParentObjectPath()).Require<AbstractView>();
    }

    /// <summary>Runs a view's set-up and leaves the view inactive.</summary>
    void SetUp(AbstractView view)
    {
        view.Object.Name = view.GetType().Name;
        if (_lattixConfig.LattixEnableAllObjects)
            view.Object.EnableAllChildren();
        try
        {
            view.Setup(this);
        }
        catch
        {
            // The view is not tracked yet, so nothing else would destroy it.
            view.Object.Destroy();
            throw;
        }
        view.Object.Active = false;
        RegisterWithModel(view);
    }

    void ScreenOpen()
    {
        if (IsLeaving || TargetScreen is not { } opening)
            return;
        CurrentScreen = opening;
        opening.Object.Active = true;
        opening.IsShowing = true;
        Show(opening, () => opening.OnShowStart(_targetScreenData));
        // OnShowStart may already have opened another screen.
        if (CurrentScreen == opening)
            ViewOpened.Raise(opening);
    }

    static bool IsOpening(AbstractView view) =>
        view.Exists() && view is { HasManager: true, IsSettingUp: true, HasFailed: false };

    /// <summary>Runs a step of showing a view. If it throws, nothing waits for the view any longer.</summary>
    void Show(AbstractView view, Action step)
    {
        try
        {
            LiftCoverOnFailure(step);
        }
        catch
        {
            view.HasFailed = true;
            throw;
        }
    }

    void ScreenClose()
    {
        if (CurrentScreen is not { IsHiding: false } closing)
            return;
        Hide(closing);
        ViewClosed.Raise(closing);
    }

    static void Hide(AbstractView view)
    {
        view.IsHiding = true;
        view.IsShowing = false;
        try
        {
            view.OnHideStart();
        }
        catch (Exception failure)
        {
            // Close it anyway: the next screen or scene may be waiting for that.
            view.World.Log.Error(view.ToString(), failure);
            view.OnHideComplete();
        }
    }

    /// <summary>Called by a view when its show transition has ended.</summary>
    public void ScreenShowComplete(AbstractView view)
    {
        Show(view, view.OnShowComplete);
        ReleaseCover();
    }

    /// <summary>Called by a view that has finished hiding and is being destroyed.</summary>
    public void ScreenClosedComplete(AbstractView view)
    {
        if (IsOpenOverlay(view))
            OverlayClosedComplete(view);
        else if (view == CurrentScreen)
            CurrentScreenClosedComplete(view);
    }

    void CurrentScreenClosedComplete(AbstractView view)
    {
        CurrentScreen = null;
        if (IsLeaving)
            StartLoadingScene();
        else if (TargetScreen == view)
            TargetScreen = null;
        else if (TargetScreen?.showingType == AbstractView.ShowingTypes.WaitForPreviousHideTransition)
            ScreenOpen();
    }
}
