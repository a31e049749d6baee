namespace Engine;

/// <summary>Fades and tints its object and all descendants, and controls whether they respond to pointers.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    public Color Tint { get; set; } = Color.White;

    /// <summary>If true, the alpha and tint of enclosing groups don't apply inside this one.</summary>
    public bool IgnoresOuterGroups { get; set; }

    /// <summary>If false, all controls in the group look and behave as disabled.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            OnActiveChanged(HooksEnabled);
        }
    } = true;

    /// <summary>If false, pointers pass through the group to whatever is behind it.</summary>
    public bool BlocksPointers { get; set; } = true;

    /// <summary>The nearest enclosing group.</summary>
    internal CanvasGroup? Outer;

    internal override void OnActiveChanged(bool on)
    {
        if (IsCreated)
            RefreshControls(Object);
    }

    static void RefreshControls(SceneObject node)
    {
        node.Get<Control>()?.Refresh();
        foreach (var child in node.ChildList)
            RefreshControls(child);
    }
}
