namespace Zorvane;

/// <summary>Moves its object slowly right and back again, forever. Used for clouds.</summary>
public sealed class CloudDrift : Component
{
    protected override void OnStarted() =>
        Object.MoveLocalXTo(
            Object.LocalPosition.X + 110,
            new Motion(30, Ease.InOutSine) { Loops = Motion.Forever, PingPong = true }
        );
}
