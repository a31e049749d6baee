using System.Numerics;

namespace Zorvane.Core;

/// <summary>Camera positions for levels, and the lighting of top-down levels. Angles are in degrees.</summary>
public sealed class GameCameraSettings
{
    public CameraSettings FullScreenCamera = new();
    public CameraSettings GameplayCamera = new() { SideOnYPosition = 53, TopDownYPosition = 53 };
    public CameraSettings PlayerCamera = new() { SideOnYPosition = 20 };
    public Vector3 TopDownLightRotation = new(40, 20, 0);
    public Vector3 TopDownDistantLightRotation = new(60, 20, 0);
    public float TopDownDistantShadowAmount = 0.5f;
}

/// <summary>Height and pitch of one virtual camera, for side-on and for top-down levels.</summary>
public sealed class CameraSettings
{
    public float SideOnYPosition;
    public float SideOnRotation;
    public float TopDownYPosition;
    public float TopDownRotation;

    public void ApplyTo(VirtualCamera camera, bool isSideOn)
    {
        var (height, angle) = isSideOn ? (SideOnYPosition, SideOnRotation) : (TopDownYPosition, TopDownRotation);
        camera.Object.Position = camera.Object.Position with { Y = height };
        camera.Object.LocalAngles = new Vector3(angle, 0, 0);
    }
}
