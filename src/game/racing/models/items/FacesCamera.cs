using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Turns its object about y towards the main camera, for flat things that can't be read from their edge.</summary>
public sealed class FacesCamera : Component
{
    SceneObject? _camera;

    protected override void OnStarted()
    {
        _camera = World.RenderBackend is null ? null : World.FindTagged("MainCamera");
        Enabled = _camera is not null;
    }

    protected override void OnLate()
    {
        var direction = Object.Position - _camera!.Position;
        Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(direction.X, direction.Z));
    }
}
