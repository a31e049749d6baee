using System.Numerics;

namespace Engine;

public enum ControlState
{
    Usual,

    /// <summary>The mouse is over it.</summary>
    Hovered,
    Pressed,

    /// <summary>It can't be used now.</summary>
    Off,
}

/// <summary>
/// Base of everything in an interface that can be pressed: knows whether it may be used, and shows how it is touched.
/// </summary>
public abstract class Control : Component, IPointerHover, IPointerDown, IPointerUp
{
    const float SinkDepth = 4;

    static readonly Motion _sink = new(0.06f) { RealTime = true };
    static readonly Motion _springBack = new(0.25f, Ease.OutBack) { RealTime = true };

    // Pointers that are over it: both buttons of a mouse count.
    int _over;
    bool _isDown;
    float _sunk;
    Tween? _sinking;

    public bool Interactable
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = true;

    /// <summary>The part that sinks a little while it is pressed, such as a lid over the button's rim.</summary>
    public SceneObject? Face { get; set; }

    /// <summary>The image that the sprites below are shown in.</summary>
    public Image? Picture { get; set; }

    public Sprite? HoveredSprite { get; set; }

    public Sprite? PressedSprite { get; set; }

    public Sprite? OffSprite { get; set; }

    [NotAuthored]
    public ControlState State { get; private set; }

    /// <summary>Raised with each change of its state, for looks of its own.</summary>
    public Signal<ControlState> StateChanged { get; } = new();

    /// <summary>It and all groups around it may be used.</summary>
    public bool CanBeUsed
    {
        get
        {
            if (!Interactable)
                return false;
            for (var at = Object; at is not null; at = at.Parent)
                if (at.Get<CanvasGroup>() is { Enabled: true, Interactable: false })
                    return false;
            return true;
        }
    }

    public virtual void OnPointerEnter(UiPointer pointer)
    {
        _over++;
        Refresh();
    }

    public virtual void OnPointerExit(UiPointer pointer)
    {
        _over = Math.Max(0, _over - 1);
        Refresh();
    }

    public virtual void OnPointerDown(UiPointer pointer)
    {
        _isDown = true;
        Refresh();
    }

    public virtual void OnPointerUp(UiPointer pointer)
    {
        _isDown = false;
        Refresh();
    }

    protected internal override void OnCopied(Component original)
    {
        // Copied while it was pressed.
        if (Face is not null)
            Face.LocalPosition += new Vector3(0, ((Control)original)._sunk, 0);
    }

    internal override void Switched(bool on)
    {
        (_over, _isDown) = (0, false);
        Refresh();
        if (on)
            return;
        _sinking?.Stop();
        Sink(0);
    }

    internal void Refresh()
    {
        if (!IsCreated)
            return;
        var state =
            !CanBeUsed ? ControlState.Off
            : _isDown && _over > 0 ? ControlState.Pressed
            : _over > 0 ? ControlState.Hovered
            : ControlState.Usual;
        if (state == State)
            return;
        var wasPressed = State == ControlState.Pressed;
        State = state;
        if (Picture.Exists())
            Picture.StandIn = state switch
            {
                ControlState.Hovered => HoveredSprite,
                ControlState.Pressed => PressedSprite,
                ControlState.Off => OffSprite,
                _ => null,
            };
        if (Face.Exists() && wasPressed != (state == ControlState.Pressed))
        {
            _sinking?.Stop();
            _sinking = World.Tweens.Start(
                this,
                static control => control._sunk,
                static (control, depth) => control.Sink(depth),
                wasPressed ? 0 : SinkDepth,
                wasPressed ? _springBack : _sink
            );
        }
        StateChanged.Raise(state);
    }

    void Sink(float depth)
    {
        if (_sunk == depth || !Face.Exists())
            return;
        Face.LocalPosition += new Vector3(0, _sunk - depth, 0);
        _sunk = depth;
    }
}
