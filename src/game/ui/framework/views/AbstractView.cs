namespace Lattix;

/// <summary>
/// Base class of all screens, overlays and popups. The view manager copies a view from its template and calls its hooks
/// in this order: <see cref="Setup"/>, <see cref="OnShowStart"/>, <see cref="OnShowComplete"/>,
/// <see cref="OnHideStart"/>, <see cref="OnHideComplete"/>. Overrides normally call the base method.
/// </summary>
public abstract class AbstractView : ViewRequest
{
    public enum ShowingTypes
    {
        /// <summary>The new screen starts to show once the previous screen has closed.</summary>
        WaitForPreviousHideTransition = 0,

        /// <summary>The new screen starts to show while the previous screen is still hiding.</summary>
        ShowImmediately = 1,
    }

    readonly Dictionary<string, AbstractButton> _allButtons = [];
    Routine? _transition;

    /// <summary>Whether this screen waits for the previous screen to close before showing.</summary>
    public ShowingTypes showingType { get; set; }

    /// <summary>Optional clip played while the view shows. It runs on real time, so also in a paused game.</summary>
    public AnimationClip? inTransition { get; set; }

    /// <summary>Optional clip played while the view hides. It runs on real time, so also in a paused game.</summary>
    public AnimationClip? outTransition { get; set; }

    /// <summary>Raised with this view when it has closed.</summary>
    public Signal<AbstractView> ViewClosedEvent { get; } = new();

    /// <summary>Raised by <see cref="DispatchEventToModel"/>.</summary>
    public Signal<AbstractView, SObject> ViewEvent { get; } = new();

    /// <summary>What the back key does to this view while it is open as an overlay.</summary>
    public virtual BackKeyRule BackKey => BackKeyRule.StaysOpen;

    /// <summary>The open overlays that are blocking this screen's input.</summary>
    internal List<AbstractView> InputsDisabledBy { get; } = [];

    /// <summary>
    /// Called once before the view shows, with its whole hierarchy active. The base method sets up the view's inputs
    /// and indexes its buttons by name.
    /// </summary>
    public virtual void Setup(ViewManagerBase manager)
    {
        IsSettingUp = true;
        _manager = manager;
        _allButtons.Clear();
        foreach (var input in Object.GetAllInChildren<AbstractInput>())
        {
            input.Setup(this);
            if (input is AbstractButton button)
                Register(button);
        }
        foreach (var group in Object.GetAllInChildren<AutoFlowButtonGroup>())
            group.Setup(this);
        foreach (var item in Object.GetAllInChildren<PositionItem>())
            item.SetPosition();
    }

    void Register(AbstractButton button)
    {
        var name = button.Name;
        if (_allButtons.TryAdd(name, button))
            return;
        World.Log.Warning(
            $"Lattix -- Duplicate Button Names: More than one button has the name: {name} on the view: {Name} so it has been renamed"
        );
        for (var number = _allButtons.Count; !_allButtons.TryAdd(button.Name, button); number++)
            button.Name = name + number;
    }

    /// <summary>
    /// Called when the view starts to show, with the data of its request. An override that plays its own animation
    /// instead of calling the base method must call <see cref="OnShowComplete"/> at the end.
    /// </summary>
    public virtual void OnShowStart(SObject? data)
    {
        ToggleEnabledInputs(false);
        PlayTransition(inTransition, TransitionShowComplete);
    }

    void TransitionShowComplete() => _manager?.ScreenShowComplete(this);

    /// <summary>
    /// Called when the view has finished showing. The base method enables its inputs, unless an overlay blocks them.
    /// </summary>
    public virtual void OnShowComplete()
    {
        ToggleEnabledInputs(InputsDisabledBy.Count == 0);
        IsSettingUp = false;
        LoadComplete();
    }

    public virtual void LoadComplete() => _manager?.ViewCompletedLoading(this);

    /// <summary>
    /// Called when the view starts to hide. An override that plays its own animation instead of calling the base method
    /// must call <see cref="OnHideComplete"/> at the end.
    /// </summary>
    public virtual void OnHideStart()
    {
        ToggleEnabledInputs(false);
        PlayTransition(outTransition, OnHideComplete);
    }

    /// <summary>
    /// Called when the view has finished hiding; the base method destroys it. A forced close calls this hook without
    /// <see cref="OnHideStart"/>.
    /// </summary>
    public virtual void OnHideComplete()
    {
        if (_manager is not { } manager)
            return;
        _manager = null;
        // The next screen opens inside the manager's call. It must not find this one, and it may throw.
        Object.Destroy();
        try
        {
            manager.ScreenClosedComplete(this);
        }
        finally
        {
            ViewClosedEvent.Raise(this);
        }
    }

    /// <summary>Sends data to the models that this view is registered with.</summary>
    public void DispatchEventToModel(SObject data) => ViewEvent.Raise(this, data);

    /// <summary>Called on the current screen when the back key is pressed and there is no popup to close.</summary>
    public virtual void OnBackKey() { }

    /// <summary>Runs the idle timer. A view gives no hints behind a popup.</summary>
    public override void UpdateIdle()
    {
        if (_canPlayIdle && _idleCounter >= _idleTime && _manager?.ScreenCover is { } cover && cover != this)
            ResetIdle();
        else
            base.UpdateIdle();
    }

    void PlayTransition(AnimationClip? clip, Action done)
    {
        _transition?.Stop();
        _transition = PlayClip(clip, realTime: true, clip is null ? done : IfStillOpen(done));
    }

    /// <summary>
    /// Wraps an animation's completion callback so that it does nothing if the view has closed meanwhile.
    /// </summary>
    protected Action IfStillOpen(Action action) =>
        () =>
        {
            if (HasManager)
                action();
        };

    /// <summary>
    /// Returns the button on the object with this name, or null. <see cref="Setup"/> appends a number to duplicate
    /// names.
    /// </summary>
    public AbstractButton? GetButtonForName(string name) => _allButtons.GetValueOrDefault(name);

    /// <summary>Returns the canvas button with this object name. Works from <see cref="Setup"/> on.</summary>
    /// <exception cref="InvalidOperationException">The view has no such button.</exception>
    public LattixUGUIButton RequireButton(string name) =>
        GetButtonForName(name) as LattixUGUIButton
        ?? throw new InvalidOperationException($"{this} has no canvas button \"{name}\".");

    public void AddButtonPressedHandler(string name, Action callback) =>
        FindButton(name)?.AddButtonPressedHandlerNoButton(callback);

    public void AddButtonDownHandler(string name, Action callback) =>
        FindButton(name)?.AddButtonDownHandlerNoButton(callback);

    AbstractButton? FindButton(string name)
    {
        var button = GetButtonForName(name);
        if (button is null)
            World.Log.Error($"{this} has no button \"{name}\"");
        return button;
    }

    public virtual void EnableAllInputs() => ToggleEnabledInputs(true);

    public void DisableAllInputs() => ToggleEnabledInputs(false);

    /// <summary>
    /// Enables or disables the inputs on the view's active objects. Inputs on inactive objects are skipped, so code
    /// that activates one later must also enable it.
    /// </summary>
    public void ToggleEnabledInputs(bool enabled)
    {
        foreach (var input in Object.GetAllInChildren<AbstractInput>())
        {
            try
            {
                input.ToggleEnabledInput(enabled);
            }
            catch (Exception failure)
            {
                World.Log.Error(input.ToString(), failure);
            }
        }
    }
}
