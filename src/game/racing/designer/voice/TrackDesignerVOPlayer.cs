namespace Zorvane.Racing;

/// <summary>Answers the events of the <see cref="TrackDesignerView"/> on its object with voice lines.</summary>
public sealed class TrackDesignerVOPlayer : Component
{
    // Seconds for which the same verdict on a placement isn't spoken again.
    const float VerdictCooldown = 5;
    const float ConnectedCooldown = 4;
    const float UnconnectedCooldown = 6;

    TrackBuilderVO _data = null!;
    TrackDesignerVOData _voData = null!;
    bool _prevConnected;
    bool _wasCorrect;
    double _cooldownEnd;
    bool _hasExplainedTapping;

    bool IsCoolingDown => World.Time.Now < _cooldownEnd;

    protected override void OnCreated()
    {
        (_data, _voData) = (new(), new());
        var view = Object.Require<TrackDesignerView>();
        view.OnGridReady.Add(HandleGridReady);
        view.OnCorrectPlacement.Add(HandleCorrectPlacement);
        view.OnIncorrectPlacement.Add(HandleIncorrectPlacement);
        view.OnReadyToPlay.Add(() => PlayVO(_data.ReadyToTestHelp, interrupt: true));
        view.OnUIHelp.Add(HandleUIHelp);
        view.OnClearTrackRequest.Add(() => PlayVO(_data.ClearTrackConfirm, interrupt: true));
        view.OnTestStarted.Add(() => PlayVO(_data.StartTest, interrupt: true));
        view.OnTestTrackComplete.Add(HandleTestDriveComplete);
        view.OnTilePlaced.Add(HandleTilePlaced);
    }

    /// <summary>Speaks a random line. Unless it interrupts, it is dropped while another is being spoken.</summary>
    static void PlayVO(List<string> lines, bool interrupt = false)
    {
        if (!interrupt && Services.Sound.VoiceIsPlaying)
            return;
        Services.Sound.VOChannel.ClearQueue();
        VoiceOver.Say(lines);
    }

    void HandleGridReady()
    {
        if (GameService.Data.ZVData.Racing.CurrentMode == RacingEngineMode.Sandbox)
            PlayVO(_data.SandboxDesignIntro);
    }

    void HandleCorrectPlacement()
    {
        World.Log.Info($"Correctly placed tile + Cooldown? {IsCoolingDown}, previously correct? {_wasCorrect}");
        if (!IsCoolingDown || !_wasCorrect)
            PlayVerdict(_voData.CorrectPlacementVO, VerdictCooldown, interrupt: true);
        _wasCorrect = true;
    }

    void HandleIncorrectPlacement(bool specific)
    {
        if (specific && (!IsCoolingDown || _wasCorrect))
            PlayVerdict(_data.IncorrectPlacementSpecific, VerdictCooldown, interrupt: true);
        _wasCorrect = false;
    }

    void HandleTilePlaced(bool connected)
    {
        if (connected && (!IsCoolingDown || !_prevConnected))
            PlayVerdict(_data.ConnectTrackEncourage, ConnectedCooldown);
        else if (!IsCoolingDown)
            PlayVerdict(_data.ConnectTrackFail, UnconnectedCooldown);
        _prevConnected = connected;
    }

    void PlayVerdict(List<string> lines, float cooldown, bool interrupt = false)
    {
        PlayVO(lines, interrupt);
        _cooldownEnd = World.Time.Now + cooldown;
    }

    void HandleTestDriveComplete(bool success, Action? continuation)
    {
        // The line that started the drive outlasts a very short one, and must not silence its outcome.
        PlayVO(success ? _data.TestSuccess : _data.TestFailed, interrupt: true);
        if (continuation is not null)
            Run(VoiceOver.WhenSilent(continuation));
    }

    void HandleUIHelp(TrackHelpUI hint)
    {
        if (hint == TrackHelpUI.ClickAndStick)
        {
            // It is a long explanation for a hint that comes again and again, so later the gesture speaks for itself.
            if (!Services.Sound.VoiceIsPlaying && !_hasExplainedTapping)
            {
                VoiceOver.SayInOrder(_data.ClickStickHelp);
                _hasExplainedTapping = true;
            }
            return;
        }
        PlayVO(
            hint switch
            {
                TrackHelpUI.ScrollCarousel => _data.CarouselScrollHelp,
                TrackHelpUI.CarouselTab => _data.CarouselTabHelp,
                TrackHelpUI.TrackTiles => _data.TrackTilesHelp,
                TrackHelpUI.SceneryTiles => _data.SceneryTilesHelp,
                TrackHelpUI.ClearTrack => _data.ClearTrackHelp,
                TrackHelpUI.TestTrack => _data.ReadyToTestHelp,
                TrackHelpUI.ConnectTrack => _data.ConnectTrackPrompt,
                TrackHelpUI.NewSceneryAvailable or TrackHelpUI.NewRoadAvailable => _data.NewTilesAvailable,
                _ => _data.DragDropHelp,
            }
        );
    }
}
