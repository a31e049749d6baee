using System.Numerics;

namespace Zorvane;

/// <summary>Rocks and swells its object about the pose that it was created with.</summary>
public sealed class Swaying : Component
{
    Vector3 _restScale;
    float _restAngle;

    /// <summary>The largest tilt, in degrees.</summary>
    public float Rock { get; set; }

    /// <summary>The largest change of scale on each axis, as a fraction.</summary>
    public Vector2 Swell { get; set; }

    /// <summary>The length of one cycle.</summary>
    public float Seconds { get; set; } = 2;

    /// <summary>The position within the cycle, in cycles. Give neighbours different ones.</summary>
    public float Phase { get; set; }

    protected override void OnCreated() => (_restScale, _restAngle) = (Object.LocalScale, Object.LocalAngleZ);

    protected override void OnFrame()
    {
        Phase = (Phase + World.Time.FrameTime / Seconds) % 1;
        var swing = MathF.Sin(Phase * MathF.Tau);
        if (Swell != Vector2.Zero)
            Object.LocalScale = _restScale * new Vector3(Vector2.One + Swell * swing, 1);
        if (Rock != 0)
            Object.LocalAngleZ = _restAngle + Rock * swing;
    }
}
