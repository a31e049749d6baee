namespace Lattix;

// Overlays: any number may be open, but only one of each class.
public abstract partial class ViewManagerBase
{
    /// <summary>The open overlays, from the oldest to the newest.</summary>
    private protected readonly OrderedDictionary<Type, AbstractView> _currentOverlays = [];

    /// <summary>Requested overlays that have not started to show, each with the data of its request.</summary>
    readonly Dictionary<AbstractView, SObject?> _pendingOverlays = [];

    public IReadOnlyCollection<AbstractView> OpenOverlays => _currentOverlays.Values;

    /// <summary>The newest popup, which is an overlay that the back key closes, or null.</summary>
    public AbstractView? TopPopup
    {
        get
        {
            // Some callers ask in every frame, so this must not allocate.
            AbstractView? top = null;
            foreach (var overlay in _currentOverlays.Values)
                if (overlay.BackKey != BackKeyRule.StaysOpen)
                    top = overlay;
            return top;
        }
    }

    /// <summary>What covers the screen and would get the back key in its place, or null.</summary>
    public Component? ScreenCover => World.Find<BackKeyCatcher>() ?? (Component?)TopPopup;

    /// <summary>Raised when an overlay starts to show.</summary>
    public Signal<AbstractView> OverlayOpened { get; } = new();

    /// <summary>Raised when an overlay has finished hiding.</summary>
    public Signal<AbstractView> OverlayClosed { get; } = new();

    public AbstractView RequestOverlay(Type overlay) => RequestOverlay(overlay, null);

    public T RequestOverlay<T>()
        where T : AbstractView => RequestOverlay<T>(null);

    public T RequestOverlay<T>(SObject? data)
        where T : AbstractView => (T)RequestOverlay(typeof(T), data);

    public T RequestOverlay<T>(SObject? data, bool disableInputs)
        where T : AbstractView => (T)RequestOverlay(typeof(T), data, disableInputs);

    /// <summary>
    /// Opens an overlay and returns it. If one of this class is already open, returns that one; if that one is hiding,
    /// it is closed at once and replaced.
    /// </summary>
    /// <param name="overlay">The class of the overlay.</param>
    /// <param name="data">Passed to the overlay's <see cref="AbstractView.OnShowStart"/>.</param>
    /// <param name="disableInputs">True to block the input of the screen and the overlays already open.</param>
    public AbstractView RequestOverlay(Type overlay, SObject? data, bool disableInputs)
    {
        data ??= new SObject();
        data.AddBool(SObject.DisableInputsOnOverlay, disableInputs);
        return RequestOverlay(overlay, data);
    }

    public AbstractView RequestOverlay(Type overlay, SObject? data)
    {
        if (_currentOverlays.GetValueOrDefault(overlay) is { IsHiding: true } hiding)
            hiding.OnHideComplete();
        if (_currentOverlays.TryGetValue(overlay, out var open))
        {
            World.Log.Info("OVERLAY ALREADY SHOWING:: " + overlay.Name);
            return open;
        }
        var instance = Instantiate(overlay);
        SetUp(instance);
        if (data?.GetBool(SObject.DisableInputsOnOverlay) == true)
            BlockOtherViews(instance);
        _currentOverlays.Add(overlay, instance);
        _pendingOverlays.Add(instance, data);
        Run(OpenDelayed(instance));
        return instance;
    }

    void BlockOtherViews(AbstractView overlay)
    {
        foreach (var other in _currentOverlays.Values)
            other.DisableAllInputs();
        CurrentScreen?.DisableAllInputs();
        CurrentScreen?.InputsDisabledBy.Add(overlay);
    }

    /// <summary>
    /// Starts to show the overlay at the end of the next frame, which gives its opener time to fill it in.
    /// </summary>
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

    /// <summary>Closes all overlays with their hide animations, except the listed classes.</summary>
    public void RequestOverlayCloseAll(List<Type> exceptions)
    {
        foreach (var overlay in _currentOverlays.Keys.Except(exceptions).ToArray())
            RequestOverlayClose(overlay);
    }

    public void RequestOverlayForceClose(Type overlay) => _currentOverlays.GetValueOrDefault(overlay)?.OnHideComplete();

    public void RequestOverlayForceClose<T>()
        where T : AbstractView => RequestOverlayForceClose(typeof(T));

    /// <summary>
    /// Closes all overlays immediately, except the listed classes and the cover of a running scene change.
    /// </summary>
    public void RequestOverlayForceCloseAll(List<Type> exceptions)
    {
        foreach (var (type, overlay) in _currentOverlays.ToArray())
        {
            if (overlay == _change?.Cover || exceptions.Contains(type))
                continue;
            try
            {
                overlay.OnHideComplete();
            }
            catch (Exception failure)
            {
                // The other overlays must still close, or the next scene never loads.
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
        foreach (var remaining in _currentOverlays.Values)
            if (!remaining.IsHiding)
                remaining.EnableAllInputs();
        if (overlay == _change?.Cover)
            CoverClosed();
        OverlayClosed.Raise(overlay);
    }
}
