namespace Zorvane.Core.Items;

/// <summary>Moves its object from its parent to its grandparent on start.</summary>
public sealed class Deparent : Component
{
    protected override void OnStarted() => Object.SetParent(Object.Parent?.Parent);
}
