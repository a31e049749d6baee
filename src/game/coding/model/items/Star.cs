namespace Zorvane.Core.Items;

/// <summary>Counts towards the level's stars.</summary>
public sealed class Star : PlayStateItem
{
    /// <summary>True when this call collected it.</summary>
    public bool Collected() => false;
}
