using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Moves a part for ever about the pose that it starts in. Copies in different places are out of step. The motion is
/// only for show, so a world without a window skips it.
/// </summary>
public sealed class IdleMotion : Component
{
    Vector3 _restPosition;
    Quaternion _restRotation;
    double _startTime;

    /// <summary>Degrees per second about the part's own axes.</summary>
    public Vector3 Spin { get; set; }

    /// <summary>Degrees to either side.</summary>
    public Vector3 Sway { get; set; }

    /// <summary>Distance to either side, a quarter of a period after the sway.</summary>
    public Vector3 Bob { get; set; }

    /// <summary>The way that the part travels in each period while it swells and vanishes, like a puff of smoke.</summary>
    public Vector3 Drift { get; set; }

    /// <summary>Seconds for one sway, bob or drift.</summary>
    public float Period { get; set; } = 3;

    /// <summary>The fraction of a period that the part is ahead by, for parts that must keep time with each other.</summary>
    public float? Phase { get; set; }

    protected override void OnStarted()
    {
        (_restPosition, _restRotation) = (Object.LocalPosition, Object.LocalRotation);
        _startTime = -Phase * Period ?? Vector3.Dot(Object.Position, new Vector3(0.37f, 0.83f, 0.59f));
        Enabled = World.RenderBackend is not null;
    }

    protected override void OnFrame()
    {
        var time = World.Time.Now - _startTime;
        var (sine, cosine) = Math.SinCos(time * Math.Tau / Period);
        Object.LocalRotation = _restRotation * Space.Rotation(Spin * (float)time + Sway * (float)sine);
        if (Bob != Vector3.Zero)
            Object.LocalPosition = _restPosition + Bob * (float)cosine;
        if (Drift == Vector3.Zero)
            return;
        var age = (float)(time / Period - Math.Floor(time / Period));
        Object.LocalPosition = _restPosition + Drift * age;
        Object.LocalScale = new Vector3(MathF.Sin(age * MathF.PI) * (0.6f + 0.6f * age) + 0.01f);
    }
}
