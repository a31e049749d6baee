using System.Numerics;

namespace Zorvane;

// What each action looks like.
public sealed partial class ZVRobotController
{
    const float FlightSeconds = 1;
    const float MoveSeconds = 0.5f;

    /// <summary>The fraction of a flight after which the next action starts.</summary>
    const float Overlap = 0.8f;

    /// <summary>How far beyond the edge of the view the body is out of sight.</summary>
    const float OffScreenMargin = 80;
    const float MinimumClimb = 300;

    /// <summary>How near to the view's lower edge he stands at the edge.</summary>
    const float BottomMargin = 75;

    /// <summary>The body's tilt while pointing, as a fraction of the arm's slope.</summary>
    const float PointingTilt = 0.2f;

    [Authored]
    ZivvetFigure _figure = null!;

    [Authored]
    Image _carriedPicture = null!;

    /// <summary>The world point that the fingertip reaches for: on the target, but off its centre.</summary>
    Vector3 _targetToPointAt;

    /// <summary>True if the target is to the right of the body on screen, where his left arm is.</summary>
    bool _usesLeftArm;

    /// <summary>True if he stands below his target at the view's lower edge, and so comes and leaves from below.</summary>
    bool _staysBelow;
    Tween? _moveTween;

    TargetController ActiveArm => _usesLeftArm ? LeftArmTargetController : RightArmTargetController;
    TargetController OtherArm => _usesLeftArm ? RightArmTargetController : LeftArmTargetController;
    Vector2 HalfView => ZVRenderCamera.Size / Display.PointsPerUnit / 2;

    IEnumerator<Wait> Show(Vector3 point)
    {
        var isEntering = !ZVRobot.Active;
        var stand = ChooseStand(point.AsVector2());
        _staysBelow = stand.Body.Y < Math.Min(stand.Touch.Y, BottomMargin - HalfView.Y);
        if (isEntering)
            Appear(
                _staysBelow
                    ? new Vector3(point.X, -HalfView.Y - OffScreenMargin, 0)
                    : new Vector3((point.X < 0 ? -1 : 1) * (HalfView.X + OffScreenMargin), 0, 0)
            );
        (_hiding, _coverAtShow) = (false, Services.View?.ScreenCover);
        SetArmsSmooth(_queueContainsCelebrate);
        SetArmsPaused(_queueContainsCelebrate);
        _figure.Face.SetFrame(FaceAnimationLibrary.Idle, 0, eyes: true);
        Services.Sound.SFXChannel.Play(Sounds.ZVRobot_moving_05_b, volume: 0.25f);
        return MoveTo(stand, point, isEntering ? FlightSeconds : MoveSeconds);
    }

    void Appear(Vector3 position)
    {
        (_flightPosition, _prevPosition, _drift, ZVRobot.Position) = (position, position, default, position);
        ZVRobot.Active = true;
    }

    /// <summary>Flies to a place beside the point, from which he can touch it.</summary>
    IEnumerator<Wait> MoveToAndPointAt(Vector3 point, float seconds) =>
        MoveTo(ChooseStand(point.AsVector2()), point, seconds);

    IEnumerator<Wait> MoveTo(Stand stand, Vector3 point, float seconds)
    {
        (_hiding, ZVRobot.Active) = (false, true);
        (_targetToPointAt, _usesLeftArm) = (new Vector3(stand.Touch, 0), stand.Touch.X > stand.Body.X);
        _lookTarget = _queueContainsCelebrate ? null : point;
        FlyTo(new Vector3(stand.Body, 0), seconds);
        yield return Wait.Seconds(Overlap * seconds);
    }

    void FlyTo(Vector3 position, float seconds)
    {
        _moveTween?.Stop();
        _moveTween = World.Tweens.Start(
            this,
            static robot => robot._flightPosition,
            static (robot, value) => robot._flightPosition = value,
            position,
            new Motion(seconds, Ease.InOutQuad)
        );
    }

    IEnumerator<Wait> Leave()
    {
        (_hiding, _lookTarget) = (true, null);
        var climb = _staysBelow
            ? -HalfView.Y - OffScreenMargin - _flightPosition.Y
            : MathF.Max(MinimumClimb, HalfView.Y + OffScreenMargin - _flightPosition.Y);
        FlyTo(_flightPosition + climb * Vector3.UnitY, FlightSeconds);
        Services.Sound.SFXChannel.Play(Sounds.ZVRobot_moving_05_a, volume: 0.25f);
        yield return Wait.Seconds(Overlap * FlightSeconds);
    }

    /// <summary>Taps the point of the last move. If the button moves meanwhile, he moves with it.</summary>
    IEnumerator<Wait> PointAtTarget(SceneObject? button)
    {
        var slope = float.RadiansToDegrees(MathF.Atan2(_targetToPointAt.Y - _flightPosition.Y, RadiusOffset));
        (_pointing, _pointingAngle) = (true, (_usesLeftArm ? slope : -slope) * PointingTilt);
        var (arm, isDone) = (ActiveArm, false);
        var camera = World.FindTagged("UICamera")?.Get<Camera>();
        var start = ButtonPosition();
        arm.TargetToPointAt = _targetToPointAt;
        arm.PointAtTarget(button, () => isDone = true);
        OtherArm.LiftArm();
        while (!isDone)
        {
            _followOffset = ButtonPosition() - start ?? _followOffset;
            arm.TargetToPointAt = _targetToPointAt + _followOffset;
            yield return Wait.Frame;
        }

        Vector3? ButtonPosition() =>
            button.Exists() && camera.Exists()
                ? ConvertScreenPointToWorld(camera.WorldToScreen(button.Position))
                : null;
    }

    IEnumerator<Wait> MoveToPointAndDragToPoint(Vector3 from, Vector3 to, ZVRobotActionItem item)
    {
        var (arm, tile) = (ActiveArm, ZVRobotDraggableInstruction);
        var hasTile = !string.IsNullOrEmpty(item.InstructionName);
        if (hasTile)
            tile.SetInstruction(item.InstructionName!, item.InstructionRepetitions);
        arm.TargetToPointAt = _targetToPointAt;
        arm.PointAndHold(grips: hasTile);
        OtherArm.LiftArm();
        yield return Wait.Seconds(1);

        if (hasTile)
        {
            tile.Object.Position = from;
            tile.SetParent(arm.Object);
        }
        var picture = _carriedPicture.Object;
        (_carriedPicture.Sprite, picture.Active) = (item.Picture, item.Picture is not null);
        (picture.Position, picture.LocalScale) = (from, Vector3.One);
        _lookTarget = to;
        var start = _flightPosition;
        FlyTo(start + to - from, FlightSeconds);
        while (_moveTween!.IsRunning)
        {
            yield return Wait.Frame;
            arm.TargetToPointAt = _targetToPointAt + _flightPosition - start;
            picture.Position = from + _flightPosition - start;
        }
        _targetToPointAt = arm.TargetToPointAt;
        if (hasTile)
            tile.Place();
        if (picture.Active)
            yield return picture.ScaleTo(0.75f, new Motion(0.5f, Ease.OutBounce));
    }

    IEnumerator<Wait> Celebrate()
    {
        (_queueContainsCelebrate, _lookTarget) = (false, null);
        Services.Sound.SFXChannel.Play(Sounds.ZVRobot_moving_03, volume: 0.4f);
        SetArmsSmooth(true);
        SetArmsPaused(true);
        _figure.Celebrate();
        yield return Wait.Seconds(1);
    }

    void SetArmsPaused(bool paused) => LeftArmTargetController.IK.Paused = RightArmTargetController.IK.Paused = paused;

    void SetArmsSmooth(bool smooth) =>
        LeftArmTargetController.IK.SmoothBetweenAnimation = RightArmTargetController.IK.SmoothBetweenAnimation = smooth;
}
