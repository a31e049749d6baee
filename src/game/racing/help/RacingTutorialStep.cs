namespace Zorvane.Racing;

/// <summary>A driving lesson, which alternates between waiting for the next place on the track and showing a hint.</summary>
public abstract class RacingTutorialStep : SteeringHelp
{
    protected BaseRacingGameVehicle _vehicle = null!;

    /// <summary>True while the lesson waits for the next place, false while a hint is shown.</summary>
    protected bool _checkDistanceToNextTrigger;

    /// <summary>The index of the objective or path point that the lesson has come to.</summary>
    protected int _triggerIndex;

    /// <summary>Raised with the lesson's number, from 0, whenever a hint is shown.</summary>
    public Signal<int> OnHelpStarted { get; } = new();

    protected abstract int HelpIndex { get; }

    protected void SetupTutorial(BaseRacingGameVehicle vehicle)
    {
        (_vehicle, _checkDistanceToNextTrigger) = (vehicle, true);
        World.Find<ZVRobotController>()?.Hide();
    }

    public override void UpdateLoop()
    {
        if (_vehicle.Exists())
            UpdateHelp();
    }

    protected abstract void UpdateHelp();

    /// <summary>Shows a swipe from the middle of the screen, by a fraction of its width; negative is to the left.</summary>
    protected void TriggerHelp(float swipe)
    {
        ShowHand(SimpleHelpAction.Swipe, 0.5f, 0.5f + swipe);
        OnHelpStarted.Raise(HelpIndex);
        _checkDistanceToNextTrigger = false;
    }

    protected void ContinueToNextTrigger()
    {
        _checkDistanceToNextTrigger = true;
        _triggerIndex++;
        HideHand();
    }
}
