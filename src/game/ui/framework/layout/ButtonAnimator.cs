using System.Numerics;

namespace Zorvane;

/// <summary>
/// Animates a button: its face goes down in the frame of the press and springs back on release. Only descendants are
/// animated, so a view is free to move and scale the button's own object. The face of a button that is held for too long
/// to be clicked springs back at once, to invite another press.
/// </summary>
public sealed class ButtonAnimator : Component
{
    /// <summary>The spring stops when the face is this close to its target height.</summary>
    const float RestThreshold = 0.002f;

    // The height of the face: 0 is pressed, 1 is at rest.
    float _height = 1;
    float _target = 1;
    float _velocity;
    double _pressedAt;

    public ButtonAnimation Animation { get; set; } = new();

    /// <summary>The parent of the button's visible parts. It is squashed about its pivot.</summary>
    public SceneObject? Look { get; set; }

    /// <summary>The part of the button that moves down when it is pressed.</summary>
    public SceneObject? Face { get; set; }

    /// <summary>The distance in UI units that the face moves down when the button is pressed.</summary>
    public float PressDepth { get; set; }

    /// <summary>True to draw the button in grey, to show that it is inactive.</summary>
    public bool GreyedOut
    {
        get;
        set
        {
            if (field == value || Look is null)
                return;
            field = value;
            var grey = Widgets.GreyedOutMaterial;
            foreach (var drawable in Look.GetAllInChildren<Drawable>(includeInactive: true))
                if (drawable.Material == (value ? null : grey))
                    drawable.Material = value ? grey : null;
        }
    }

    protected override void OnCreated() => Object.Get<Control>()?.StateChanged.Add(HandleStateChanged);

    void HandleStateChanged(ControlState state)
    {
        _target = state switch
        {
            ControlState.Pressed => 0,
            ControlState.Hovered => Animation.HoverHeight,
            _ => 1,
        };
        if (state == ControlState.Pressed)
            (_height, _velocity, _pressedAt) = (0, 0, World.Time.RealNow);
        ApplyPose();
    }

    protected override void OnFrame()
    {
        if (_target == 0 && AbstractButton.IsHeldTooLong(World.Time.RealNow - _pressedAt))
            _target = 1;
        if (_height == _target && _velocity == 0)
            return;
        StepSpring(World.Time.RealFrameTime);
        ApplyPose();
    }

    /// <summary>
    /// Advances the damped spring with its closed-form solution, so that it behaves the same at any frame rate.
    /// </summary>
    void StepSpring(float seconds)
    {
        var angularFrequency = Animation.Frequency * MathF.Tau;
        var damping = -MathF.Log(MathF.Max(Animation.Bounce, 0.001f)) * Animation.Frequency;
        var (sin, cos) = MathF.SinCos(angularFrequency * seconds);
        var decay = MathF.Exp(-damping * seconds);
        var offset = _height - _target;
        var sineTerm = (_velocity + damping * offset) / angularFrequency;
        _height = _target + decay * (offset * cos + sineTerm * sin);
        _velocity = decay * (_velocity * cos - (damping * sineTerm + angularFrequency * offset) * sin);
        if (MathF.Abs(_height - _target) < RestThreshold && MathF.Abs(_velocity) < RestThreshold * angularFrequency)
            (_height, _velocity) = (_target, 0);
    }

    void ApplyPose()
    {
        if (Face?.Rect is { } face)
            face.AnchoredPosition = new Vector2(0, PressDepth * _height);
        var squash = Animation.Squash * (1 - _height);
        if (Look is not null)
            Look.LocalScale = new Vector3(1 + squash, 1 - squash, 1);
    }
}
