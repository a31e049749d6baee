using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The first lesson: a swipe towards each objective. Its track must run along +x.</summary>
public sealed class RacingTutorialStep1 : RacingTutorialStep
{
    const float HintDistance = 20;
    const float ReachedDistance = 2;
    const float Swipe = 0.1f;

    /// <summary>Where the objectives stood at the start; a collected one moves or is gone.</summary>
    Vector3[] _objectives = [];

    protected override int HelpIndex => 0;

    public void SetupTutorial(IEnumerable<SceneObject> objectives, BaseRacingGameVehicle vehicle)
    {
        _objectives = [.. objectives.Select(static objective => objective.Position)];
        SetupTutorial(vehicle);
        vehicle.LockSteering(false);
    }

    protected override void UpdateHelp()
    {
        if (_triggerIndex >= _objectives.Length)
            return;
        var offset = _vehicle.Object.Position - _objectives[_triggerIndex];
        if (_checkDistanceToNextTrigger)
        {
            if (offset.Length() < HintDistance)
                TriggerHelp(Space.SignedAngle(Vector3.UnitX, offset, Vector3.UnitY) >= 0 ? -Swipe : Swipe);
        }
        else if (offset.Length() < ReachedDistance || offset.X > 0)
            ContinueToNextTrigger();
    }
}
