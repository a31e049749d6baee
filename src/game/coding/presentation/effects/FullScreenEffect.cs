namespace Zorvane;

/// <summary>A pass whose shader knows how near the camera has come: "_Scale" is 1 where it began, and 0 at the grid.</summary>
public sealed class FullScreenEffect : CameraPass
{
    float _startScale;

    protected override void OnStarted() => _startScale = Object.Position.Z;

    protected override void OnLate() => Material.Set("_Scale", _startScale == 0 ? 1 : Object.Position.Z / _startScale);
}
