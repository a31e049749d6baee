namespace Lattix;

/// <summary>
/// A button that its view finds by the name of its object. Screens add their handlers once it is set up, or it is told
/// in its template which view it opens or closes.
/// </summary>
public abstract class AbstractButton : AbstractInput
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

    /// <summary>A press that lasts so many seconds or longer was a hand that rested on the screen.</summary>
    const double LongestPress = 0.5;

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

    /// <summary>Opens it in place of the screen instead of over it.</summary>
    public bool openAsScreen = true;

    /// <summary>While the overlay that it opens is there, the screen doesn't answer.</summary>
    public bool disableInputsOnOverlay;

    /// <summary>Drops what was added for presses before.</summary>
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

    /// <summary>Called after a press and release of the button.</summary>
    public void AddButtonPressedHandler(Action<AbstractButton> callback) => _pressed.Add(callback);

    public void AddButtonPressedHandlerNoButton(Action callback) => _pressed.Add(callback);

    /// <summary>Called as soon as it goes down.</summary>
    public void AddButtonDownHandler(Action<AbstractButton> callback) => _down.Add(callback);

    public void AddButtonDownHandlerNoButton(Action callback) => _down.Add(callback);

    public void AddButtonUpHandler(Action<AbstractButton> callback) => _up.Add(callback);

    public void AddButtonUpHandlerNoButton(Action callback) => _up.Add(callback);

    public void AddButtonEnterHandler(Action<AbstractButton> callback) => _enter.Add(callback);

    public void AddButtonEnterHandlerNoButton(Action callback) => _enter.Add(callback);

    public void AddButtonExitHandler(Action<AbstractButton> callback) => _exit.Add(callback);

    public void AddButtonExitHandlerNoButton(Action callback) => _exit.Add(callback);

    /// <summary>Inactive, it doesn't answer and looks so.</summary>
    public void ToggleButtonInactive(bool active)
    {
        ToggleEnabledInput(active);
        ChangeState(active ? ButtonState.Up : ButtonState.Inactive);
    }

    public virtual void ChangeState(ButtonState state) { }

    protected virtual void ButtonDown()
    {
        _buttonDownTime = World.Time.RealNow;
        _down.Call();
    }

    protected virtual void ButtonPressed()
    {
        if (World.Time.RealNow - _buttonDownTime < LongestPress - Clock.Tolerance)
            _pressed.Call();
        if (targetView is null)
            return;
        if (buttonActionType == ButtonActionType.Close)
            _view?.RequestOverlayClose(targetView);
        else if (buttonActionType == ButtonActionType.Open && openAsScreen)
            _view?.RequestView(targetView);
        else if (buttonActionType == ButtonActionType.Open)
            _view?.RequestOverlay(targetView, disableInputsOnOverlay);
    }

    protected void ButtonUp() => _up.Call();

    protected void PointerEntered() => _enter.Call();

    protected void PointerLeft() => _exit.Call();
}
