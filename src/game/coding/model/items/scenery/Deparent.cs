namespace Zorvane.Core.Items;

/// <summary>Leaves what it was made with, and hangs beside it instead.</summary>
public sealed class Deparent : Component
{
    protected override void OnStarted() => Object.SetParent(Object.Parent?.Parent);
}
