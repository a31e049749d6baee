using System.Numerics;

namespace Zorvane.Core;

// How the level is seen.
public sealed partial class GameEngine
{
    const int LivePriority = 10;
    const float TopDownLightIntensity = 0.8f;

    /// <summary>Follows whoever something happens to.</summary>
    public VirtualCamera PlayerCamera = null!;

    /// <summary>Sees all of a run.</summary>
    public VirtualCamera LevelCamera = null!;

    /// <summary>Sees the grid over its slots, while tiles are placed.</summary>
    public VirtualCamera EditorCamera = null!;
    public GameCameraSettings CameraSettings = new();

    /// <summary>Has one of the three cameras show the level.</summary>
    public void LookThrough(VirtualCamera camera)
    {
        PlayerCamera.Priority = camera == PlayerCamera ? LivePriority : 0;
        LevelCamera.Priority = camera == LevelCamera ? LivePriority : 0;
        EditorCamera.Priority = camera == EditorCamera ? LivePriority : 0;
    }

    public bool IsSeenThrough(VirtualCamera camera) => camera.Priority == LivePriority;

    /// <summary>Has the close camera follow something, unless there is nothing to follow.</summary>
    public void Follow(SceneObject? target) => PlayerCamera.Follow = target ?? PlayerCamera.Follow;

    /// <summary>Places the cameras and the light for levels seen from the side or from above.</summary>
    void LoadCameraSettings()
    {
        if (_gridManager!.IsSideOn() || _gridManager.IsTopDown() || _gridManager.IsTopDownDistant())
        {
            Place(PlayerCamera, CameraSettings.PlayerCamera);
            Place(LevelCamera, CameraSettings.GameplayCamera);
            Place(EditorCamera, CameraSettings.FullScreenCamera);
            FitPlayerCamera();
        }
        if (World.Find<SceneLight>() is not { } light)
            return;
        if (!_gridManager.IsSideOn())
            PlaceLight(light);
        light.HasShadows = RenderingPlatform.Current != RenderingPlatform.Low;
    }

    /// <summary>
    /// It sees whom it follows from as far away as it stands from the grid, and nothing that the view of the whole level
    /// doesn't show.
    /// </summary>
    void FitPlayerCamera()
    {
        var (near, far) = (PlayerCamera.Object.Position, LevelCamera.Object.Position);
        PlayerCamera.FollowOffset = near;
        var reach = Display.Reference / 2 * (1 - near.Z / far.Z);
        PlayerCamera.FollowArea = Rect.Between(far.AsVector2() - reach, far.AsVector2() + reach);
    }

    void Place(VirtualCamera camera, CameraSettings settings)
    {
        var (height, angle) = _gridManager!.IsSideOn()
            ? (settings.SideOnYPosition, settings.SideOnRotation)
            : (settings.TopDownYPosition, settings.TopDownRotation);
        camera.Object.Position = camera.Object.Position with { Y = height };
        camera.Object.LocalAngles = new Vector3(angle, 0, 0);
    }

    void PlaceLight(SceneLight light)
    {
        if (_gridManager!.IsTopDown())
        {
            light.Object.LocalAngles = CameraSettings.TopDownLightRotation;
        }
        else if (_gridManager.IsTopDownDistant())
        {
            light.Object.LocalAngles = CameraSettings.TopDownDistantLightRotation;
            light.ShadowStrength = CameraSettings.TopDownDistantShadowAmount;
        }
        light.Intensity = TopDownLightIntensity;
    }
}
