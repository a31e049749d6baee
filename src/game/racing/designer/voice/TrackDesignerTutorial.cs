namespace Zorvane.Racing;

public enum TrackBuildTutorialStep
{
    None = 0,
    Level1 = 1,
    Level2 = 2,
    Level3 = 3,
}

/// <summary>
/// Speaks the introduction and the closing line of the first three tracks. A step without lines completes at once.
/// </summary>
public sealed class TrackDesignerTutorial : Component
{
    TrackBuilderVO _data = null!;
    TrackBuildTutorialStep _step;
    Routine? _speaking;

    public bool IsSetUp { get; private set; }

    protected override void OnCreated() => _data = new TrackBuilderVO();

    /// <summary>Starts the introduction. Only the first call has an effect.</summary>
    /// <param name="showHelp">Called once, while the introduction is being spoken.</param>
    /// <param name="introComplete">Called when it has ended, however that came about.</param>
    public void Setup(TrackBuildTutorialStep step, Action showHelp, Action introComplete)
    {
        if (IsSetUp)
            return;
        World.Log.Info($"TRACK BUILDER TUTORIAL SETUP --> {step}");
        (IsSetUp, _step) = (true, step);
        var (intro, wait) = step switch
        {
            TrackBuildTutorialStep.Level1 => (_data.TutorialLevel1Intro, 4),
            TrackBuildTutorialStep.Level2 => (_data.TutorialLevel2Intro, 3),
            TrackBuildTutorialStep.Level3 => (_data.TutorialLevel3Intro, 2),
            _ => ([], 0),
        };
        if (wait > 0)
            CallLater(showHelp, wait);
        PlayVO(intro, introComplete);
    }

    /// <summary>Speaks the closing line, in place of what is left of the introduction, and then calls back.</summary>
    public void HandleTrackComplete(Action trackComplete)
    {
        ClearTutorial();
        PlayVO(
            _step switch
            {
                TrackBuildTutorialStep.Level1 => _data.TutorialLevel1Test,
                TrackBuildTutorialStep.Level2 => _data.TutorialLevel2Test,
                _ => [],
            },
            trackComplete
        );
    }

    /// <summary>Drops the pending demonstration and callback. The voice speaks on.</summary>
    public void ClearTutorial()
    {
        CancelCalls();
        _speaking?.Stop();
    }

    void PlayVO(List<string> lines, Action complete)
    {
        if (lines.Count == 0)
        {
            complete();
            return;
        }
        VoiceOver.SayInOrder(lines);
        _speaking = Run(VoiceOver.WhenSilent(complete));
    }
}
