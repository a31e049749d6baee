namespace Lattix;

/// <summary>The one manager of the game, which every scene finds.</summary>
public sealed class ViewManager : ViewManagerBase
{
    /// <summary>Leaves it to the caller when the first view opens.</summary>
    public Action OverrideStartupSequence() => () => { };
}
