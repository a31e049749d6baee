namespace Lattix;

// Overlays: any number may be open, one of each class.
public abstract partial class ViewManagerBase
{
    private protected readonly Dictionary<Type, AbstractView> _currentOverlays = [];

    /// <summary>Overlays that have been requested but have not started to show, with the data of each request.</summary>
    readonly Dictionary<AbstractView, SObject?> _pendingOverlays = [];

    /// <summary>Raised when an overlay begins to show.</summary>
    public Signal<AbstractView> OverlayOpened { get; } = new();

    /// <summary>Raised when an overlay is out of sight.</summary>
    public Signal<AbstractView> OverlayClosed { get; } = new();

    public AbstractView RequestOverlay(Type overlay) => RequestOverlay(overlay, null);

    public T RequestOverlay<T>()
        where T : AbstractView => RequestOverlay<T>(null);

    public T RequestOverlay<T>(SObject? data)
        where T : AbstractView => (T)RequestOverlay(typeof(T), data);

    public T RequestOverlay<T>(SObject? data, bool disableInputs)
        where T : AbstractView => (T)RequestOverlay(typeof(T), data, disableInputs);

    /// <param name="overlay">The class of the overlay.</param>
    /// <param name="data">Handed to it.</param>
    /// <param name="disableInputs">All that lies below takes no input while it is open.</param>
    public AbstractView RequestOverlay(Type overlay, SObject? data, bool disableInputs)
    {
        data ??= new SObject();
        data.AddBool(SObject.DisableInputsOnOverlay, disableInputs);
        return RequestOverlay(overlay, data);
    }

    public AbstractView RequestOverlay(Type overlay, SObject? data)
    {
        if (_currentOverlays.TryGetValue(overlay, out var open))
        {
            World.Log.Info("OVERLAY ALREADY SHOWING:: " + overlay.Name);
            return open;
        }
        var made = Make(overlay);
        SetUp(made);
        if (data?.GetBool(SObject.DisableInputsOnOverlay) == true)
            DisableInputsBelow(made);
        _currentOverlays.Add(overlay, made);
        _pendingOverlays.Add(made, data);
        Run(OpenDelayed(made));
        return made;
    }

    void DisableInputsBelow(AbstractView overlay)
    {
        foreach (var below in _currentOverlays.Values)
            below.DisableAllInputs();
        CurrentScreen?.DisableAllInputs();
        CurrentScreen?.InputsDisabledBy.Add(overlay);
    }

    /// <summary>Two frames are left to fill it before it is seen.</summary>
    IEnumerator<Wait> OpenDelayed(AbstractView overlay)
    {
        overlay.Object.Active = true;
        yield return Wait.FrameEnd;
        yield return Wait.FrameEnd;
        ShowIfPending(overlay);
    }

    void ShowIfPending(AbstractView overlay)
    {
        if (!_pendingOverlays.Remove(overlay, out var data))
            return;
        overlay.IsShowing = true;
        overlay.OnShowStart(data);
        if (IsOpenOverlay(overlay))
            OverlayOpened.Raise(overlay);
    }

    bool IsOpenOverlay(AbstractView view) => _currentOverlays.GetValueOrDefault(view.GetType()) == view;

    public void RequestOverlayClose(Type overlay)
    {
        if (!_currentOverlays.TryGetValue(overlay, out var open))
            return;
        try
        {
            // What an overlay does when it is closed often depends on its data, which it only gets in OnShowStart.
            ShowIfPending(open);
        }
        finally
        {
            if (IsOpenOverlay(open) && !open.IsHiding)
                Hide(open);
        }
    }

    public void RequestOverlayClose<T>()
        where T : AbstractView => RequestOverlayClose(typeof(T));

    /// <summary>All but these classes.</summary>
    public void RequestOverlayCloseAll(List<Type> exceptions)
    {
        foreach (var overlay in _currentOverlays.Keys.Except(exceptions).ToArray())
            RequestOverlayClose(overlay);
    }

    public void RequestOverlayForceClose(Type overlay) => _currentOverlays.GetValueOrDefault(overlay)?.OnHideComplete();

    public void RequestOverlayForceClose<T>()
        where T : AbstractView => RequestOverlayForceClose(typeof(T));

    /// <summary>All but these classes, at once. What covers a change of scene stays too.</summary>
    public void RequestOverlayForceCloseAll(List<Type> exceptions)
    {
        foreach (var (type, overlay) in _currentOverlays.ToArray())
        {
            if (overlay == _sceneLoadingOverlay || exceptions.Contains(type))
                continue;
            try
            {
                overlay.OnHideComplete();
            }
            catch (Exception failure)
            {
                // The others have to go all the same, or the next scene never comes.
                World.Log.Error(overlay.ToString(), failure);
            }
        }
    }

    void OverlayClosedComplete(AbstractView overlay)
    {
        _currentOverlays.Remove(overlay.GetType());
        _pendingOverlays.Remove(overlay);
        if (
            CurrentScreen is { } screen
            && screen.InputsDisabledBy.Remove(overlay)
            && screen.InputsDisabledBy.Count == 0
        )
            screen.EnableAllInputs();
        foreach (var left in _currentOverlays.Values)
            left.EnableAllInputs();
        if (overlay == _sceneLoadingOverlay)
            CoverClosed();
        OverlayClosed.Raise(overlay);
    }
}
