namespace Lattix;

/// <summary>
/// Base class of buttons. A view finds a button by its object's name and adds handlers after the button's set-up.
/// Alternatively, the template names a view that the button opens or closes.
/// </summary>
public abstract class AbstractButton : AbstractInput, IControl
{
    public enum ButtonActionType
    {
        DoNothing = 0,
        Open = 1,
        Close = 2,
    }

    public enum ButtonState
    {
        Up = 0,
        Down = 1,
        Inactive = 2,
    }

    /// <summary>
    /// A press of this many seconds or more counts as a resting hand, and doesn't call the pressed handlers.
    /// </summary>
    const double MaxPressSeconds = 0.5;

    readonly ButtonCallbacks _pressed;
    readonly ButtonCallbacks _down;
    readonly ButtonCallbacks _up;
    readonly ButtonCallbacks _enter;
    readonly ButtonCallbacks _exit;
    double _buttonDownTime;

    protected AbstractButton() =>
        (_pressed, _down, _up, _enter, _exit) = (new(this), new(this), new(this), new(this), new(this));

    public ButtonActionType buttonActionType;

    /// <summary>The view that the button opens or closes.</summary>
    public Type? targetView;

    /// <summary>True to open <see cref="targetView"/> as a screen, false to open it as an overlay.</summary>
    public bool openAsScreen = true;

    /// <summary>True if the overlay that this button opens blocks the screen's input.</summary>
    public bool disableInputsOnOverlay;

    /// <summary>Connects the button to its view, and removes all pressed and down handlers added earlier.</summary>
    public override void Setup(AbstractView view)
    {
        _pressed.Clear();
        _down.Clear();
        base.Setup(view);
    }

    protected override void Cleanup()
    {
        base.Cleanup();
        _pressed.Clear();
        _down.Clear();
    }

    /// <summary>Adds a handler that is called when the button is released after a short press.</summary>
    public void AddButtonPressedHandler(Action<AbstractButton> callback) => _pressed.Add(callback);

    public void AddButtonPressedHandlerNoButton(Action callback) => _pressed.Add(callback);

    /// <summary>Adds a handler that is called when the button goes down.</summary>
    public void AddButtonDownHandler(Action<AbstractButton> callback) => _down.Add(callback);

    public void AddButtonDownHandlerNoButton(Action callback) => _down.Add(callback);

    public void AddButtonUpHandler(Action<AbstractButton> callback) => _up.Add(callback);

    public void AddButtonUpHandlerNoButton(Action callback) => _up.Add(callback);

    public void AddButtonEnterHandler(Action<AbstractButton> callback) => _enter.Add(callback);

    public void AddButtonEnterHandlerNoButton(Action callback) => _enter.Add(callback);

    public void AddButtonExitHandler(Action<AbstractButton> callback) => _exit.Add(callback);

    public void AddButtonExitHandlerNoButton(Action callback) => _exit.Add(callback);

    /// <summary>Makes a press open a screen, if <see cref="buttonActionType"/> is Open.</summary>
    public void OpenViewOnPressed<T>()
        where T : AbstractView => (targetView, openAsScreen) = (typeof(T), true);

    /// <summary>Makes a press open or close an overlay, as <see cref="buttonActionType"/> says.</summary>
    public void OpenOverlayOnPressed<T>()
        where T : AbstractView => (targetView, openAsScreen) = (typeof(T), false);

    /// <summary>Pass true to enable the button, or false to disable it and make it look inactive.</summary>
    public void ToggleButtonInactive(bool active)
    {
        ToggleEnabledInput(active);
        ChangeState(active ? ButtonState.Up : ButtonState.Inactive);
    }

    public virtual void ChangeState(ButtonState state) { }

    /// <summary>Returns whether a press that has lasted this long no longer counts when it is released.</summary>
    internal static bool IsHeldTooLong(double seconds) => seconds >= MaxPressSeconds - Clock.Tolerance;

    protected virtual void ButtonDown()
    {
        _buttonDownTime = World.Time.RealNow;
        _down.Invoke();
    }

    private protected void RunPressedHandlers() => _pressed.Invoke();

    protected virtual void ButtonPressed()
    {
        if (!IsHeldTooLong(World.Time.RealNow - _buttonDownTime))
            RunPressedHandlers();
        if (targetView is null)
            return;
        if (buttonActionType == ButtonActionType.Close)
            _view?.RequestOverlayClose(targetView);
        else if (buttonActionType == ButtonActionType.Open && openAsScreen)
            _view?.RequestView(targetView);
        else if (buttonActionType == ButtonActionType.Open)
            _view?.RequestOverlay(targetView, disableInputsOnOverlay);
    }

    protected void ButtonUp() => _up.Invoke();

    protected void PointerEntered() => _enter.Invoke();

    protected void PointerLeft() => _exit.Invoke();
}
