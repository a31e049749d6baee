using System.Numerics;

namespace Zorvane.Core;

// The cameras and the light.
public sealed partial class GameEngine
{
    const int LivePriority = 10;
    const float TopDownLightIntensity = 0.8f;

    /// <summary>Close-up camera that follows the actor or item that something is happening to.</summary>
    public VirtualCamera PlayerCamera = null!;

    /// <summary>Shows the whole level during a run.</summary>
    public VirtualCamera LevelCamera = null!;

    /// <summary>Shows the grid above the bar while tiles are being placed.</summary>
    public VirtualCamera EditorCamera = null!;
    public GameCameraSettings CameraSettings = new();

    /// <summary>Makes one of the three virtual cameras the live one.</summary>
    public void SwitchToCamera(VirtualCamera camera)
    {
        PlayerCamera.Priority = camera == PlayerCamera ? LivePriority : 0;
        LevelCamera.Priority = camera == LevelCamera ? LivePriority : 0;
        EditorCamera.Priority = camera == EditorCamera ? LivePriority : 0;
    }

    public bool IsCameraLive(VirtualCamera camera) => camera.Priority == LivePriority;

    /// <summary>Sets the close-up camera's target. Null keeps the current target.</summary>
    public void Follow(SceneObject? target) => PlayerCamera.Follow = target ?? PlayerCamera.Follow;

    /// <summary>Positions the cameras and the light for a side-on or top-down level.</summary>
    void LoadCameraSettings()
    {
        if (_gridManager!.IsSideOn() || _gridManager.IsTopDown() || _gridManager.IsTopDownDistant())
        {
            CameraSettings.PlayerCamera.ApplyTo(PlayerCamera, _gridManager.IsSideOn());
            CameraSettings.GameplayCamera.ApplyTo(LevelCamera, _gridManager.IsSideOn());
            CameraSettings.FullScreenCamera.ApplyTo(EditorCamera, _gridManager.IsSideOn());
            FitPlayerCamera();
        }
        if (World.Find<SceneLight>() is not { } light)
            return;
        if (!_gridManager.IsSideOn())
            SetUpTopDownLight(light);
        light.HasShadows = RenderingPlatform.Current != RenderingPlatform.Low;
    }

    /// <summary>
    /// Keeps the close-up camera at its distance from its target, and confines it to the area that the level camera
    /// shows.
    /// </summary>
    void FitPlayerCamera()
    {
        var (near, far) = (PlayerCamera.Object.Position, LevelCamera.Object.Position);
        PlayerCamera.FollowOffset = near;
        var reach = Display.ReferenceSize / 2 * (1 - near.Z / far.Z);
        PlayerCamera.FollowArea = Rect.FromMinMax(far.AsVector2() - reach, far.AsVector2() + reach);
    }

    void SetUpTopDownLight(SceneLight light)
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
