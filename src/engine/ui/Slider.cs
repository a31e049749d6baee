namespace Engine;

/// <summary>
/// A control for choosing a number between <see cref="Min"/> and <see cref="Max"/> by dragging horizontally.
/// </summary>
public sealed class Slider : Control, IPointerDrag
{
    [Authored]
    float _value;

    /// <summary>
    /// The current value, clamped to the range. Changing it from code also raises <see cref="Changed"/>.
    /// </summary>
    public float Value
    {
        get => _value;
        set
        {
            var previous = _value;
            SetSilently(value);
            if (_value != previous)
                Changed.Raise(_value);
        }
    }

    public float Min
    {
        get;
        set
        {
            field = value;
            Value = _value;
        }
    }

    public float Max
    {
        get;
        set
        {
            field = value;
            Value = _value;
        }
    } = 1;

    /// <summary>If true, the value is rounded to an integer.</summary>
    public bool WholeNumbers
    {
        get;
        set
        {
            field = value;
            Value = _value;
        }
    }

    /// <summary>The fill bar, whose right anchor follows the value.</summary>
    public UiRect? Fill { get; set; }

    /// <summary>The handle, whose horizontal anchors follow the value.</summary>
    public UiRect? Handle { get; set; }

    public Signal<float> Changed { get; } = new();

    /// <summary>Sets the value without raising <see cref="Changed"/>.</summary>
    public void SetSilently(float value)
    {
        if (WholeNumbers)
            value = MathF.Round(value);
        _value = MathF.Max(Min, MathF.Min(Max, value));
        ShowValue();
    }

    public override void OnPointerDown(UiPointer pointer)
    {
        base.OnPointerDown(pointer);
        SetFromPointer(pointer);
    }

    /// <summary>Lets the handle follow from the first point on, because a slider has no click to tell apart.</summary>
    public void OnDragReady(UiPointer pointer) => pointer.DragThreshold = 0;

    public void OnBeginDrag(UiPointer pointer) { }

    public void OnDrag(UiPointer pointer) => SetFromPointer(pointer);

    public void OnEndDrag(UiPointer pointer) { }

    protected internal override void OnCreated() => ShowValue();

    void SetFromPointer(UiPointer pointer)
    {
        // Measure along the handle's track, which may be shorter than the slider, to keep it under the pointer.
        var track = Handle.OrNull()?.Object.Parent?.Rect ?? Object.Rect;
        if (InteractableInTree && track is not null && pointer.PositionIn(track) is { } point && track.Size.X > 0)
            Value = Min + (Max - Min) * Math.Clamp((point.X - track.Rect.X) / track.Size.X, 0, 1);
    }

    void ShowValue()
    {
        var fraction = Max > Min ? (_value - Min) / (Max - Min) : 0;
        if (Fill.Exists())
            Fill.AnchorMax = Fill.AnchorMax with { X = fraction };
        if (!Handle.Exists())
            return;
        Handle.AnchorMin = Handle.AnchorMin with { X = fraction };
        Handle.AnchorMax = Handle.AnchorMax with { X = fraction };
    }
}
