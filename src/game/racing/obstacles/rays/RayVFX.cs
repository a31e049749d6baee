using System.Numerics;

namespace Zorvane.Racing;

/// <summary>A ray that reaches out to a car, holds, and draws back. It never changes the car.</summary>
public class RayVFX : Component
{
    public LineRenderer? Line;

    // The effects at the ray's origin and at its tip.
    public ParticleEmitter? Start;
    public ParticleEmitter? End;

    /// <summary>If true, the origin stays above the car, so that the ray falls straight onto it.</summary>
    public bool FollowTargetPosition = true;

    /// <summary>The number of points of a line; at least 2.</summary>
    public int Resolution = 5;
    public bool TargetRear;

    /// <summary>If true, the ray begins where <see cref="End"/> stands.</summary>
    public bool UsePositionAsStart;

    public static float SmootherStep(float edge0, float edge1, float x)
    {
        var t = Math.Clamp((x - edge0) / (edge1 - edge0), 0, 1);
        return t * t * (3 - 2 * t);
    }

    public virtual void Play(BaseRacingGameVehicle vehicle, float fireTime, float holdTime) =>
        Run(Reach(vehicle, fireTime, holdTime));

    IEnumerator<Wait> Reach(BaseRacingGameVehicle vehicle, float fireTime, float holdTime)
    {
        var (total, threshold) = (fireTime + holdTime, fireTime / holdTime);
        if (End is not null)
            (End.Effect.Duration, End.Effect.Delay) = (holdTime, fireTime);
        End?.Play();
        Start?.Effect.Duration = total;
        Start?.Play();
        SetupLines();
        var origin = ((UsePositionAsStart ? End : Start)?.Object ?? Object).Position;
        for (var elapsed = 0f; elapsed < total; elapsed += World.Time.FrameTime)
        {
            var t = elapsed / total;
            var reach = SmootherStep(0, threshold, t) * (1 - SmootherStep(1 - threshold, 1, t));
            UpdateRay(origin, GetTargetPosition(vehicle), reach);
            yield return Wait.Frame;
        }
        Start?.Stop();
        End?.Stop();
        HideLines();
    }

    protected virtual void SetupLines() => Line?.Points = [.. new Vector3[Resolution]];

    protected virtual void HideLines() => Line?.Object.Active = false;

    protected virtual Vector3 GetTargetPosition(BaseRacingGameVehicle vehicle) =>
        TargetRear
            ? vehicle.Body.PointToWorld(vehicle.VehicleSettings.TrailStart)
            : vehicle.Object.Position - vehicle.Object.Forward * vehicle.SphereRadius;

    /// <summary>Draws the ray from its origin to the share t of the way to the target.</summary>
    protected virtual void UpdateRay(Vector3 start, Vector3 end, float t)
    {
        start = Origin(start, end);
        var tip = Vector3.Lerp(start, end, t);
        End?.Object.Position = tip;
        if (Line is not null)
            Stretch(Line, start, tip);
    }

    protected Vector3 Origin(Vector3 start, Vector3 end) => FollowTargetPosition ? end with { Y = start.Y } : start;

    protected void Stretch(LineRenderer line, Vector3 from, Vector3 to)
    {
        for (var i = 0; i < Resolution; i++)
            line.Points[i] = Vector3.Lerp(from, to, i / (Resolution - 1f));
    }
}
