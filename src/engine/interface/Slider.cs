using System.Numerics;

namespace Engine;

/// <summary>A number between two others, chosen by dragging along its object's rectangle.</summary>
public sealed class Slider : Control, IPointerDrag
{
    [Authored]
    float _value;

    /// <summary>Always within its limits. A change from code is a change like any other.</summary>
    public float Value
    {
        get => _value;
        set
        {
            var last = _value;
            SetQuietly(value);
            if (_value != last)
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

    /// <summary>Allows only whole numbers.</summary>
    public bool Whole
    {
        get;
        set
        {
            field = value;
            Value = _value;
        }
    }

    /// <summary>The part that ends where the value is.</summary>
    public UiRect? Bar { get; set; }

    /// <summary>The part that stands where the value is.</summary>
    public UiRect? Handle { get; set; }

    public Signal<float> Changed { get; } = new();

    public void SetQuietly(float value)
    {
        if (Whole)
            value = MathF.Round(value);
        _value = MathF.Max(Min, MathF.Min(Max, value));
        ShowValue();
    }

    public override void OnPointerDown(UiPointer pointer)
    {
        base.OnPointerDown(pointer);
        Follow(pointer);
    }

    public void OnBeginDrag(UiPointer pointer) { }

    public void OnDrag(UiPointer pointer) => Follow(pointer);

    public void OnEndDrag(UiPointer pointer) { }

    protected internal override void OnCreated() => ShowValue();

    void Follow(UiPointer pointer)
    {
        // The handle's way may be shorter than the slider, and the handle belongs under the finger.
        var way = Handle.OrNull()?.Object.Parent?.Rect ?? Object.Rect;
        if (CanBeUsed && way is not null && pointer.On(way) is { } point && way.Size.X > 0)
            Value = Min + (Max - Min) * Math.Clamp((point.X - way.Rect.X) / way.Size.X, 0, 1);
    }

    void ShowValue()
    {
        var share = Max > Min ? (_value - Min) / (Max - Min) : 0;
        if (Bar.Exists())
            Bar.AnchorMax = Bar.AnchorMax with { X = share };
        if (!Handle.Exists())
            return;
        Handle.AnchorMin = Handle.AnchorMin with { X = share };
        Handle.AnchorMax = Handle.AnchorMax with { X = share };
    }
}
