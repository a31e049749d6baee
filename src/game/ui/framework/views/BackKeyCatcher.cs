namespace Lattix;

/// <summary>
/// Takes the back key for something that covers the screen without being a view, while its object is active. Only an
/// overlay with <see cref="BackKeyRule.ClosesFirst"/> comes before it.
/// </summary>
public sealed class BackKeyCatcher : Component
{
    /// <summary>Of several catchers, the one with the highest order gets the key.</summary>
    public int Order { get; set; }

    public Signal Pressed { get; } = new();
}
