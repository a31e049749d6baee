namespace Lattix;

/// <summary>
/// A screen, or an overlay on top of it. The manager makes it from its template, shows it, hides it and takes it away; a
/// view does its own part in overrides of the steps below, which call these.
/// </summary>
public abstract class AbstractView : ViewRequest
{
    public enum ShowingTypes
    {
        /// <summary>The screen before it goes first.</summary>
        WaitForPreviousHideTransition = 0,

        /// <summary>It comes while the one before it goes.</summary>
        ShowImmediately = 1,
    }

    readonly Dictionary<string, AbstractButton> _allButtons = [];
    Routine? _transition;

    /// <summary>How this screen takes the place of the one before it.</summary>
    public ShowingTypes showingType { get; set; }

    /// <summary>Played while it comes, also in a paused game.</summary>
    public AnimationClip? inTransition { get; set; }

    /// <summary>Played while it goes.</summary>
    public AnimationClip? outTransition { get; set; }

    /// <summary>Raised with this view when it has closed, for whoever has opened it.</summary>
    public Signal<AbstractView> ViewClosedEvent { get; } = new();

    /// <summary>Open overlays that want no input below them.</summary>
    internal List<AbstractView> InputsDisabledBy { get; } = [];

    /// <summary>Once, before it is shown. Everything in its tree is there and active.</summary>
    public virtual void Setup(ViewManagerBase manager)
    {
        IsSettingUp = true;
        _manager = manager;
        _allButtons.Clear();
        foreach (var input in Object.GetAllBelow<AbstractInput>())
        {
            input.Setup(this);
            if (input is AbstractButton button)
                Register(button);
        }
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

    /// <summary>It begins to show. An override that shows it in its own way ends with <see cref="OnShowComplete"/>.</summary>
    public virtual void OnShowStart(SObject? data)
    {
        ToggleEnabledInputs(false);
        PlayTransition(inTransition, TransitionShowComplete);
    }

    void TransitionShowComplete() => _manager?.ScreenShowComplete(this);

    /// <summary>It stands in full view and takes input.</summary>
    public virtual void OnShowComplete()
    {
        ToggleEnabledInputs(InputsDisabledBy.Count == 0);
        IsSettingUp = false;
        LoadComplete();
    }

    public virtual void LoadComplete() => _manager?.ViewCompletedLoading(this);

    /// <summary>It begins to hide. An override that hides it in its own way ends with <see cref="OnHideComplete"/>.</summary>
    public virtual void OnHideStart()
    {
        ToggleEnabledInputs(false);
        PlayTransition(outTransition, OnHideComplete);
    }

    /// <summary>It is out of sight and goes. Called without the step before when it has to go at once.</summary>
    public virtual void OnHideComplete()
    {
        if (_manager is not { } manager)
            return;
        _manager = null;
        manager.ScreenClosedComplete(this);
        Object.Destroy();
        ViewClosedEvent.Raise(this);
    }

    void PlayTransition(AnimationClip? clip, Action done)
    {
        _transition?.Stop();
        if (clip is null)
            done();
        else
            _transition = Run(PlayAndCallbackRealTime(clip, done));
    }

    IEnumerator<Wait> PlayAndCallbackRealTime(AnimationClip clip, Action callback)
    {
        var player = Object.GetOrAdd<ClipPlayer>();
        player.RealTime = true;
        player.Add(clip.Name, clip with { Loop = false });
        player.Play(clip.Name);
        yield return Wait.Until(() => !player.IsPlaying);
        WhileOpen(callback)();
    }

    /// <summary>For an animation's end, which means nothing any more once the view has closed in another way.</summary>
    protected Action WhileOpen(Action action) =>
        () =>
        {
            if (HasManager)
                action();
        };

    /// <summary>The button on the object of this name; a second one of a name has got a number behind it.</summary>
    public AbstractButton? GetButtonForName(string name) => _allButtons.GetValueOrDefault(name);

    /// <summary>Returns the canvas button on the object with this name. Available from <see cref="Setup"/> on.</summary>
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

    /// <summary>Those on hidden objects are left as they are: who shows one later switches it on.</summary>
    public void ToggleEnabledInputs(bool enabled)
    {
        foreach (var input in Object.GetAllBelow<AbstractInput>())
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
