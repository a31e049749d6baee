namespace Zorvane;

/// <summary>
/// Base class of the overlays for a solved section or level. They play a short jingle and offer to continue or replay.
/// The screen passes the actions for those choices in the overlay's data.
/// </summary>
public abstract class ResultOverlay : AbstractView
{
    // Data keys of the actions.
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
    ZVRobotController _zvRobot = null!;
    string _sting = "";

    public override BackKeyRule BackKey => BackKeyRule.Closes;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _zvRobot = ZVRobotController.InScene();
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

    /// <summary>Plays the jingle, fades the backdrop in and scales the panel in.</summary>
    /// <param name="sting">The name of the jingle. The main music starts when it ends.</param>
    /// <param name="scale">The panel's final scale.</param>
    /// <param name="onShown">Called when the panel has reached that scale.</param>
    protected void PlayEntrance(string sting, float scale, Action? onShown = null)
    {
        var music = Services.Sound.BGChannel;
        music.StopAll();
        music.Play(_sting = sting);
        music.OnAudioComplete.Add(HandleAudioComplete);
        _canvasGroup.FadeTo(1, new Motion(0.3f, Ease.InOutQuad));
        _panel.ScaleTo(scale, new Motion(0.3f, Ease.OutBack) { Done = onShown });
    }

    void HandleAudioComplete(string clipName)
    {
        if (clipName == _sting)
            Services.Sound.BGChannel.FadeInAndPlay(Sounds.mainMusicLoop, fadeTime: 1, loop: true);
    }

    /// <summary>
    /// Waits a few seconds, then explains the continue and replay buttons with voice lines and the robot guide.
    /// </summary>
    protected IEnumerator<Wait> WaitBeforeVO(List<string> continueLines, List<string> replayLines)
    {
        yield return Wait.Seconds(PromptDelay);
        VoiceOver.Queue(continueLines, () => ShowZVTappingOnButton(ContinueButton));
        VoiceOver.Queue(replayLines, () => ShowZVTappingOnButton(ReplayButton), delay: 2);
    }

    protected void ShowZVTappingOnButton(string buttonName) => _zvRobot.TapOn(GetButtonForName(buttonName));

    public override void UpdateLoop() => UpdateIdle();

    /// <summary>Stops the idle prompts, the voice lines and the robot guide, once the player has chosen.</summary>
    protected void StopPrompts()
    {
        _canPlayIdle = false;
        StopRoutines();
        VoiceOver.StopAll();
        _zvRobot.Hide();
    }

    public override void OnHideStart()
    {
        StopPrompts();
        base.OnHideStart();
    }
}
