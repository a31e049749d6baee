namespace Zorvane.Racing;

/// <summary>
/// Controls the track designer: loads the selected track into the grid, turns presses and drops into edits, and runs
/// the test drive. The screen reacts to its events.
/// </summary>
public sealed partial class TrackDesignerEngine : Component
{
    /// <summary>On Hard, wrong pieces are marked once more test drives than this have failed.</summary>
    public const int AMOUNT_OF_TIMES_FAILED_BEFORE_HINT = 1;

    public enum State
    {
        TrackDesignerEditingState = 0,
        TrackDesignerTestDriveState = 1,
    }

    readonly Dictionary<State, TrackDesignerEngineState> _availableStates = [];
    TrackDesignerEngineState? _currentState;
    TrackDesignerVerificationCar _car = null!;
    ScrollingList? _carousel;
    bool _hasSeenVerificationCar;
    int _amountOfTimesFailed;

    public Signal OnEnterEditingState { get; } = new();
    public Signal OnExitEditingState { get; } = new();
    public Signal OnEnterVerificationBeginState { get; } = new();

    /// <summary>Raised when the test car has crashed and its animation is over.</summary>
    public Signal OnEnterVerificationFailedState { get; } = new();

    /// <summary>Raised when the test car has reached the end of the road.</summary>
    public Signal OnEnterVerificationSuccededState { get; } = new();

    /// <summary>Raised when the track is ready to be raced.</summary>
    public Signal OnTrackDesignComplete { get; } = new();
    public Signal OnTrackLoaded { get; } = new();
    public Signal OnPlacedEndTile { get; } = new();

    /// <summary>Raised in the sandbox after an edit, with true if it has helped the road along.</summary>
    public Signal<bool> OnTrackTilePlaced { get; } = new();

    /// <summary>While a state is being entered, this is still the previous one.</summary>
    public State CurrentState { get; private set; }

    /// <summary>The grid that <see cref="Setup"/> was given.</summary>
    [NotAuthored]
    public TrackDesignerGridManager Grid { get; set; } = null!;

    /// <summary>The number of track pieces that the level asks the child to place.</summary>
    public int AmountOfUsableTiles => Grid.UsableTiles.Count;

    /// <summary>True if the track has loaded and no test drive is under way.</summary>
    public bool IsEditing => _currentState is TrackDesignerEditingState;

    static ZVData Selection => GameService.Data.ZVData;

    static RacingEngineMode Mode => Selection.Racing.CurrentMode;

    internal static SceneObject Template()
    {
        var engine = new TrackDesignerEngine();
        return new SceneObject("GameEngine")
        {
            engine,
            TrackDesignerVerificationCar.Template(),
            CrashMark.Template(),
            ThumbnailCamera().Bind(out engine._thumbnailCamera),
        };
    }

    /// <summary>Connects the engine to the grid and the carousel, and loads the selected track.</summary>
    public void Setup(TrackDesignerGridManager gridManager, ScrollingList carousel)
    {
        if (Mode == RacingEngineMode.Premade)
            GameService.DifficultyManager.SetupRacingEngine(this);
        (Grid, _carousel) = (gridManager, carousel);
        Grid.Setup(this);
        _car = Object.Require<TrackDesignerVerificationCar>("Car");
        _car.HideCar();
        _car.OnCellReached.Add(cell => Grid.HopObjectives(cell.GridPoint.x, cell.GridPoint.y));
        _crashMark = Object.Require<CrashMark>("CrashMark");

        Grid.OnPlacedStartTile.Add(ParkCar);
        Grid.OnPlacedEndTile.Add(OnPlacedEndTile.Raise);
        Grid.OnRemovedStartTile.Add(_car.HideCar);
        Grid.OnPiecePlaced.Add(OnTrackTilePlaced.Raise);
        Services.State.GamePaused.Add(_car.PauseEngineSFX);
        Services.State.GameResumed.Add(_car.ResumeEngineSFX);
        _availableStates[State.TrackDesignerEditingState] = new TrackDesignerEditingState(this);
        _availableStates[State.TrackDesignerTestDriveState] = new TrackDesignerTestDriveState(this, _car, _crashMark);
        Services.Input.EventPressed.Add(InputDown);
        Services.Input.EventDragged.Add(InputDragged);
        LoadLevel();
    }

    protected override void OnDestroyed() => GameService.DifficultyManager?.RemoveRacingEngine();

    void ChangeState(State state)
    {
        if (_currentState == _availableStates[state])
            return;
        _currentState?.Exit();
        (_currentState = _availableStates[state]).Enter();
        CurrentState = state;
    }

    void LoadLevel()
    {
        var racing = Selection.Racing;
        Grid.PlaceUsableTiles(Mode == RacingEngineMode.Premade);
        if (Selection.SelectedDifficulty == Difficulty.Easy)
            racing.CurrentTrack = "";
        // A track that is handed over is the child's own work, on the way back from the show room or the race.
        var json = string.IsNullOrEmpty(racing.CurrentTrack) ? ReadSelectedTrack() : racing.CurrentTrack;
        Grid.Load(json, useAllTiles: Mode == RacingEngineMode.Sandbox, AllTilesLoaded);
    }

    static string? ReadSelectedTrack()
    {
        if (string.IsNullOrEmpty(Selection.SelectedLevel))
        {
            (Selection.Racing.CurrentMode, Selection.SelectedPack) = (
                RacingEngineMode.LevelEditing,
                ZVRacingData.TUTORIAL_PACK
            );
            return World.Current.Resource<string>(RacingTrackBuilder.TestTrack);
        }
        return Mode == RacingEngineMode.Sandbox
            ? GameService.FileManager.LoadCustomRacingLevel(Selection.SelectedLevel)
            : GameService.FileManager.LoadRacingLevel(Selection.SelectedPack ?? "", Selection.SelectedLevel);
    }

    /// <summary>Replaces the track by a document's.</summary>
    /// <param name="useAllTiles">False leaves out the pieces that the child has to place.</param>
    public void LoadLevel(string json, bool useAllTiles) => Grid.Load(json, useAllTiles, AllTilesLoaded);

    void AllTilesLoaded()
    {
        if (Mode == RacingEngineMode.Premade)
            Grid.LockExistingTiles();
        ParkCar();
        if (Mode == RacingEngineMode.Sandbox)
            Grid.AutoClearEndTile();
        _isSlotBlank = HasOnlyStartPiece;
        OnTrackLoaded.Raise();
        ChangeState(State.TrackDesignerEditingState);
    }

    void ParkCar()
    {
        if (Grid.StartTilePlaced())
            _car.SetCarAtPosition(Grid.StartTilePosition);
        else
            _car.HideCar();
    }

    public void ClearGrid()
    {
        Grid.ClearGrid();
        _isSlotBlank = false;
        _crashMark.Hide();
        ParkCar();
    }

    /// <summary>Starts a test drive, or completes the design if one has already passed this very track.</summary>
    public void PlayButtonPressed()
    {
        if (!IsEditing || !Grid.StartTilePlaced())
            return;
        var isEdited = Mode == RacingEngineMode.LevelEditing && Grid.TrackHasBeenModified;
        if (!isEdited && Grid.TrackHasBeenVerified && _hasSeenVerificationCar)
        {
            OnTrackDesignComplete.Raise();
            return;
        }
        if (Mode == RacingEngineMode.Sandbox)
            Grid.ClearHighlightTile();
        ChangeState(State.TrackDesignerTestDriveState);
        _hasSeenVerificationCar = true;
    }

    public void TrackVerificationFailed()
    {
        _amountOfTimesFailed++;
        if (
            Selection.SelectedDifficulty == Difficulty.Hard
            && _amountOfTimesFailed > AMOUNT_OF_TIMES_FAILED_BEFORE_HINT
        )
            Grid.HighlightIncorrectPlacedTiles();
        OnEnterVerificationFailedState.Raise();
        ChangeState(State.TrackDesignerEditingState);
    }

    public void TrackVerificationSucceded()
    {
        if (Mode == RacingEngineMode.Sandbox)
        {
            Grid.OnLayoutCreated.Add(HandleLayoutCreated);
            Grid.GenerateTrackObjects();
        }
        OnEnterVerificationSuccededState.Raise();
        if (Mode == RacingEngineMode.LevelEditing)
            ChangeState(State.TrackDesignerEditingState);
        else if (Mode == RacingEngineMode.Premade && Grid.TrackHasBeenVerified)
            OnTrackDesignComplete.Raise();
    }

    void HandleLayoutCreated()
    {
        Grid.OnLayoutCreated.Remove(HandleLayoutCreated);
        OnTrackDesignComplete.Raise();
    }

    public void BeginEditing() => OnEnterEditingState.Raise();

    public void StopEditing() => OnExitEditingState.Raise();

    public void BeginVerification() => OnEnterVerificationBeginState.Raise();
}
