namespace Zorvane.Core.Items;

/// <summary>Marks the cell that the hero has to reach.</summary>
public sealed class ExitFlag : PlayStateItem
{
    public void ReachedGoal() { }

    /// <summary>The ghost that shows the way has reached it.</summary>
    public void GhostReachedGoal() { }

    /// <summary>Another flag of the section was reached.</summary>
    public void SilentReachedGoal() { }
}
