namespace Engine;

/// <summary>An on/off control that flips its value on each click.</summary>
public sealed class Toggle : Control, IPointerClick
{
    [Authored]
    bool _value;

    /// <summary>True if the toggle is on. Changing it from code also raises <see cref="Changed"/>.</summary>
    public bool Value
    {
        get => _value;
        set
        {
            if (_value == value)
                return;
            SetSilently(value);
            Changed.Raise(value);
        }
    }

    /// <summary>An object that is active while the toggle is on.</summary>
    public SceneObject? Checkmark
    {
        get;
        set
        {
            field = value;
            SetSilently(_value);
        }
    }

    public Signal<bool> Changed { get; } = new();

    /// <summary>Sets the value without raising <see cref="Changed"/>.</summary>
    public void SetSilently(bool value)
    {
        _value = value;
        if (Checkmark.Exists())
            Checkmark.Active = value;
    }

    public void OnPointerClick(UiPointer pointer)
    {
        if (InteractableInTree)
            Value = !Value;
    }
}
