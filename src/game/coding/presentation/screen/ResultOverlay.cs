namespace Zorvane;

/// <summary>
/// What comes over a solved section or level: a sting, a panel that jumps in, and the choice to go on or to play again.
/// What a choice does is up to the screen, which hands it the actions.
/// </summary>
public abstract class ResultOverlay : AbstractView
{
    // The names of those actions.
    public const string Replay = nameof(Replay);
    public const string Continue = nameof(Continue);

    protected const string ContinueButton = nameof(ContinueButton);
    protected const string ReplayButton = nameof(ReplayButton);

    const double PromptDelay = 3;

    public VOData VOData = new();

    protected SceneObject _panel = null!;
    protected Action? _replayAction;
    protected Action? _continueAction;
    CanvasGroup _canvasGroup = null!;
    string _sting = "";

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _canvasGroup = Object.Require<CanvasGroup>("Canvas/Overlay");
        _canvasGroup.Alpha = 0;
        _panel = Object.Require("Canvas/SafeArea/Panel");
        _panel.LocalScale = default;
    }

    public override void OnShowStart(SObject? data)
    {
        (_replayAction, _continueAction) = (data?.GetAction(Replay), data?.GetAction(Continue));
        base.OnShowStart(data);
    }

    /// <param name="sting">The main theme follows it.</param>
    /// <param name="scale">That of the panel.</param>
    /// <param name="stands">When the panel has it.</param>
    protected void JumpIn(string sting, float scale, Action? stands = null)
    {
        var music = Services.Sound.BGChannel;
        music.StopAll();
        music.Play(_sting = sting);
        music.OnAudioComplete.Add(HandleAudioComplete);
        _canvasGroup.FadeTo(1, new Motion(0.3f, Ease.InOutQuad));
        _panel.ScaleTo(scale, new Motion(0.3f, Ease.OutBack) { Done = stands });
    }

    void HandleAudioComplete(string clipName)
    {
        if (clipName == _sting)
            Services.Sound.BGChannel.FadeInAndPlay(Sounds.mainMusicLoop, fadeTime: 1, loop: true);
    }

    /// <summary>After a while both buttons are explained.</summary>
    protected IEnumerator<Wait> WaitBeforeVO(List<string> continueLines, List<string> replayLines)
    {
        yield return Wait.Seconds(PromptDelay);
        VoiceOver.Queue(continueLines, () => ShowZVTappingOnButton(ContinueButton));
        VoiceOver.Queue(replayLines, () => ShowZVTappingOnButton(ReplayButton), delay: 2);
    }

    protected void ShowZVTappingOnButton(string buttonName) => ZVRobotController.TapOn(GetButtonForName(buttonName));

    public override void UpdateLoop() => UpdateIdle();

    /// <summary>The child has chosen, and needs no more advice.</summary>
    protected void StopPrompts()
    {
        _canPlayIdle = false;
        StopRoutines();
        VoiceOver.Hush();
        ZVRobotController.Hide();
    }

    public override void OnHideStart()
    {
        StopPrompts();
        base.OnHideStart();
    }
}
