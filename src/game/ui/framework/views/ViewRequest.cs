namespace Lattix;

/// <summary>
/// The part of a view that forwards requests to the view manager. Data stored with <c>SendDataToView</c> is passed
/// along with this view's next request for the target view.
/// </summary>
public abstract class ViewRequest : VelmoBehaviour, IRequestable
{
    readonly Dictionary<Type, SObject> _viewDataforTransitions = [];

    /// <summary>The view's manager. Null before the view's set-up and after it has closed.</summary>
    protected ViewManagerBase? _manager;

    internal bool HasManager => _manager is not null;

    /// <summary>True from the view's set-up until it has finished showing.</summary>
    public bool IsSettingUp { get; private protected set; }

    /// <summary>True if the view has thrown while it was showing. It then never finishes that.</summary>
    internal bool HasFailed { get; set; }

    public bool IsShowing { get; internal set; }

    public bool IsHiding { get; internal set; }

    ViewManagerBase Manager =>
        _manager ?? throw new InvalidOperationException($"{this} can't make requests because it is not open.");

    public void SendDataToView(Type view, SObject data) => _viewDataforTransitions[view] = data;

    public void SendDataToView<T>(SObject data)
        where T : AbstractView => SendDataToView(typeof(T), data);

    public void RemoveDataForView(Type view) => _viewDataforTransitions.Remove(view);

    public void RemoveDataForView<T>()
        where T : AbstractView => RemoveDataForView(typeof(T));

    /// <summary>Returns the data that is stored for a view, without taking it.</summary>
    public SObject? GetViewDataForTransition(Type view) => _viewDataforTransitions.GetValueOrDefault(view);

    SObject? TakeData(Type view) => _viewDataforTransitions.Remove(view, out var data) ? data : null;

    public void RequestScene(LoadSceneType loadType, string sceneName, Type? loadingOverlay) =>
        Manager.RequestScene(loadType, sceneName, loadingOverlay);

    public void RequestSceneWithView(Type view, LoadSceneType loadType, string sceneName) =>
        Manager.RequestSceneWithView(view, loadType, sceneName);

    public void RequestSceneWithView<T>(LoadSceneType loadType, string sceneName)
        where T : AbstractView => RequestSceneWithView(typeof(T), loadType, sceneName);

    public void RequestSceneWithOverlay(Type overlay, LoadSceneType loadType, string sceneName) =>
        Manager.RequestSceneWithOverlay(overlay, loadType, sceneName);

    public void RequestSceneWithOverlay<T>(LoadSceneType loadType, string sceneName)
        where T : AbstractView => RequestSceneWithOverlay(typeof(T), loadType, sceneName);

    public AbstractView RequestOverlay(Type overlay) => Manager.RequestOverlay(overlay, TakeData(overlay));

    public T RequestOverlay<T>()
        where T : AbstractView => (T)RequestOverlay(typeof(T));

    /// <summary>Opens an overlay and returns it. If one of this class is already open, returns that one.</summary>
    /// <param name="overlay">The class of the overlay.</param>
    /// <param name="disableInputsOnScreen">True to block the input of the screen and the overlays already open.</param>
    public AbstractView RequestOverlay(Type overlay, bool disableInputsOnScreen) =>
        Manager.RequestOverlay(overlay, TakeData(overlay), disableInputsOnScreen);

    public T RequestOverlay<T>(bool disableInputsOnScreen)
        where T : AbstractView => (T)RequestOverlay(typeof(T), disableInputsOnScreen);

    public void RequestOverlayClose(Type overlay) => _manager?.RequestOverlayClose(overlay);

    public void RequestOverlayClose<T>()
        where T : AbstractView => RequestOverlayClose(typeof(T));

    public void RequestOverlayForceClose(Type overlay) => _manager?.RequestOverlayForceClose(overlay);

    public void RequestOverlayForceClose<T>()
        where T : AbstractView => RequestOverlayForceClose(typeof(T));

    public AbstractView? RequestView(Type view) => _manager?.RequestView(view, TakeData(view));

    public AbstractView? RequestView<T>()
        where T : AbstractView => RequestView(typeof(T));

    public AbstractView? RequestForceReopenView(Type view) => _manager?.RequestForceReopenView(view, TakeData(view));

    public AbstractView? RequestForceReopenView<T>()
        where T : AbstractView => RequestForceReopenView(typeof(T));

    /// <inheritdoc cref="ViewManagerBase.TransitionTo"/>
    public void TransitionTo(Type screen, Type transition) =>
        _manager?.TransitionTo(screen, transition, GetViewDataForTransition(transition));

    public void TransitionTo<TScreen, TTransition>()
        where TScreen : AbstractView
        where TTransition : AbstractTransition => TransitionTo(typeof(TScreen), typeof(TTransition));

    /// <inheritdoc cref="ViewManagerBase.RequestModalPopup"/>
    public AbstractModalPopup? RequestModalPopup(
        Type popup,
        Action? okCallback,
        string okText,
        Action? dismissCallback,
        string dismissText,
        string bodyText
    ) => Manager.RequestModalPopup(popup, okCallback, okText, dismissCallback, dismissText, bodyText);

    public T RequestModalPopup<T>(
        Action? okCallback,
        string okText,
        Action? dismissCallback,
        string dismissText,
        string bodyText
    )
        where T : AbstractModalPopup =>
        (T)RequestModalPopup(typeof(T), okCallback, okText, dismissCallback, dismissText, bodyText)!;

    /// <summary>Opens a message with only an OK button.</summary>
    public T RequestModalPopup<T>(Action? okCallback, string okText, string bodyText)
        where T : AbstractModalPopup => RequestModalPopup<T>(okCallback, okText, null, "", bodyText);

    /// <summary>Plays a clip once on this object and then calls back. Without a clip it calls back at once.</summary>
    private protected Routine? PlayClip(AnimationClip? clip, bool realTime, Action done)
    {
        if (clip is not null)
            return Run(Play());
        done();
        return null;

        IEnumerator<Wait> Play()
        {
            var player = Object.GetOrAdd<ClipPlayer>();
            player.RealTime = realTime;
            player.Add(clip.Name, clip with { Loop = false });
            player.Play(clip.Name);
            yield return Wait.Until(() => !player.IsPlaying);
            done();
        }
    }
}
