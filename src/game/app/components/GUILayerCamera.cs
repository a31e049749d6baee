namespace Tarnwick.Cam;

/// <summary>Makes the camera on its object render after all others, and so over the whole UI.</summary>
public sealed class GUILayerCamera : Component
{
    protected override void OnStarted() => Object.Require<Camera>().Order = int.MaxValue;
}
