using System.Numerics;

namespace Zorvane;

// The motion that never stops: drifting about his place, leaning into a flight, and looking at his target.
public sealed partial class ZVRobotController
{
    const float JitterRadius = 5;
    const float JitterSeconds = 0.5f;

    /// <summary>Degrees of tilt for each unit that he flies sideways in a frame.</summary>
    const float TiltPerUnit = -1.3f;
    const float MaxTilt = 18;

    /// <summary>Where the flights have brought him. The body drifts around this position.</summary>
    Vector3 _flightPosition;
    Vector3 _prevPosition;
    Vector3 _drift;
    Vector3 _idleTarget;

    /// <summary>How far the button that he is tapping has moved since he began.</summary>
    Vector3 _followOffset;
    Vector3? _lookTarget;
    float _jitterTime;
    float _tilt;

    /// <summary>True while he leans by <see cref="_pointingAngle"/> instead of into his flight.</summary>
    bool _pointing;
    float _pointingAngle;

    protected override void OnFrame()
    {
        if (!ZVRobot.Active || World.Time.FrameTime == 0)
            return;
        _jitterTime -= World.Time.FrameTime;
        if (_jitterTime < 0)
        {
            var (sin, cos) = MathF.SinCos(World.Random.NextSingle() * MathF.Tau);
            (_idleTarget, _jitterTime) = (new Vector3(cos, sin, 0) * JitterRadius, JitterSeconds);
            LeaveIfCovered();
        }
        _drift = Vector3.Lerp(_drift, _idleTarget + _followOffset, _followOffset == default ? 0.01f : 0.2f);
        var position = _flightPosition + _drift;
        var flightTilt = Math.Clamp((position.X - _prevPosition.X) * TiltPerUnit, -MaxTilt, MaxTilt);
        _tilt = _pointing ? float.Lerp(_tilt, _pointingAngle, 0.08f) : float.Lerp(_tilt, flightTilt, 0.3f);
        (ZVRobot.Position, ZVRobot.LocalAngleZ, _prevPosition) = (position, _tilt, position);
        _figure.LookAt(_lookTarget + _followOffset);
    }
}
