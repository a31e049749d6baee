namespace Zorvane;

/// <summary>What the device can do beside running the game.</summary>
public sealed class NativeUtils : AbstractService
{
    public override void Setup() { }
}
