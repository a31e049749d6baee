namespace Lattix;

/// <summary>
/// Opens and closes all views: one screen at a time, any overlays on top of it, and what belongs to each scene. This part
/// has the screens.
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

    /// <summary>The one asked for last: once it has opened it is the current one.</summary>
    public AbstractView? TargetScreen
    {
        get => field.OrNull();
        private set;
    }

    /// <summary>Raised when a screen begins to show.</summary>
    public Signal<AbstractView> ViewOpened { get; } = new();

    /// <summary>Raised when a screen begins to hide.</summary>
    public Signal<AbstractView> ViewClosed { get; } = new();

    public AbstractView? RequestView(Type view) => RequestView(view, null);

    public AbstractView? RequestView<T>()
        where T : AbstractView => RequestView(typeof(T), null);

    public AbstractView? RequestView<T>(SObject? data)
        where T : AbstractView => RequestView(typeof(T), data);

    public AbstractView? RequestView(Type view, SObject? data)
    {
        // Who is about to leave this scene opens nothing more in it.
        if (_isLeaving || TargetScreen is { } last && (last.GetType() == view || last.IsSettingUp))
            return null;
        var target = FindInScene(view) ?? Make(view);
        SetUp(target);
        _lastScreenType = CurrentScreen?.GetType() ?? _lastScreenType;
        (TargetScreen, _targetScreenData) = (target, data);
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
        if (CurrentScreen is { } open && open == TargetScreen && open.GetType() == view)
        {
            open.Object.Destroy(atOnce: true);
            _lastScreenType = view;
        }
        return RequestView(view, data);
    }

    /// <summary>A view that came with the scene and that nobody has opened yet.</summary>
    AbstractView? FindInScene(Type view)
    {
        var found = ViewsOfScene().Find(view.IsInstanceOfType);
        found?.Object.SetParent(_lattixConfig.DetermineParentObjectPath());
        return found;
    }

    AbstractView Make(Type view)
    {
        var folder = _lattixConfig.ViewTemplatePath(view.Name);
        World.Log.Info("What is screen type to load:: " + view.Name);
        if (World.Templates.Find(folder, view.Name) is not { } template || template.Get<AbstractView>() is null)
            throw new InvalidOperationException($"There is no template for the view {view.Name}.");
        return template.Copy(_lattixConfig.DetermineParentObjectPath()).Require<AbstractView>();
    }

    /// <summary>Leaves it ready and out of sight.</summary>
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
            // Nobody would ever close it.
            view.Object.Destroy();
            throw;
        }
        view.Object.Active = false;
    }

    void ScreenOpen()
    {
        if (_isLeaving || TargetScreen is not { } opening)
            return;
        CurrentScreen = opening;
        opening.Object.Active = true;
        opening.IsShowing = true;
        opening.OnShowStart(_targetScreenData);
        // It may have led on to another one already.
        if (CurrentScreen == opening)
            ViewOpened.Raise(opening);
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
            // Others wait for it to be gone.
            view.World.Log.Error(view.ToString(), failure);
            view.OnHideComplete();
        }
    }

    /// <summary>Called by a view at the end of the way in which it comes.</summary>
    public void ScreenShowComplete(AbstractView view)
    {
        LiftCoverOnFailure(view.OnShowComplete);
        ReleaseCover();
    }

    /// <summary>Called by a view that is out of sight and about to go.</summary>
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
        if (_isLeaving)
            StartLoadingScene();
        else if (TargetScreen == view)
            TargetScreen = null;
        else if (TargetScreen?.showingType == AbstractView.ShowingTypes.WaitForPreviousHideTransition)
            ScreenOpen();
    }
}
