using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The second lesson: a swipe before each bend, which stays until the car has turned.</summary>
public sealed class RacingTutorialStep2 : RacingTutorialStep
{
    const float ReachedDistance = 5;
    const float Swipe = 0.2f;

    /// <summary>The cosine of the angle to the new direction within which the car has turned.</summary>
    const float TurnedCosine = 0.5f;

    IReadOnlyList<Vector3> _trackPositions = [];

    /// <summary>The direction of the road after the coming bend.</summary>
    Vector3 _targetDir;

    protected override int HelpIndex => 1;

    public void SetupTutorial(IReadOnlyList<Vector3> trackPositions, BaseRacingGameVehicle vehicle)
    {
        _trackPositions = trackPositions;
        SetupTutorial(vehicle);
    }

    protected override void UpdateHelp()
    {
        if (_triggerIndex >= _trackPositions.Count)
            return;
        var car = _vehicle.Object;
        if (!_checkDistanceToNextTrigger)
        {
            if (Vector3.Dot(car.Forward, _targetDir) > TurnedCosine)
                ContinueToNextTrigger();
            return;
        }
        if (Vector3.Distance(car.Position, _trackPositions[_triggerIndex]) < ReachedDistance)
            _triggerIndex++;
        if (_triggerIndex < 1 || _triggerIndex >= _trackPositions.Count - 1)
            return;
        _targetDir = DirectionAfter(_triggerIndex);
        if (Vector3.DistanceSquared(_targetDir, DirectionAfter(_triggerIndex - 1)) >= 1e-10f)
            TriggerHelp(Space.SignedAngle(car.Forward, _targetDir, Vector3.UnitY) > 0 ? Swipe : -Swipe);
    }

    Vector3 DirectionAfter(int index) => (_trackPositions[index + 1] - _trackPositions[index]).Unit();
}
