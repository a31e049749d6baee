namespace Zorvane;

/// <summary>Lets clouds go with the wind, and come back when it turns.</summary>
public sealed class Drifting : Component
{
    protected override void OnStarted() =>
        Object.MoveLocalXTo(
            Object.LocalPosition.X + 110,
            new Motion(30, Ease.InOutSine) { Times = Motion.Forever, BackAndForth = true }
        );
}
