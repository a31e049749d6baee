namespace Zorvane.Core.Items;

/// <summary>A lift that the platform instructions of its column raise and lower; fails when it is pushed too far.</summary>
public sealed class ExtendablePlatform : ExecutableItem
{
    /// <param name="dir">1 up, -1 down.</param>
    public void Execute(int dir) { }
}
