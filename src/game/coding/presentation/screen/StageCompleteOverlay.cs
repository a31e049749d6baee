using System.Numerics;

namespace Zorvane;

/// <summary>
/// The result of a section that is not the level's last: continue or replay. The game screen closes it.
/// </summary>
public sealed partial class StageCompleteOverlay : ResultOverlay
{
    // Data keys: the indices of the solved section and of the level's last one, and the hero's name.
    public const string Section = nameof(Section);
    public const string LastSection = nameof(LastSection);
    public const string Hero = nameof(Hero);

    public override void OnShowStart(SObject? data)
    {
        if (data?.HasKey(Hero) == true)
            _panel
                .Require<SectionTrail>("Trail")
                .Show(data.GetInt(Section), data.GetInt(LastSection) + 1, data.GetString(Hero));
        if (data?.HasKey(HasProduct) == true)
            _panel.Require<UiRect>().AnchoredPosition = new Vector2(-48, 0);
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler(ReplayButton, HandleReplayPressed);
        AddButtonPressedHandler(ContinueButton, HandleContinuePressed);
        AddButtonPressedHandler("Overlay", HandleContinuePressed);
        PlayEntrance(Sounds.zv_sting1, scale: 1, _panel.Require<SectionTrail>("Trail").Advance);
        _canPlayIdle = true;
        Run(WaitBeforeVO(VOData.StageCompleteContinue, VOData.StageCompleteReplay));
        if (GameEngineView.IsAutoPlay)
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

    /// <summary>Every close counts as continue. The screen ignores that if it has already accepted a choice.</summary>
    public override void OnHideStart()
    {
        _continueAction?.Invoke();
        base.OnHideStart();
    }
}
