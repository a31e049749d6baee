namespace Zorvane.Core.Items;

/// <summary>A block that breaks under attacks.</summary>
public sealed class Destructable : PlayStateItem
{
    /// <summary>Hits that it takes.</summary>
    public int Health = 1;

    /// <summary>False when there was nothing left to break.</summary>
    public bool Destroy() => false;

    /// <summary>It still stands in the way.</summary>
    public new bool Enabled() => true;
}
