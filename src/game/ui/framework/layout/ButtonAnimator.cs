using System.Numerics;

namespace Zorvane;

/// <summary>
/// Moves a button like a toy: its face is down in the frame in which it is touched, and springs back when it is let go.
/// It moves only the parts, so that the button itself is free to be moved and scaled by its screen.
/// </summary>
public sealed class ButtonAnimator : Component
{
    /// <summary>Of the way from pressed to standing; the rest is too little to be seen.</summary>
    const float Still = 0.002f;

    // Where the face stands: 0 pressed, 1 at rest.
    float _height = 1;
    float _target = 1;
    float _speed;

    public ButtonAnimation Animation { get; set; } = new();

    /// <summary>All that is seen of the button. It is squashed about its pivot.</summary>
    public SceneObject? Look { get; set; }

    /// <summary>The part that goes down.</summary>
    public SceneObject? Face { get; set; }

    /// <summary>How far it goes down.</summary>
    public float Travel { get; set; }

    /// <summary>Grey, because it does nothing now.</summary>
    public bool Asleep
    {
        get;
        set
        {
            if (field == value || Look is null)
                return;
            field = value;
            var grey = Widgets.Asleep;
            foreach (var drawable in Look.GetAllBelow<Drawable>(inactiveToo: true))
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
            (_height, _speed) = (0, 0);
        Pose();
    }

    protected override void OnFrame()
    {
        if (_height == _target && _speed == 0)
            return;
        Swing(World.Time.RealFrameTime);
        Pose();
    }

    /// <summary>A spring that slows down, worked out exactly, so that it feels the same at any frame rate.</summary>
    void Swing(float seconds)
    {
        var pace = Animation.Pace * MathF.Tau;
        var loss = -MathF.Log(MathF.Max(Animation.Bounce, 0.001f)) * Animation.Pace;
        var (sin, cos) = MathF.SinCos(pace * seconds);
        var left = MathF.Exp(-loss * seconds);
        var way = _height - _target;
        var push = (_speed + loss * way) / pace;
        _height = _target + left * (way * cos + push * sin);
        _speed = left * (_speed * cos - (loss * push + pace * way) * sin);
        if (MathF.Abs(_height - _target) < Still && MathF.Abs(_speed) < Still * pace)
            (_height, _speed) = (_target, 0);
    }

    void Pose()
    {
        if (Face?.Rect is { } face)
            face.AnchoredPosition = new Vector2(0, Travel * _height);
        var squash = Animation.Squash * (1 - _height);
        if (Look is not null)
            Look.LocalScale = new Vector3(1 + squash, 1 - squash, 1);
    }
}
