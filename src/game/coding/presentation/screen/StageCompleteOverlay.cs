namespace Zorvane;

/// <summary>Between two sections of a level: on to the next one, or this one again. The screen closes it.</summary>
public sealed partial class StageCompleteOverlay : ResultOverlay
{
    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler(ReplayButton, HandleReplayPressed);
        AddButtonPressedHandler(ContinueButton, HandleContinuePressed);
        AddButtonPressedHandler("Overlay", HandleContinuePressed);
        JumpIn(Sounds.zv_sting1, scale: 1);
        _canPlayIdle = true;
        Run(WaitBeforeVO(VOData.StageCompleteContinue, VOData.StageCompleteReplay));
        if (GameEngineView.IsAutomatic)
            CallLater(HandleContinuePressed, 0.5 + 0.5 * World.Random.NextDouble());
    }

    public override void PlayIdle()
    {
        ShowZVTappingOnButton(ContinueButton);
        VoiceOver.Queue(VOData.StageCompleteContinue, RequireButton(ContinueButton).Pulse);
    }

    void HandleContinuePressed()
    {
        StopPrompts();
        _continueAction?.Invoke();
    }

    void HandleReplayPressed()
    {
        StopPrompts();
        _replayAction?.Invoke();
    }

    /// <summary>Closed in any way, it means to go on; the screen knows whether it has taken another choice before.</summary>
    public override void OnHideStart()
    {
        _continueAction?.Invoke();
        base.OnHideStart();
    }
}
