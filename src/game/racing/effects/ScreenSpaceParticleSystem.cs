using System.Numerics;

namespace Zorvane;

/// <summary>
/// Holds the first emitter on or below its object on a camera's axis, sized to the view. The emitter stands behind the
/// camera, so its effect must be in local space and send the particles along z.
/// </summary>
public class ScreenSpaceParticleSystem : Component
{
    public AttachToCamera.AttachCameraType ScreenCamera;
    public float DistanceFromCamera = 1;

    /// <summary>The share of the view that the emitter's shape covers, from 0 to 1.</summary>
    public float Size = 1;

    /// <summary>If true, the emitter is turned upside down.</summary>
    public bool InverseDirection;

    protected ParticleEmitter Emitter => field ??= Object.GetInChildren<ParticleEmitter>()!;

    /// <summary>Emits for a time. When the last particle is gone, it ends whichever screen effect is active.</summary>
    public virtual void Play(float time, float delay) => Run(PlayRoutine(time, delay));

    IEnumerator<Wait> PlayRoutine(float time, float delay)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        if (World.FindTagged(ScreenCamera.ToString())?.Get<Camera>() is not { } camera)
            yield break;
        var effect = Emitter.Effect;
        var height = camera.ViewHeightAt(DistanceFromCamera) * Math.Clamp(Size, 0, 1);
        effect.Duration = time;
        effect.Shape = effect.Shape with
        {
            Size = new Vector3(height * camera.Aspect, height, 0.1f) / 2,
            Position = new Vector3(0, 0, -0.2f),
        };
        UpdatePosition(camera.Object);
        Emitter.Play();
        for (var elapsed = 0f; elapsed < time + effect.Lifetime.Max; elapsed += World.Time.FrameTime)
        {
            yield return Wait.Frame;
            UpdatePosition(camera.Object);
        }
        GameService.Data.ZVData.Racing.ScreenFX?.FXComplete();
    }

    void UpdatePosition(SceneObject camera)
    {
        Emitter.Object.Position = camera.Position - camera.Forward * DistanceFromCamera;
        Emitter.Object.Rotation =
            Space.LookRotation(camera.Forward) * Space.Rotation(new Vector3(0, 0, InverseDirection ? 180 : 0));
    }
}
