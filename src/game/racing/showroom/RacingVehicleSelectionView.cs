using System.Numerics;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane.Racing;

/// <summary>
/// The show room, in which the player picks a vehicle, a driver and, if the track allows one, a power-up. Each choice
/// is stored at once, and flies into its box of the strip. This file has the screen's life and its buttons.
/// </summary>
public sealed partial class RacingVehicleSelectionView : AbstractView
{
    public enum SelectionStep
    {
        Vehicle = 0,
        Driver = 1,
        Powerup = 2,
    }

    const float FirstStepDelay = 1;
    const float FirstHintSeconds = 6;
    const float NextHintSeconds = 7;

    SelectorCarousel _carousel = null!;
    List<SelectionBox> _boxes = [];
    List<StatBox> _statBoxes = [];
    LattixUGUIButton _continueButton = null!;
    LattixUGUIButton _leftArrow = null!;
    LattixUGUIButton _rightArrow = null!;
    ZVRobotController _zvRobotController = null!;
    GameUIOverlay _topBar = null!;

    /// <summary>The track, which says what may be chosen; null if there is none or it can't be read.</summary>
    SerializedRacingGrid? _track;

    /// <summary>True while the centred entry can be chosen with the button.</summary>
    bool _canContinue;

    /// <summary>True once the carousel has been moved in this step.</summary>
    bool _pressedArrowButton;

    public Signal<SelectionStep> OnStepIntro { get; } = new();

    /// <summary>Raised when a choice has been made and another step follows.</summary>
    public Signal<SelectionStep> OnSelected { get; } = new();

    /// <summary>Raised with true when the guide points at an arrow, and with false at the continue button.</summary>
    public Signal<bool> OnIdleHelp { get; } = new();

    /// <summary>Raised after the last choice. The race starts when a listener calls the action.</summary>
    public Signal<Action> OnReadyToPlay { get; } = new();

    static ZVRacingData Racing => GameService.Data.ZVData.Racing;

    public override void Setup(ViewManagerBase manager)
    {
        MenuMusic.Play();
        if (World.Device.Development && string.IsNullOrEmpty(Racing.CurrentTrack))
        {
            Racing.CurrentMode = RacingEngineMode.LevelEditing;
            GameService.Data.ZVData.SelectedPack = ZVRacingData.TUTORIAL_PACK;
            Racing.CurrentTrack = World.Resource<string>(RacingTrackBuilder.TestTrack);
        }
        _track = SerializedRacingGrid.Parse(Racing.CurrentTrack);
        if (_track is not null)
            TrackStart();

        base.Setup(manager);
        Object.Require<Canvas>("BGCanvas").Camera = MainCamera;
        _boxes = Object.GetAllInChildren<SelectionBox>();
        _boxes.ForEach(static box => box.Empty());
        _statBoxes = Object.GetAllInChildren<StatBox>();
        _continueButton = RequireButton("ContinueButton");
        (_leftArrow, _rightArrow) = (RequireButton("LeftArrow"), RequireButton("RightArrow"));
        ShowArrows(false);
        if (!CanUsePowerups)
            HidePowerupBox();
        _carousel = Object.Require<SelectorCarousel>("Carousel");
        (_carousel.LeftArrow, _carousel.RightArrow) = (_leftArrow.Object, _rightArrow.Object);
        _carousel.OnItemCentered.Add(HandleItemCentered);
        _carousel.OnMoveToNextItem.Add(HandleMoveToNextItem);
        _carousel.OnTapCenteredItem.Add(Choose);
        _zvRobotController = ZVRobotController.InScene();
        _zvRobotController.PlacesToKeepClear = PointsOnShow;
        _topBar = RequestOverlay<GameUIOverlay>();
        _topBar.EnteredGame();
        Services.Scene.OverrideBackButton(
            true,
            HandleBackButton,
            SceneManager.CustomBackActionType.NULLIFY_ON_SCENE_LOAD
        );
    }

    Camera MainCamera => World.FindTagged("MainCamera")!.Require<Camera>();

    bool CanUsePowerups => _track is { CanUsePowerups: true };

    static void TrackStart()
    {
        if (Racing.ReplayingLevel)
        {
            const int Section = RacingAnalytics.VehicleStage;
            RacingAnalytics.Track(EVENT_RACING_LEVEL_STARTED, new TrackingParams(PARAM_SECTION_STARTED_IN, Section));
            (Racing.SectionLevelStartedIn, Racing.ReplayingLevel) = (Section, false);
        }
        RacingAnalytics.Track(EVENT_VEHICLE_SELECTION_STARTED);
    }

    void HidePowerupBox()
    {
        var box = _boxes[(int)SelectionStep.Powerup].Object;
        box.Active = false;
        box.Parent!.Require<UiRect>().AnchoredPosition += Vector2.UnitX * BoxSpacing / 2;
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        SetCanContinue(false);
        if (_track is null)
        {
            Run(ReturnToMenu());
            return;
        }
        _continueButton.AddButtonPressedHandlerNoButton(HandleContinuePressed);
        _leftArrow.AddButtonPressedHandlerNoButton(() => HandleArrowPressed(-1));
        _rightArrow.AddButtonPressedHandlerNoButton(() => HandleArrowPressed(1));
        foreach (var (step, box) in _boxes.Index())
            box.Button.AddButtonPressedHandlerNoButton(() => GoBackTo((SelectionStep)step));
        SetBoxesInteractable(below: SelectionStep.Vehicle);
        CallLater(() => SetStep(SelectionStep.Vehicle), FirstStepDelay);
        (_canPlayIdle, _idleTime) = (true, FirstHintSeconds);
    }

    IEnumerator<Wait> ReturnToMenu()
    {
        World.Log.Warning("The show room has no track.");
        yield return Wait.Until(static () => !Services.View.IsChangingScene);
        GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
        GameService.Data.ZVData.LoadPackSelect = true;
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
    }

    void SetCanContinue(bool canContinue) => _continueButton.ToggleEnabledInput(_canContinue = canContinue);

    void ShowArrows(bool shown)
    {
        foreach (var arrow in (LattixUGUIButton[])[_leftArrow, _rightArrow])
        {
            arrow.Object.Active = shown;
            arrow.ToggleEnabledInput(shown);
        }
    }

    void SetBoxesInteractable(SelectionStep below)
    {
        foreach (var (step, box) in _boxes.Index())
            box.Button.ToggleEnabledInput(step < (int)below);
    }

    void HandleItemCentered()
    {
        SetCanContinue(true);
        if (_carousel.GetVehicleSettings() is not { } settings)
            return;
        foreach (var (i, box) in _statBoxes.Index())
            box.Show(settings.GetNormalisedStatLevel(i), 0.1f * i);
    }

    void HandleMoveToNextItem()
    {
        _pressedArrowButton = true;
        SetCanContinue(false);
        HideStats();
        _zvRobotController.Hide();
    }

    void HideStats()
    {
        foreach (var (i, box) in _statBoxes.Index())
            box.Hide(0.05f * i);
    }

    /// <summary>Lists the screen points of what is on show: the model, its badge and its qualities.</summary>
    IEnumerable<Vector3> PointsOnShow()
    {
        foreach (var x in (float[])[-0.6f, 0, 0.6f])
            yield return MainCamera.WorldToScreen(_carousel.Object.Position + new Vector3(x, 0.3f, 0));
        foreach (var part in _statBoxes.SelectMany(static box => box.Object.Children).Append(_carousel.Badge))
            if (part.ActiveInTree)
                yield return ZVRobotController.ScreenPointOf(part);
    }

    void HandleArrowPressed(int dir)
    {
        ResetIdle();
        _carousel.MoveCarouselInDirection(dir);
        _pressedArrowButton = true;
    }

    void HandleContinuePressed()
    {
        // A popup that closes switches all of the screen's buttons on.
        if (_canContinue)
            Choose();
    }

    public override void OnBackKey() => _topBar.PressBackButtonIfShown();

    void HandleBackButton()
    {
        if (!_canContinue)
            return;
        if (_currentSelectionStep != SelectionStep.Vehicle)
        {
            GoBackTo(_currentSelectionStep - 1);
            return;
        }
        StopChoosing();
        Services.Tracking.TrackEvent(EVENT_RACING_LEVEL_VEHILCE_SELECT_BACK_BUTTON, []);
        Services.Scene.MoveToScene(TWScene.TrackDesigner, immediateLoad: false, manuallyHideLoadingOverlay: false);
    }

    public override void UpdateLoop()
    {
        if (_zvRobotController.ZVRobot.Active || _carousel.IsHeld)
            ResetIdle();
        else
            UpdateIdle();
    }

    public override void PlayIdle()
    {
        _idleTime = NextHintSeconds;
        // After a refusal only another entry switches the continue button on again.
        var showsArrow = _rightArrow.IsActive && (!_pressedArrowButton || !_canContinue);
        var arrow = World.Random.Next(2) == 0 ? _rightArrow : _leftArrow;
        _zvRobotController.TapOn(showsArrow ? arrow : _continueButton);
        OnIdleHelp.Raise(showsArrow);
    }

    public override void OnHideStart()
    {
        _carousel.OnItemCentered.Remove(HandleItemCentered);
        _carousel.OnMoveToNextItem.Remove(HandleMoveToNextItem);
        OnStepIntro.Clear();
        OnSelected.Clear();
        OnIdleHelp.Clear();
        OnReadyToPlay.Clear();
        base.OnHideStart();
    }
}
