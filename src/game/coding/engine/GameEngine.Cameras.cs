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

    /// <summary>How far above each other heroes may be to fit into a close-up of normal size, in level units.</summary>
    const float CloseUpSpread = 97;

    /// <summary>The close-up camera's position for a target at the world origin.</summary>
    Vector3 _closeUpPosition;

    /// <summary>Makes one of the three virtual cameras the live one.</summary>
    public void SwitchToCamera(VirtualCamera camera)
    {
        PlayerCamera.Priority = camera == PlayerCamera ? LivePriority : 0;
        LevelCamera.Priority = camera == LevelCamera ? LivePriority : 0;
        EditorCamera.Priority = camera == EditorCamera ? LivePriority : 0;
    }

    public bool IsCameraLive(VirtualCamera camera) => camera.Priority == LivePriority;

    /// <summary>
    /// Sets the close-up camera's target; null keeps the current one. The camera keeps further away from a giant, but
    /// never shows more than the level camera does: it shows the same for a target that is far behind the grid.
    /// </summary>
    /// <param name="target">What the camera follows.</param>
    /// <param name="spread">How far above the target the highest hero is who is to be seen with it.</param>
    public void Follow(SceneObject? target, float spread = 0)
    {
        if (target is null)
            return;
        var (far, behind) = (LevelCamera.Object.Position, target.Position.Z);
        // A failed actor's target has left the actor.
        var size = Actors.Find(actor => actor.CameraFollowTarget == target)?.CurrentScaleModifier ?? 1;
        size = MathF.Max(1, MathF.Max(size, spread / CloseUpSpread));
        var depth = MathF.Max(far.Z, _closeUpPosition.Z * size + behind);
        var reach = Display.ReferenceSize / 2 * (1 - depth / far.Z);
        PlayerCamera.Follow = target;
        // Less than half the spread, because the bar covers the lower edge of the picture.
        PlayerCamera.FollowOffset = new Vector3(0, spread / 3, 0) + _closeUpPosition with { Z = depth - behind };
        PlayerCamera.FollowArea = Rect.FromMinMax(far.AsVector2() - reach, far.AsVector2() + reach);
    }

    /// <summary>Positions the cameras and the light for a side-on or top-down level.</summary>
    void LoadCameraSettings()
    {
        if (_gridManager!.IsSideOn() || _gridManager.IsTopDown() || _gridManager.IsTopDownDistant())
        {
            CameraSettings.PlayerCamera.ApplyTo(PlayerCamera, _gridManager.IsSideOn());
            CameraSettings.GameplayCamera.ApplyTo(LevelCamera, _gridManager.IsSideOn());
            CameraSettings.FullScreenCamera.ApplyTo(EditorCamera, _gridManager.IsSideOn());
        }
        _closeUpPosition = PlayerCamera.Object.Position;
        if (World.Find<SceneLight>() is not { } light)
            return;
        if (!_gridManager.IsSideOn())
            SetUpTopDownLight(light);
        light.HasShadows = RenderingPlatform.Current != RenderingPlatform.Low;
    }

    void SetUpTopDownLight(SceneLight light)
    {
        if (_gridManager!.IsTopDown())
        {
            light.Object.LocalAngles = CameraSettings.TopDownLightRotation;
            light.Intensity = TopDownLightIntensity;
        }
        else if (_gridManager.IsTopDownDistant())
        {
            light.Object.LocalAngles = CameraSettings.TopDownDistantLightRotation;
            light.Intensity = TopDownLightIntensity;
            light.ShadowStrength = CameraSettings.TopDownDistantShadowAmount;
        }
    }
}
