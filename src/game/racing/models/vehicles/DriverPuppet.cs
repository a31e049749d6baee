using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Poses a seated driver, who looks and leans into bends by himself and can cheer or flinch.</summary>
public sealed class DriverPuppet : Component
{
    const float CheerSeconds = 1.3f;
    const float FlinchSeconds = 0.9f;

    /// <summary>The yaw rate, in degrees per second, at which the driver leans the most.</summary>
    const float FullTurnRate = 70;

    double _cheerStart = double.NegativeInfinity;
    double _flinchStart = double.NegativeInfinity;
    Vector3 _lastForward;
    float _turn;

    public required SceneObject Torso { get; set; }
    public required SceneObject Head { get; set; }
    public required SceneObject LeftArm { get; set; }
    public required SceneObject RightArm { get; set; }

    /// <summary>How far the arms point inwards to hold the wheel, in degrees.</summary>
    public float ArmAngle { get; set; }

    /// <summary>Hops, throws up both arms and grins back over a shoulder.</summary>
    public void Cheer() => _cheerStart = World.Time.Now;

    /// <summary>Ducks and shakes the head.</summary>
    public void Flinch() => _flinchStart = World.Time.Now;

    protected override void OnStarted()
    {
        Object.GetInParents<VehicleLook>()?.ShareMaterialWith(Object);
        _lastForward = Object.Forward;
        Enabled = World.RenderBackend is not null;
    }

    protected override void OnLate()
    {
        var seconds = World.Time.FrameTime;
        if (seconds == 0)
            return;
        var rate =
            Space.SignedAngle(_lastForward with { Y = 0 }, Object.Forward with { Y = 0 }, Vector3.UnitY) / seconds;
        _lastForward = Object.Forward;
        _turn = float.Lerp(_turn, Math.Clamp(rate / FullTurnRate, -1, 1), MathF.Min(1, 7 * seconds));

        var cheer = Envelope(_cheerStart, CheerSeconds);
        var flinch = Envelope(_flinchStart, FlinchSeconds);
        var shake = (float)Math.Sin(World.Time.Now * 22);
        var bounce = (float)Math.Abs(Math.Sin(World.Time.Now * 8));
        Torso.LocalPosition = new Vector3(0, cheer * (0.06f + 0.08f * bounce) - flinch * 0.09f, 0);
        Torso.LocalAngles = new Vector3(flinch * 10, 0, -_turn * 11);
        Head.LocalAngles = new Vector3(-cheer * 12, float.Lerp(_turn * 32, 150, cheer), flinch * shake * 16);
        var raised = MathF.Max(cheer, flinch * 0.6f);
        var (pitch, yaw) = (raised * (shake * 8 - 48), float.Lerp(-ArmAngle, 90, raised));
        RightArm.LocalAngles = new Vector3(pitch + _turn * 12, yaw, 0);
        LeftArm.LocalAngles = new Vector3(pitch - _turn * 12, -yaw, 0);
    }

    /// <summary>Returns a weight that eases from 0 to 1 and back in the seconds after a start time.</summary>
    float Envelope(double start, float seconds)
    {
        var progress = (World.Time.Now - start) / seconds;
        var edge = (float)Math.Clamp(Math.Min(progress, 1 - progress) * 5, 0, 1);
        return edge * edge * (3 - 2 * edge);
    }
}
