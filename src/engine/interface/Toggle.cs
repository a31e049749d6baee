namespace Engine;

/// <summary>A switch that each click turns over.</summary>
public sealed class Toggle : Control, IPointerClick
{
    [Authored]
    bool _value;

    /// <summary>Whether it is on. A change from code is a change like any other.</summary>
    public bool Value
    {
        get => _value;
        set
        {
            if (_value == value)
                return;
            SetQuietly(value);
            Changed.Raise(value);
        }
    }

    /// <summary>Shown while it is on.</summary>
    public SceneObject? Mark
    {
        get;
        set
        {
            field = value;
            SetQuietly(_value);
        }
    }

    public Signal<bool> Changed { get; } = new();

    public void SetQuietly(bool value)
    {
        _value = value;
        if (Mark.Exists())
            Mark.Active = value;
    }

    public void OnPointerClick(UiPointer pointer)
    {
        if (CanBeUsed)
            Value = !Value;
    }
}
