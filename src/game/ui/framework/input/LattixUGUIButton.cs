using System.Numerics;

namespace Lattix;

/// <summary>
/// A button on a canvas, as nearly all of the game's buttons are. It plays a click when it goes down, and can pulse to
/// attract attention.
/// </summary>
public class LattixUGUIButton : AbstractButton, IPointerHover, IPointerDown, IPointerUp
{
    const float PulseScale = 1.1f;
    const float PulseSeconds = 0.2f;
    const int PulseLoops = 6;

    Tween? _pulse;
    Vector3 _scaleAtRest;

    /// <summary>True while the button accepts input. False until its view has finished showing.</summary>
    public bool _enabled { get; private set; }

    /// <summary>The engine's button on the same object.</summary>
    public Button Button => field ??= Object.GetOrAdd<Button>();

    /// <summary>The button's icon, set by the template. Throws if the button has no icon.</summary>
    public Image Icon
    {
        get => field ?? throw new InvalidOperationException($"{this} has no icon.");
        set;
    }

    /// <summary>The text on the button, set by the template. Throws if the button has no text.</summary>
    public Text Label
    {
        get => field ?? throw new InvalidOperationException($"{this} has no label.");
        set;
    }

    public override void Setup(AbstractView view)
    {
        Button.Clicked.Add(ButtonPressed);
        base.Setup(view);
    }

    public override void ToggleEnabledInput(bool enabled)
    {
        _enabled = enabled;
        Button.Interactable = enabled;
        base.ToggleEnabledInput(enabled);
        if (enabled)
            SetGreyedOut(false);
    }

    public override void ChangeState(ButtonState state)
    {
        Button.Interactable = state != ButtonState.Inactive;
        SetGreyedOut(state == ButtonState.Inactive);
    }

    /// <summary>
    /// Greys the button out or restores it. Only the inactive state is grey: a button whose input is merely disabled
    /// looks normal.
    /// </summary>
    void SetGreyedOut(bool greyedOut)
    {
        if (Object.Get<ButtonAnimator>() is { } animator)
            animator.GreyedOut = greyedOut;
    }

    public virtual void OnPointerDown(UiPointer pointer)
    {
        if (_enabled)
            ButtonDown();
    }

    public virtual void OnPointerUp(UiPointer pointer)
    {
        if (_enabled)
            ButtonUp();
    }

    public virtual void OnPointerEnter(UiPointer pointer)
    {
        if (_enabled)
            PointerEntered();
    }

    public virtual void OnPointerExit(UiPointer pointer)
    {
        if (_enabled)
            PointerLeft();
    }

    protected override void ButtonDown()
    {
        if (Services.Sound is { } sound)
            sound.UIChannel.Play(Widgets.Style.ButtonClickSound);
        StopPulse();
        World.Tweens.Stop(Object, complete: true);
        base.ButtonDown();
    }

    protected override void ButtonPressed()
    {
        if (_enabled)
            base.ButtonPressed();
    }

    /// <summary>Runs the pressed handlers from code, and shows the button pressed for a moment.</summary>
    public void AutoPressButton()
    {
        Button.Interactable = true;
        Button.ShowPressedFor(0.3f);
        RunPressedHandlers();
    }

    /// <summary>Grows and shrinks the button three times to attract attention.</summary>
    public void Pulse() => Pulse(PulseLoops);

    /// <summary>Pulses the button until it is pressed or <see cref="StopPulse"/> is called.</summary>
    public void PulseLoop() => Pulse(Motion.Forever);

    void Pulse(int loops)
    {
        StopPulse();
        _scaleAtRest = Object.LocalScale;
        _pulse = Object.ScaleTo(
            _scaleAtRest * new Vector3(PulseScale, PulseScale, 1),
            new Motion(PulseSeconds, Ease.InOutQuad) { Loops = loops, PingPong = true }
        );
    }

    public void StopPulse()
    {
        if (_pulse is not { IsRunning: true })
            return;
        _pulse.Stop();
        Object.LocalScale = _scaleAtRest;
    }
}
