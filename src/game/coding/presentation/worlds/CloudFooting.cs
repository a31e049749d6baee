namespace Zorvane;

/// <summary>Shows its object, a cloud, only under an item that has no ground.</summary>
public sealed class CloudFooting : Component
{
    protected override void OnStarted() => Object.Active = HangingRopes.IsInTheAir(Object);
}
