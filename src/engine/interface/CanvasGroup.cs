namespace Engine;

/// <summary>Fades and tints everything below it, and decides whether it can be touched.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    public Color Tint { get; set; } = Color.White;

    /// <summary>Off: its buttons look and behave as switched off.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Switched(IsOn);
        }
    } = true;

    /// <summary>Off: pointers pass through to what lies behind.</summary>
    public bool BlocksPointers { get; set; } = true;

    /// <summary>The next group above.</summary>
    internal CanvasGroup? Outer;

    internal override void Switched(bool on)
    {
        if (IsCreated)
            RefreshControls(Object);
    }

    static void RefreshControls(SceneObject at)
    {
        at.Get<Control>()?.Refresh();
        foreach (var child in at.ChildList)
            RefreshControls(child);
    }
}
