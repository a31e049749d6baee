using System.Numerics;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane.Racing;

/// <summary>
/// The track designer's screen. It fills the carousel, decides when the track may be tested, lets the guide help, and
/// hands the finished track to the show room. The rules of editing are in <see cref="TrackDesignerEngine"/>.
/// </summary>
public sealed partial class TrackDesignerView : AbstractView
{
    /// <summary>A free track can be tested once its path has more points than this.</summary>
    public const int MIN_SANDBOX_TRACK_LENGTH = 5;

    /// <summary>The name of the template of the developer's panel, which the tools register.</summary>
    public const string EditorTemplate = "TrackDesignerEditor";

    /// <summary>The guide suggests scenery once more road pieces than this have been placed.</summary>
    public const int MIN_TRACK_PIECES_PLACED_FOR_TESTING = 8;
    public const float PLACEMENT_PROMPT_COOLDOWN_TIME = 7;

    const float MusicFadeSeconds = 2;

    static readonly Motion _slide = new(0.5f, Ease.InOutQuad);

    /// <summary>The panels that leave for a test drive, with their heights while shown and their way down.</summary>
    (UiRect Panel, float ShownY, float Drop)[] _panels = [];
    DesignerBoard _board = null!;
    TrackDesignerHints _hints = null!;
    TrackDesignerEngine _engine = null!;
    TrackDesignerGridManager _grid = null!;
    LattixUGUIButton _playButton = null!;
    LattixUGUIButton _resetButton = null!;
    bool _carouselHidden;

    /// <summary>True once the way out has begun, by the back button or with a finished track.</summary>
    bool _isLeaving;

    /// <summary>Raised when building starts, and again after each refill of the carousel.</summary>
    public Signal OnGridReady { get; } = new();
    public Signal OnTestStarted { get; } = new();

    /// <summary>Raised after a test drive. If it succeeded, the screen goes on when the action is called.</summary>
    public Signal<bool, Action?> OnTestTrackComplete { get; } = new();
    public Signal OnClearTrackRequest { get; } = new();

    /// <summary>Raised with a hint that the guide has begun to show.</summary>
    public Signal<TrackHelpUI> OnUIHelp { get; } = new();

    /// <summary>Raised when the guide points at the play button because a level's track is complete.</summary>
    public Signal OnReadyToPlay { get; } = new();

    internal TrackDesignerGridManager Grid => _grid;

    internal static bool IsPremade => Racing.CurrentMode == RacingEngineMode.Premade;

    internal static bool IsSandbox => Racing.IsSandbox;

    /// <summary>True if nothing keeps the child from building, and she doesn't touch the screen.</summary>
    bool IsOpenToHelp =>
        _engine.IsEditing && !_isLeaving && Services.Input.GetTrackerCount() == 0 && Services.View.TopPopup is null;

    static ZVData Selection => GameService.Data.ZVData;

    static ZVRacingData Racing => Selection.Racing;

    static Difficulty Difficulty => Selection.SelectedDifficulty;

    public override void Setup(ViewManagerBase manager)
    {
        PlayMusic(Sounds.musicSoft);
        GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
        base.Setup(manager);
        // These aren't part of the view's template, all of which is activated, because they have many hidden parts.
        Object.Add(DesignerBoard.Template().Bind(out _board));
        Object.Add(TrackDesignerGridManager.Template().Bind(out _grid));
        Object.Add(TrackDesignerEngine.Template().Bind(out _engine));
        if (World.Device.Development && string.IsNullOrEmpty(Selection.SelectedLevel))
            World.Templates.Find(EditorTemplate)?.Copy(Object);
        (_playButton, _resetButton) = (RequireButton("PlayButton"), RequireButton("ResetButton"));
        _panels = [Panel("HideableBar", 100), Panel("SafeArea/SandboxLeft", 250), Panel("SandboxReset", 60)];
        SetupCarousel();
        Object.Add(_hints = new TrackDesignerHints(this));
        _idleTime = ByDifficulty(easy: 5, medium: 7, hard: 10);

        _engine.OnEnterEditingState.Add(ShowTrackPiecesCarousel);
        _engine.OnExitEditingState.Add(HideTrackPiecesCarousel);
        _engine.OnTrackDesignComplete.Add(TrackDesignCompleted);
        _engine.OnEnterVerificationFailedState.Add(HandleTrackVerificationFailed);
        _engine.OnEnterVerificationBeginState.Add(OnTestStarted.Raise);
        _engine.OnPlacedEndTile.Add(() => EnablePlayButton(showRobot: true));
        World.PauseChanged.Add(HandleWindowGone);

        Racing.GetAllTrackTiles(HandleCatalogueLoaded);
        Racing.TimeStartedLevel = (float)World.Time.RealNow;
        RequestOverlay<GameUIOverlay>().EnteredGame(HandleBackButtonPressed);

        (UiRect, float, float) Panel(string path, float drop)
        {
            var panel = Object.Require<UiRect>("InstructionBar/UICanvas/" + path);
            return (panel, panel.AnchoredPosition.Y, drop);
        }
    }

    void HandleCatalogueLoaded(TrackPieceData[] pieces)
    {
        if (!this.Exists())
            return;
        _trackTiles = [.. pieces.OrderBy(static piece => piece.CarouselOrder)];
        // Either a fresh start, or a replay with its track; coming back from the show room is neither.
        var startsLevel = Racing.ReplayingLevel != string.IsNullOrEmpty(Racing.CurrentTrack);
        _engine.Setup(_grid, _list);
        _slot = IsSandbox ? Selection.SelectedLevel : null;
        if (startsLevel)
        {
            Racing.SectionLevelStartedIn = 1;
            RacingAnalytics.Track(EVENT_RACING_LEVEL_STARTED, new TrackingParams(PARAM_SECTION_STARTED_IN, 1));
            Racing.ReplayingLevel = false;
        }
        RacingAnalytics.Track(EVENT_TRACK_DESIGNER_STARTED);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        _playButton.AddButtonPressedHandlerNoButton(HandlePlayButtonPressed);
        _resetButton.AddButtonPressedHandlerNoButton(HandleClearGrid);
        AddCarouselHandlers();
        SetPlayButton(false);
    }

    public override void OnBackKey() => Services.View.GetOverlay<GameUIOverlay>()?.PressBackButtonIfShown();

    static void PlayMusic(string name) => Services.Sound.PlayMusic(name, MusicFadeSeconds);

    /// <summary>Switches the play button on or off for the track as it is now, and moves a pack's level along.</summary>
    /// <param name="showRobot">True lets the guide comment once every gap has been filled.</param>
    public void EnablePlayButton(bool showRobot)
    {
        if (IsSettingUp || !_engine.IsEditing || _isLeaving)
            return;
        if (!IsPremade)
        {
            // Only the sandbox keeps its path up to date while pieces are placed.
            SetPlayButton(_grid.StartTilePlaced() && (!IsSandbox || _grid.IsLongEnough));
            return;
        }

        var areGapsFilled = _grid.UsableTiles.TrueForAll(gap => _grid.HasTileBeenPlaced(gap.x, gap.y));
        var filled = LevelPieces.Filled(_grid);
        if (Difficulty == Difficulty.Easy && filled != _filledGaps && _list.HeldEntry is null)
        {
            _filledGaps = filled;
            if (!areGapsFilled)
                LoadUsableTilesIntoCarousel();
        }
        // Without a start piece, the level couldn't be read.
        var isOn = _grid.StartTilePlaced() && (Difficulty == Difficulty.Hard || areGapsFilled);
        World.Log.Info($"Play button active? {isOn}");
        SetPlayButton(isOn);
        if (areGapsFilled && isOn && _list.HeldEntry is null)
            HandleGapsFilled(showRobot);
    }

    void HandleGapsFilled(bool showRobot)
    {
        World.Log.Info("TRACK COMPLETE");
        _hints.HandleGapsFilled(showRobot);
        if (Difficulty == Difficulty.Easy && _list.ItemCount > 0)
            _list.HideAll(_list.RemoveAll);
    }

    void GridReady()
    {
        if (IsSettingUp || Services.View.GetOverlay<StateCompleteTransitionOverlay>() is { Transitioning: true })
        {
            CallLater(GridReady, 0.1);
            return;
        }
        _hints.HandleGridReady();
        _list.CanRemoveUnseenItems = !IsPremade;
        EnablePlayButton(showRobot: true);
        HighlightPossibleConnections();
    }

    public override void UpdateLoop()
    {
        // Worked out in every frame, so that no interruption can leave the hints switched off.
        _canPlayIdle = IsOpenToHelp && _hints.MayCome;
        UpdateIdle();
        EnableCarouselArrows();
        SaveWhileBuilding();
    }

    /// <summary>Lets the guide help, unless the child is carrying a piece or test-driving.</summary>
    public override void PlayIdle()
    {
        _idleTime = ByDifficulty(easy: 7, medium: 9, hard: 12);
        if (_engine.IsEditing && _list.HeldEntry is null)
            _hints.Play();
    }

    static float ByDifficulty(float easy, float medium, float hard) =>
        Difficulty switch
        {
            Difficulty.Easy => easy,
            Difficulty.Medium => medium,
            _ => hard,
        };

    /// <summary>Returns the button that a hint is about.</summary>
    internal LattixUGUIButton ButtonOf(TrackHelpUI hint) =>
        hint switch
        {
            TrackHelpUI.CarouselTab => IsCarouselScrolled ? _carouselPrevBtn : _carouselNextBtn,
            TrackHelpUI.TrackTiles or TrackHelpUI.NewRoadAvailable => _tracksButton,
            TrackHelpUI.SceneryTiles or TrackHelpUI.NewSceneryAvailable => _sceneryButton,
            TrackHelpUI.ClearTrack => _resetButton,
            _ => _playButton,
        };

    void SetPlayButton(bool isOn)
    {
        if (isOn && !_playButton._enabled)
            _playButton.Pulse();
        else if (!isOn)
            _playButton.StopPulse();
        _playButton.ToggleButtonInactive(isOn);
        World.Tweens.Stop(_playButtonGroup);
        _playButtonGroup.FadeTo(isOn ? 1 : 0.5f, new Motion(0.3f, Ease.InOutQuad));
    }

    void HandlePlayButtonPressed()
    {
        _list.CancelDrag();
        _list.CancelClickAndStick();
        _hints.SendGuideAway();
        _engine.PlayButtonPressed();
        ResetIdle();
        _grid.ClearIncorrectTileHighlight();
        _hints.EndTutorial();
    }

    void HideTrackPiecesCarousel()
    {
        PlayMusic(Sounds.GameplayGeneric);
        HideTrackDesignUI();
    }

    void HideTrackDesignUI()
    {
        CancelCalls(EnableDesignUI);
        _carouselHidden = true;
        _list.DisableScroll();
        _playButton.ToggleEnabledInput(false);
        _resetButton.ToggleEnabledInput(false);
        SlidePanels();
    }

    void ShowTrackPiecesCarousel()
    {
        if (!_carouselHidden)
            return;
        PlayMusic(Sounds.musicSoft);
        _carouselHidden = false;
        SlidePanels();
        CallLater(EnableDesignUI, _slide.Seconds);
    }

    void EnableDesignUI()
    {
        _list.EnableScroll();
        EnablePlayButton(showRobot: false);
        _resetButton.ToggleEnabledInput(true);
    }

    void SlidePanels()
    {
        foreach (var (panel, shownY, drop) in _panels)
        {
            World.Tweens.Stop(panel);
            panel.MoveTo(new Vector2(panel.AnchoredPosition.X, _carouselHidden ? shownY - drop : shownY), _slide);
        }
    }

    void HandleTrackVerificationFailed()
    {
        _hints.HandleTestFailed();
        if (Difficulty == Difficulty.Medium)
            _grid.HighlightIncorrectPlacedTiles();
        OnTestTrackComplete.Raise(false, null);
    }

    void TrackDesignCompleted()
    {
        if (_isLeaving)
            return;
        _isLeaving = true;
        _hints.SendGuideAway();
        HideTrackDesignUI();
        Services.View.GetOverlay<GameUIOverlay>()?.ToggleEnabledInputs(false);
        OnTestTrackComplete.Raise(true, ContinueFromTestTrackSuccess);
    }

    void ContinueFromTestTrackSuccess()
    {
        if (_slot is not null)
            _engine.SaveTrackAsCustomTrack(_slot, ContinueToVehicleSelector);
        else if (IsPremade)
            ContinueToVehicleSelector();
        else
        {
            _isLeaving = false;
            Services.View.GetOverlay<GameUIOverlay>()?.ToggleEnabledInputs(true);
            ShowTrackPiecesCarousel();
        }
    }

    void ContinueToVehicleSelector()
    {
        Racing.CurrentTrack = _engine.SaveCurrentTrackLayout();
        MoveTo(TWScene.VehicleSelector);
    }

    void HandleBackButtonPressed()
    {
        if (_isLeaving)
            return;
        _isLeaving = true;
        Services.Tracking.TrackEvent(EVENT_RACING_LEVEL_TRACK_BUILDER_BACK_BUTTON, []);
        if (_slot is not null)
            _engine.SaveTrackAsCustomTrack(_slot, () => MoveTo(TWScene.SandboxMenu));
        else
            MoveTo(IsSandbox ? TWScene.SandboxMenu : TWScene.LevelSelect);
    }

    void MoveTo(string scene)
    {
        ClearListeners();
        _hints.SendGuideAway();
        Services.Scene.MoveToScene(scene, immediateLoad: false, manuallyHideLoadingOverlay: false);
    }

    /// <summary>Keeps the voice from starting a line while the scene changes.</summary>
    void ClearListeners()
    {
        OnIncorrectPlacement.Clear();
        OnClearTrackRequest.Clear();
        OnUIHelp.Clear();
        OnGridReady.Clear();
        OnCorrectPlacement.Clear();
        OnReadyToPlay.Clear();
        _hints.EndTutorial();
    }

    void HandleClearGrid()
    {
        _hints.SendGuideAway();
        OnClearTrackRequest.Raise();
        var data = new SObject();
        data.AddAction(AreYouSurePopup.TickCallback, HandleClearGridAccepted);
        SendDataToView<TrackDesignerAreYouSurePopup>(data);
        RequestOverlay<TrackDesignerAreYouSurePopup>();
    }

    void HandleClearGridAccepted()
    {
        Services.Tracking.TrackEvent(EVENT_MY_TRACKS_CLEARED, PARAM_LEVEL_NAME, Selection.SelectedLevelIndex);
        Services.Sound.SFXChannel.Play(Sounds.SndWindGust2);
        _lastPlaced = null;
        _engine.ClearGrid();
        PlaceStartTile();
        HighlightPossibleConnections();
        EnablePlayButton(showRobot: false);
    }
}
