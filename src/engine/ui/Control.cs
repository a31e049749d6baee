using System.Numerics;

namespace Engine;

public enum ControlState
{
    Normal,

    /// <summary>A pointer is over the control.</summary>
    Hovered,
    Pressed,

    /// <summary>The control is not interactable.</summary>
    Disabled,
}

/// <summary>
/// Base class of interactive UI components. Tracks the hovered, pressed and disabled states and shows them by swapping
/// a sprite and moving a face.
/// </summary>
public abstract class Control : Component, IPointerHover, IPointerDown, IPointerUp
{
    const float SinkDepth = 4;

    static readonly Motion _sink = new(0.06f) { RealTime = true };
    static readonly Motion _springBack = new(0.25f, Ease.OutBack) { RealTime = true };

    // The number of pointers over the control. Each mouse button is a pointer of its own.
    int _hoverCount;
    bool _isDown;
    bool _showsPressed;
    float _faceDepth;
    Tween? _faceTween;

    public bool Interactable
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = true;

    /// <summary>An optional object that moves down slightly while the control is pressed.</summary>
    public SceneObject? Face { get; set; }

    /// <summary>The image that shows the hovered, pressed and disabled sprites.</summary>
    public Image? TargetImage { get; set; }

    public Sprite? HoveredSprite { get; set; }

    public Sprite? PressedSprite { get; set; }

    public Sprite? DisabledSprite { get; set; }

    [NotAuthored]
    public ControlState State { get; private set; }

    /// <summary>Raised when <see cref="State"/> changes, for custom visuals.</summary>
    public Signal<ControlState> StateChanged { get; } = new();

    /// <summary>True if the control and all enabled canvas groups that contain it are interactable.</summary>
    public bool InteractableInTree
    {
        get
        {
            if (!Interactable)
                return false;
            for (var node = Object; node is not null; node = node.Parent)
                if (node.Get<CanvasGroup>() is { Enabled: true, Interactable: false })
                    return false;
            return true;
        }
    }

    /// <summary>Looks pressed for some seconds of game time, without a pointer.</summary>
    public void ShowPressedFor(float seconds)
    {
        ShowPressed(true);
        CallLater(() => ShowPressed(false), seconds);
    }

    void ShowPressed(bool pressed)
    {
        _showsPressed = pressed;
        Refresh();
    }

    public virtual void OnPointerEnter(UiPointer pointer)
    {
        _hoverCount++;
        Refresh();
    }

    public virtual void OnPointerExit(UiPointer pointer)
    {
        _hoverCount = Math.Max(0, _hoverCount - 1);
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
        // Undo the face's offset if the original was copied while pressed.
        if (Face is not null)
            Face.LocalPosition += new Vector3(0, ((Control)original)._faceDepth, 0);
    }

    internal override void OnActiveChanged(bool on)
    {
        (_hoverCount, _isDown, _showsPressed) = (0, false, false);
        Refresh();
        if (on)
            return;
        _faceTween?.Stop();
        SetFaceDepth(0);
    }

    internal void Refresh()
    {
        if (!IsCreated)
            return;
        var state =
            !InteractableInTree ? ControlState.Disabled
            : _showsPressed || (_isDown && _hoverCount > 0) ? ControlState.Pressed
            : _hoverCount > 0 ? ControlState.Hovered
            : ControlState.Normal;
        if (state == State)
            return;
        var wasPressed = State == ControlState.Pressed;
        State = state;
        if (TargetImage.Exists())
            TargetImage.OverrideSprite = state switch
            {
                ControlState.Hovered => HoveredSprite,
                ControlState.Pressed => PressedSprite,
                ControlState.Disabled => DisabledSprite,
                _ => null,
            };
        if (Face.Exists() && wasPressed != (state == ControlState.Pressed))
        {
            _faceTween?.Stop();
            _faceTween = World.Tweens.Start(
                this,
                static control => control._faceDepth,
                static (control, depth) => control.SetFaceDepth(depth),
                wasPressed ? 0 : SinkDepth,
                wasPressed ? _springBack : _sink
            );
        }
        StateChanged.Raise(state);
    }

    void SetFaceDepth(float depth)
    {
        if (_faceDepth == depth || !Face.Exists())
            return;
        Face.LocalPosition += new Vector3(0, _faceDepth - depth, 0);
        _faceDepth = depth;
    }
}
