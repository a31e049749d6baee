namespace Zorvane;

/// <summary>
/// A camera pass that gives its shader the camera's relative distance: "_Scale" is 1 at the camera's starting distance
/// and 0 at the grid.
/// </summary>
public sealed class FullScreenEffect : CameraPass
{
    float _startScale;

    /// <summary>Shows the camera if the effect has a shader, and hides it otherwise.</summary>
    public void EnableVFX() => Object.Active = Material.Shader is not null || ShaderName != "";

    protected override void OnStarted() => _startScale = Object.Position.Z;

    protected override void OnLate() => Material.Set("_Scale", _startScale == 0 ? 1 : Object.Position.Z / _startScale);
}
