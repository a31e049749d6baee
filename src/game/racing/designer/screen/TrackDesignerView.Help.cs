namespace Zorvane.Racing;

/// <summary>What the guide shows in the designer.</summary>
public enum TrackHelpUI
{
    DragAndDrop = 0,
    ClickAndStick = 1,
    ScrollCarousel = 2,

    /// <summary>An arrow of the carousel.</summary>
    CarouselTab = 3,
    TrackTiles = 4,
    SceneryTiles = 5,
    ClearTrack = 6,
    TestTrack = 7,

    /// <summary>The cell where the road goes on.</summary>
    ConnectTrack = 8,
    NewSceneryAvailable = 9,
    NewRoadAvailable = 10,
}

// When the guide helps, and with which hint.
public sealed partial class TrackDesignerView
{
    /// <summary>The guide suggests scenery once more road pieces than this have been placed.</summary>
    public const int MIN_TRACK_PIECES_PLACED_FOR_TESTING = 8;
    public const float PLACEMENT_PROMPT_COOLDOWN_TIME = 7;

    /// <summary>The guide suggests a test drive first once the path has more points than this.</summary>
    const int LongTrackLength = 10;

    TrackDesignerTutorial _tutorial = null!;

    /// <summary>True while idle hints have to wait: until building starts, and during the tutorial's closing line.</summary>
    bool _tutorialActive = true;
    bool _tutorialComplete;
    double _nextPlacementPrompt;

    /// <summary>Rotates through the hints that apply.</summary>
    int _helpIndex;
    bool _highlightedNewSceneryTiles;
    bool _highlightedNewTrackTiles;
    bool _initalInteractPrompted;

    /// <summary>Raised with a hint that the guide has begun to show.</summary>
    public Signal<TrackHelpUI> OnUIHelp { get; } = new();

    /// <summary>Raised when the guide points at the play button because a level's track is complete.</summary>
    public Signal OnReadyToPlay { get; } = new();

    void SetupHelp()
    {
        _zvRobotController = ZVRobotController.InScene();
        _zvRobotController.PlacesToKeepClear = PointsOfGaps;
        _tutorial = Object.Require<TrackDesignerTutorial>();
        _idleTime = ByDifficulty(easy: 5, medium: 7, hard: 10);
    }

    static float ByDifficulty(float easy, float medium, float hard) =>
        Difficulty switch
        {
            Difficulty.Easy => easy,
            Difficulty.Medium => medium,
            _ => hard,
        };

    void GridReady()
    {
        if (IsSettingUp || Services.View.GetOverlay<StateCompleteTransitionOverlay>() is { Transitioning: true })
        {
            CallLater(GridReady, 0.1);
            return;
        }
        if (!IsPremade || Racing.HasCompletedTutorial(fullTutorial: true))
        {
            _tutorialComplete = true;
            StartBuilding();
        }
        else if (!_tutorial.IsSetUp)
        {
            var step = (TrackBuildTutorialStep)(Selection.SelectedLevelIndex + 1);
            _tutorial.Setup(step, PlayZVRobotHelp, StartBuilding);
        }
        _list.CanRemoveUnseenItems = !IsPremade;
        EnablePlayButton(showRobot: true);
        HighlightPossibleConnections();
    }

    void StartBuilding()
    {
        OnGridReady.Raise();
        _tutorialActive = false;
    }

    void ContinueTesting() => _tutorialActive = false;

    public override void UpdateLoop()
    {
        // Worked out in every frame, so that no interruption can leave the hints switched off.
        _canPlayIdle = !_tutorialActive && IsOpenToHelp && !_zvRobotController.ZVRobot.Active;
        UpdateIdle();
        EnableCarouselArrows();
        SaveWhileBuilding();
    }

    bool IsOpenToHelp =>
        _engine.IsEditing && !_isLeaving && Services.Input.GetTrackerCount() == 0 && Services.View.TopPopup is null;

    public override void PlayIdle() => PlayZVRobotHelp();

    void PlayZVRobotHelp()
    {
        World.Log.Info("Play Robot Help");
        _idleTime = ByDifficulty(easy: 7, medium: 9, hard: 12);
        if (!_engine.IsEditing || _list.HeldEntry is not null)
            return;
        if (IsSandbox)
            PlayHelpForUI(isSandbox: true);
        else
            PlayHelpForTrackBuilder();
    }

    /// <summary>Shows how to fill the first gap that lacks its piece, or else the play button.</summary>
    void PlayHelpForTrackBuilder()
    {
        var open = _grid.UsableTiles.FindAll(gap => !_grid.HasTileBeenPlaced(gap.x, gap.y, gap));
        foreach (var gap in open)
        {
            if (Items.FindIndex(item => gap.Matches(item.Data)) is not (>= 0 and var index))
                continue;
            _demonstration?.Stop();
            _demonstration = Run(HighlightTile(index, gap));
            return;
        }
        if (open.Count > 0)
        {
            PlayHelpForUI(isSandbox: false);
            return;
        }
        HighlightPlayButton();
        OnReadyToPlay.Raise();
    }

    /// <summary>Shows the next of the hints that apply, or one that is urgent.</summary>
    void PlayHelpForUI(bool isSandbox)
    {
        List<TrackHelpUI> hints =
            _list.CanScroll && CarouselOverflows ? [TrackHelpUI.ScrollCarousel, TrackHelpUI.CarouselTab] : [];
        TrackHelpUI? urgent = null;
        if (isSandbox)
        {
            OfferOtherTab();
            OfferNextStep();
        }
        else
            hints.Add(NextDragHint);
        _helpIndex = urgent is { } hint ? hints.IndexOf(hint) : _helpIndex % hints.Count;
        World.Log.Info($"Playing UI Help from select: {string.Join(",", hints)},");
        PlayHelpForUI(hints[_helpIndex++]);

        void Offer(TrackHelpUI offered, bool priority = false)
        {
            hints.Insert(priority ? Math.Min(_helpIndex, hints.Count) : hints.Count, offered);
            urgent = priority ? offered : urgent;
        }

        void OfferOnceFirst(TrackHelpUI offered, ref bool wasOffered)
        {
            Offer(offered, priority: !wasOffered);
            wasOffered = true;
        }

        void OfferOtherTab()
        {
            var isOnRoads = _currentTrackType == TrackType.Road;
            var hasUnseen = Racing.IsUnseenTileAvailableForTrackType(isOnRoads ? TrackType.Scenery : TrackType.Road);
            if (isOnRoads && hasUnseen)
                OfferOnceFirst(TrackHelpUI.NewSceneryAvailable, ref _highlightedNewSceneryTiles);
            else if (isOnRoads)
                Offer(TrackHelpUI.SceneryTiles, priority: _roadPiecesPlaced > MIN_TRACK_PIECES_PLACED_FOR_TESTING);
            else if (hasUnseen)
                OfferOnceFirst(TrackHelpUI.NewRoadAvailable, ref _highlightedNewTrackTiles);
            else
                Offer(TrackHelpUI.TrackTiles);
        }

        void OfferNextStep()
        {
            var length = _grid.GeneratedPath.Count;
            if (!_initalInteractPrompted || length <= MIN_SANDBOX_TRACK_LENGTH)
            {
                OfferOnceFirst(NextDragHint, ref _initalInteractPrompted);
                return;
            }
            Offer(TrackHelpUI.ClearTrack);
            if (_trackConnected)
                Offer(TrackHelpUI.TestTrack, priority: length > LongTrackLength);
            else
                Offer(TrackHelpUI.ConnectTrack, priority: true);
        }
    }

    void HandleTilePlacedPrompt()
    {
        if (World.Time.Now < _nextPlacementPrompt)
            return;
        if (_grid.GeneratedPath.Count > MIN_SANDBOX_TRACK_LENGTH)
            PlayHelpForUI(TrackHelpUI.TestTrack);
        else if (_currentTrackType == TrackType.Road && _roadPiecesPlaced > MIN_TRACK_PIECES_PLACED_FOR_TESTING)
            PlayHelpForUI(TrackHelpUI.SceneryTiles);
        else
            return;
        _nextPlacementPrompt = World.Time.Now + PLACEMENT_PROMPT_COOLDOWN_TIME;
    }
}
