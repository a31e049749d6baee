using System.Numerics;

namespace Lattix;

/// <summary>
/// A button on a canvas, as nearly all buttons of the game are. It sounds when it is touched, and can swing to be
/// noticed.
/// </summary>
public class LattixUGUIButton : AbstractButton, IPointerHover, IPointerDown, IPointerUp
{
    const float PulseSize = 1.1f;
    const float PulseSeconds = 0.2f;
    const int PulseSwings = 6;

    Tween? _pulse;
    Vector3 _scaleAtRest;

    /// <summary>It answers fingers; not before its view has shown.</summary>
    public bool _enabled { get; private set; }

    /// <summary>The engine's button on the same object.</summary>
    public Button Button => field ??= Object.GetOrAdd<Button>();

    /// <summary>The image that shows the button's icon, set by the template. Throws if the button has no icon.</summary>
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
            ShowAsleep(false);
    }

    public override void ChangeState(ButtonState state)
    {
        Button.Interactable = state != ButtonState.Inactive;
        ShowAsleep(state == ButtonState.Inactive);
    }

    /// <summary>A button that only waits for its screen looks as always; one that is inactive looks asleep.</summary>
    void ShowAsleep(bool asleep)
    {
        if (Object.Get<ButtonAnimator>() is { } animator)
            animator.Asleep = asleep;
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

    /// <summary>Swings three times: "here I am".</summary>
    public void Pulse() => Pulse(PulseSwings);

    /// <summary>Swings until it is pressed or told to stop.</summary>
    public void PulseLoop() => Pulse(Motion.Forever);

    void Pulse(int swings)
    {
        StopPulse();
        _scaleAtRest = Object.LocalScale;
        _pulse = Object.ScaleTo(
            _scaleAtRest * new Vector3(PulseSize, PulseSize, 1),
            new Motion(PulseSeconds, Ease.InOutQuad) { Times = swings, BackAndForth = true }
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
