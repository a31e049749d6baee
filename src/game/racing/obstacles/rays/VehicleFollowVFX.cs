using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Grows a model of size 1 around a car's body, keeps it there for a while, and shrinks it again.</summary>
public sealed class VehicleFollowVFX : Component
{
    /// <summary>The part that grows; the child "Holder" by default.</summary>
    public SceneObject? Target;
    public float BlendTime = 0.5f;

    Vector3 _initScale;

    SceneObject Part => Target ??= Object.Require("Holder");

    protected override void OnCreated()
    {
        _initScale = Part.LocalScale;
        Hide(0);
    }

    public void Activate(BaseRacingGameVehicle vehicle, float time)
    {
        Show(BlendTime);
        Run(Follow(vehicle, time + BlendTime));
    }

    public void Show(float time) => Part.ScaleTo(_initScale, new Motion(time, Ease.OutQuad));

    public void Hide(float time) => Part.ScaleTo(0, new Motion(time, Ease.InQuad));

    IEnumerator<Wait> Follow(BaseRacingGameVehicle vehicle, float time)
    {
        // A driver who has reached the finish is seen cheering.
        for (var elapsed = 0f; elapsed < time && vehicle.IsDriving; elapsed += World.Time.FrameTime)
        {
            Surround(vehicle);
            yield return Wait.Frame;
        }
        Hide(BlendTime);
        for (var elapsed = 0f; elapsed <= BlendTime; elapsed += World.Time.FrameTime)
        {
            Surround(vehicle);
            yield return Wait.Frame;
        }
    }

    void Surround(BaseRacingGameVehicle vehicle)
    {
        var (body, settings) = (vehicle.Body, vehicle.VehicleSettings);
        Object.LocalScale = settings.BodySize * vehicle.Object.LocalScale;
        (Object.Position, Object.Rotation) = (body.PointToWorld(settings.BodyCenter), body.Rotation);
    }
}
