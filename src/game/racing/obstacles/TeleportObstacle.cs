/*
 * Sends the car back while the screen is covered. On contact a routine tints the car, starts the
 * screen effect and waits for its full time; only then does it move the car, clear the screen and
 * play a flash at the new place. The screen part works through the scene's shared
 * ImageEffectManager, which fades in, fades out or is cut off at once.
 */
using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Fades the screen to white, and sends the car back along the track.</summary>
public sealed class TeleportObstacle : BaseRacingObstacle, IScreenEffect
{
    public float EffectTime = 2;
    public ParticleEmitter? TrackPFX;

    /// <summary>The number of path points by which the car is sent back.</summary>
    public int TileOffset = 7;

    /// <summary>A part that turns about the vertical axis, by <see cref="ModelRotateSpeed"/> degrees a second.</summary>
    public SceneObject? Model;
    public float ModelRotateSpeed = 1;
    public Color VehicleColour;
    public Color ScreenColor;
    public required SpriteAnimationVFX CompleteVFX;

    /// <summary>
    /// Looked up on first use and then kept, so the scene must hold a manager by then.
    /// </summary>
    ImageEffectManager Pass => field ??= World.Find<ImageEffectManager>()!;

    public override void ApplyObstacleEffect(BaseRacingGameVehicle vehicle)
    {
        _collider.Enabled = false;
        Run(Teleport(vehicle));
    }

    IEnumerator<Wait> Teleport(BaseRacingGameVehicle vehicle)
    {
        if (TrackPFX is not null)
        {
            TrackPFX.Effect.Duration = EffectTime / 2;
            PlayUnder(vehicle, TrackPFX);
        }
        vehicle.ApplyColour(VehicleColour.WithAlpha(VehicleColour.A * 0.3f), VehicleColour, 1.5f);
        ScreenEffects?.Apply(this, EffectTime, usesCamera: true);
        yield return Wait.Seconds(EffectTime);

        // A car that has reached the finish meanwhile stays there.
        if (!vehicle.IsDriving)
            yield break;
        ApplySFX.Play();
        vehicle.Teleport(TileOffset);
        HideHolder();
        yield return Wait.Frame;

        ScreenEffects?.CleanScreen();
        var flash = CompleteVFX.Object;
        flash.Position = vehicle.Body.Position;
        // The direction runs from the camera to the flash, and is taken after the jump, when the
        // car's body has its new position.
        flash.Rotation = Space.LookRotation(flash.Position - World.FindTagged("MainCamera")!.Position);
        CompleteVFX.Play();
    }

    public void ApplyToScreen(float time)
    {
        Pass.Reset();
        Pass.Material.Set(ImageEffectManager.ColorValue, ScreenColor);
        Pass.Toggle(true);
        // Both fades end together at the given time. For 2 seconds, the tint rises from 1 to 2,
        // and the colour turns white from 1.34 to 2.
        Pass.Material.ValueTo(
            ImageEffectManager.ColorValue,
            Color.White,
            new Motion(0.33f * time) { Delay = 0.67f * time }
        );
        Pass.Material.ValueTo(ImageEffectManager.Tint, 1, new Motion(time / 2) { Delay = time / 2 });
    }

    public void Clean(Action? onComplete)
    {
        // Fades still running are stopped first, or they would go on driving the tint against this
        // one.
        Pass.Kill(complete: false);
        Pass.Material.ValueTo(ImageEffectManager.Tint, 0, new Motion(0.5f) { Done = onComplete });
    }

    public void Kill()
    {
        Pass.Kill(complete: false);
        Pass.Toggle(false);
    }

    /// <summary>
    /// The yaw is multiplied on the left, so the part turns about its parent's vertical axis even
    /// if it is tilted; normalizing keeps rounding errors from building up.
    /// </summary>
    protected override void OnFrame() =>
        Model?.LocalRotation = Quaternion.Normalize(
            Space.Yaw(ModelRotateSpeed * World.Time.FrameTime) * Model.LocalRotation
        );
}
