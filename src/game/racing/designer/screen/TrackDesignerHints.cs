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

/// <summary>
/// Decides when the guide helps on the designer's screen, and with which hint. It asks the view for the state of the
/// screen, is told what the child does, and raises the view's events.
/// </summary>
sealed partial class TrackDesignerHints(TrackDesignerView view) : Component
{
    /// <summary>The guide suggests a test drive first once the path has more points than this.</summary>
    const int LongTrackLength = 10;

    TrackDesignerTutorial _tutorial = null!;

    /// <summary>True while idle hints have to wait: until building starts, and during the tutorial's closing line.</summary>
    bool _tutorialActive = true;
    bool _tutorialComplete;
    bool _recentlyFailed;
    double _nextPlacementPrompt;
    int _roadPiecesPlaced;

    /// <summary>
    /// True if the last road piece that was placed in the sandbox joined the path, or if the guide has shown since then
    /// where the road goes on.
    /// </summary>
    bool _trackConnected;

    /// <summary>Rotates through the hints that apply.</summary>
    int _helpIndex;
    bool _highlightedNewSceneryTiles;
    bool _highlightedNewTrackTiles;
    bool _initalInteractPrompted;
    bool _hasSuggestedScenery;

    /// <summary>True if the child may need help, as far as the guide and the tutorial are concerned.</summary>
    public bool MayCome => !_tutorialActive && !_zvRobotController.ZVRobot.Active;

    static ZVData Selection => GameService.Data.ZVData;

    protected override void OnCreated()
    {
        _zvRobotController = ZVRobotController.InScene();
        _zvRobotController.PlacesToKeepClear = PointsOfGaps;
        _tutorial = Object.Require<TrackDesignerTutorial>();
    }

    /// <summary>Starts the tutorial of the first tracks. Building starts when it has been introduced, or at once.</summary>
    public void HandleGridReady()
    {
        if (!TrackDesignerView.IsPremade || Selection.Racing.HasCompletedTutorial(fullTutorial: true))
        {
            _tutorialComplete = true;
            StartBuilding();
        }
        else if (!_tutorial.IsSetUp)
        {
            var step = (TrackBuildTutorialStep)(Selection.SelectedLevelIndex + 1);
            _tutorial.Setup(step, view.PlayIdle, StartBuilding);
        }
    }

    void StartBuilding()
    {
        view.OnGridReady.Raise();
        _tutorialActive = false;
    }

    /// <summary>Lets the next hint show how to place a piece of the other tab, so that the road is never forgotten.</summary>
    public void HandleTabChanged() => _initalInteractPrompted = false;

    public void HandleRoadPiecePlaced() => _roadPiecesPlaced++;

    /// <summary>Follows a placement in the sandbox with a hint, though not after each.</summary>
    /// <param name="connected">True if a road piece has joined the path.</param>
    public void HandleSandboxPlacement(TrackPieceData piece, bool connected)
    {
        if (piece.TrackType == TrackType.Road)
            _trackConnected = connected;
        HandleTilePlacedPrompt();
    }

    /// <summary>Comments on a level's track once every gap has been filled.</summary>
    /// <param name="showRobot">True lets the guide show what comes next.</param>
    public void HandleGapsFilled(bool showRobot)
    {
        if (!_tutorialComplete)
        {
            (_tutorialComplete, _tutorialActive) = (true, true);
            if (!_recentlyFailed)
                HighlightPlayButton();
            _recentlyFailed = false;
            _tutorial.HandleTrackComplete(() => _tutorialActive = false);
        }
        if (showRobot && !_zvRobotController.QueueRunning)
            view.PlayIdle();
    }

    public void HandleTestFailed() => _recentlyFailed = true;

    /// <summary>Ends the tutorial's help, which would come too late from now on.</summary>
    public void EndTutorial()
    {
        _tutorial.ClearTutorial();
        _tutorialActive = false;
    }

    /// <summary>Shows the next hint.</summary>
    public void Play()
    {
        World.Log.Info("Play Robot Help");
        if (TrackDesignerView.IsSandbox)
            PlayHelpForUI(isSandbox: true);
        else
            PlayHelpForTrackBuilder();
    }

    /// <summary>Shows how to fill the first gap that lacks its piece, or else the play button.</summary>
    void PlayHelpForTrackBuilder()
    {
        var open = view.Grid.UsableTiles.FindAll(gap => !view.Grid.HasTileBeenPlaced(gap.x, gap.y, gap));
        foreach (var gap in open)
        {
            if (view.Items.FindIndex(item => gap.Matches(item.Data)) is not (>= 0 and var index))
                continue;
            HighlightTile(index, gap);
            return;
        }
        if (open.Count > 0)
        {
            PlayHelpForUI(isSandbox: false);
            return;
        }
        HighlightPlayButton();
        view.OnReadyToPlay.Raise();
    }

    /// <summary>Shows the next of the hints that apply, or one that is urgent.</summary>
    void PlayHelpForUI(bool isSandbox)
    {
        List<TrackHelpUI> hints =
            view.List.CanScroll && view.CarouselOverflows ? [TrackHelpUI.ScrollCarousel, TrackHelpUI.CarouselTab] : [];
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
            var isOnRoads = view.CurrentTab == TrackType.Road;
            var hasUnseen = Selection.Racing.IsUnseenTileAvailableForTrackType(
                isOnRoads ? TrackType.Scenery : TrackType.Road
            );
            if (isOnRoads && hasUnseen)
                OfferOnceFirst(TrackHelpUI.NewSceneryAvailable, ref _highlightedNewSceneryTiles);
            else if (isOnRoads)
                Offer(TrackHelpUI.SceneryTiles, priority: IsTimeForScenery());
            else if (hasUnseen)
                OfferOnceFirst(TrackHelpUI.NewRoadAvailable, ref _highlightedNewTrackTiles);
            else
                Offer(TrackHelpUI.TrackTiles);
        }

        void OfferNextStep()
        {
            var grid = view.Grid;
            if (grid.CanRoadGoOn && !(_initalInteractPrompted && grid.IsLongEnough))
            {
                OfferOnceFirst(NextDragHint, ref _initalInteractPrompted);
                return;
            }
            Offer(TrackHelpUI.ClearTrack);
            if (!grid.IsLongEnough)
                return;
            if (_trackConnected || !grid.CanRoadGoOn)
                Offer(TrackHelpUI.TestTrack, priority: !grid.CanRoadGoOn || grid.GeneratedPath.Count > LongTrackLength);
            else
                OfferOnceFirst(TrackHelpUI.ConnectTrack, ref _trackConnected);
        }
    }

    void HandleTilePlacedPrompt()
    {
        if (World.Time.Now < _nextPlacementPrompt || !view.Grid.IsLongEnough)
            return;
        PlayHelpForUI(IsTimeForScenery() ? TrackHelpUI.SceneryTiles : TrackHelpUI.TestTrack);
        _nextPlacementPrompt = World.Time.Now + TrackDesignerView.PLACEMENT_PROMPT_COOLDOWN_TIME;
    }

    /// <summary>Returns true once, when the child has placed many road pieces and her track can be driven.</summary>
    bool IsTimeForScenery()
    {
        if (
            _hasSuggestedScenery
            || !view.Grid.IsLongEnough
            || view.CurrentTab != TrackType.Road
            || _roadPiecesPlaced <= TrackDesignerView.MIN_TRACK_PIECES_PLACED_FOR_TESTING
        )
            return false;
        return _hasSuggestedScenery = true;
    }
}
