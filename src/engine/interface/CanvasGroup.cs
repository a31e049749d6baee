namespace Engine;

/// <summary>Fades everything below it, and decides whether it can be touched.</summary>
public sealed class CanvasGroup : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Off: its buttons look and behave as switched off.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off: pointers pass through to what lies behind.</summary>
    public bool BlocksPointers { get; set; } = true;

    /// <summary>The next group above.</summary>
    internal CanvasGroup? Outer;
}
