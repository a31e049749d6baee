namespace Zorvane.Racing;

/// <summary>Shows how to steer when the screen hasn't been touched for a while.</summary>
public sealed class RacingIdleHelp : SteeringHelp
{
    public const float MAX_TIME_BEFORE_HELP = 15;

    float _timeSinceLastInput;

    // A finger that is lifted over the pause button must end its hold too.
    protected override void OnCreated() => _canStartOverUI = true;

    public override void UpdateLoop()
    {
        if (_inputDown)
            return;
        _timeSinceLastInput += World.Time.FrameTime;
        if (_timeSinceLastInput > MAX_TIME_BEFORE_HELP && Services.View.GetOverlay<SimpleHelpOverlay>() is null)
            ShowHand(
                SimpleHelpAction.Idle,
                0.3f,
                0.7f,
                [.. VoiceLines.Of("vo_driving_steer3"), .. VoiceLines.Of("vo_driving_steer4")]
            );
    }

    public override void HandleInputDown(InputTracker tracker)
    {
        base.HandleInputDown(tracker);
        HideHand();
        _timeSinceLastInput = 0;
    }
}
