using System.Numerics;

namespace Zorvane;

/// <summary>
/// Moves the point that one of the guide's fingertips follows, and chooses the hand's shape. At rest the point trails
/// the body; on request it taps a target, holds it, or lifts the arm.
/// </summary>
public sealed class TargetController : Component
{
    const float TapHeight = 8;

    static readonly Motion _pulse = new(0.2f, Ease.InOutQuad)
    {
        Loops = 6,
        PingPong = true,
        Stage = TweenStage.Late,
    };

    public ChainSolver IK = null!;

    /// <summary>The character's part whose children are the hand's shapes, in the order of <see cref="Hand"/>.</summary>
    public string PalmName = "";

    /// <summary>The local position that <see cref="LiftArm"/> moves to.</summary>
    public Vector3 LiftedArmPosition;

    // The wrist's bend in degrees: with the arm hanging, lifted, and pointing.
    public float MinRotation;
    public float MaxRotation;
    public float PointRotation;

    /// <summary>The world point to reach for. It may change while the hand is there.</summary>
    [NotAuthored]
    public Vector3 TargetToPointAt;

    Vector3 _startPosition;

    // Two stages of lag between the rest position and the hand, in world space.
    Vector3 _handIdleTarget;
    Vector3 _restPosition;

    /// <summary>
    /// The blend of the hand's poses: x from rest (0) to the target (1), y the height above the target, z from hanging
    /// (0) to lifted (1).
    /// </summary>
    Vector3 _pose;
    Sequence? _pointingTween;
    Tween? _targetPulse;

    public enum Hand
    {
        Open,
        Point,
        Grab,
    }

    public Hand Shape { get; private set; }

    protected override void OnCreated() => _startPosition = Object.LocalPosition;

    protected override void OnEnabled()
    {
        StopPointing(animate: false);
        _handIdleTarget = _restPosition = Object.Parent!.PointToWorld(_startPosition);
    }

    /// <summary>Taps the target three times in two seconds, making the button pulse, and then calls back.</summary>
    public void PointAtTarget(SceneObject? button, Action? completeCallback)
    {
        var (above, touching) = (new Vector3(1, TapHeight, 0), Vector3.UnitX);
        var taps = Begin(Hand.Point, above, 0.5f).Then(() => Pulse(button));
        for (var tap = 0; tap < 3; tap++)
            taps.Then(() => PoseTo(touching, 0.2f)).Then(() => PoseTo(above, 0.2f));
        taps.Then(() => PoseTo(Vector3.Zero, 0.3f)).Then(() => SetHand(Hand.Open)).Done = completeCallback;
    }

    /// <summary>Reaches for the target and stays on it until <see cref="StopPointing"/>.</summary>
    /// <param name="grips">True to close the hand around the target instead of pointing at it.</param>
    public void PointAndHold(bool grips = false) => Begin(grips ? Hand.Grab : Hand.Point, Vector3.UnitX, 0.6f);

    /// <summary>Lifts the arm for a moment.</summary>
    public void LiftArm() => Begin(Hand.Open, Vector3.UnitZ, 0.5f).ThenWait(1.2f).Then(() => PoseTo(default, 0.5f));

    /// <summary>Abandons the arm's move, without its callback, and returns to rest.</summary>
    public void StopPointing(bool animate)
    {
        SetHand(Hand.Open);
        Begin(Hand.Open, Vector3.Zero, 0.2f);
        if (!animate)
            _pose = Vector3.Zero;
    }

    /// <summary>Replaces the arm's move with one to a pose. The hand changes its shape on the way.</summary>
    Sequence Begin(Hand shape, Vector3 pose, float seconds)
    {
        _pointingTween?.Stop();
        CancelCalls();
        if (shape != Shape)
            CallLater(() => SetHand(shape), 0.2);
        return _pointingTween = World.Tweens.Sequence(this).Then(() => PoseTo(pose, seconds));
    }

    Tween PoseTo(Vector3 pose, float seconds) =>
        World.Tweens.Start(
            this,
            static arm => arm._pose,
            static (arm, value) => arm._pose = value,
            pose,
            new Motion(seconds, Ease.InOutQuad)
        );

    void SetHand(Hand shape)
    {
        Shape = shape;
        foreach (var (index, hand) in (IK.Character.Part(PalmName)?.Children ?? []).Index())
            hand.Active = index == (int)shape;
    }

    void Pulse(SceneObject? target)
    {
        if (!target.Exists())
            return;
        // A button keeps track of its own pulse, so that two pulses never add up.
        if (target.Get<LattixUGUIButton>() is { } button)
        {
            button.Pulse();
            return;
        }
        _targetPulse?.Stop(complete: true);
        _targetPulse = target.ScaleTo(target.LocalScale * new Vector3(1.1f, 1.1f, 1), _pulse);
    }

    protected override void OnLate()
    {
        var rest = Object.Parent!.PointToWorld(Vector3.Lerp(_startPosition, LiftedArmPosition, _pose.Z));
        _handIdleTarget = Vector3.Lerp(_handIdleTarget, rest, 0.8f);
        _restPosition = Vector3.Lerp(_restPosition, _handIdleTarget, 0.3f);
        Object.Position = Vector3.Lerp(_restPosition, TargetToPointAt + _pose.Y * Vector3.UnitY, _pose.X);
        var height = (Object.LocalPosition.Y - _startPosition.Y) / (LiftedArmPosition.Y - _startPosition.Y);
        IK.EndBend = float.Lerp(float.Lerp(MinRotation, MaxRotation, Math.Clamp(height, 0, 1)), PointRotation, _pose.X);
    }
}
