using System.Numerics;
using Zorvane.Core;
using Zorvane.UI;
using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// The screen on which a coding level is played. <see cref="GameEngine"/> has the rules; this view responds to its
/// events with layout changes, camera effects, voice lines, result overlays and analytics.
/// </summary>
public sealed partial class GameEngineView : BaseTarnwickView
{
    const float DisabledPlayAlpha = 0.2f;
    const float RewindFadeSeconds = 0.15f;

    /// <summary>
    /// The Y of the instruction bar during a run, in UI units from the window's centre, so that it stays under the
    /// ground in a tall window.
    /// </summary>
    public float InstructionOffset = -150;

    /// <summary>How much wider the instruction bar is during a run, for each unit of the window's aspect ratio.</summary>
    public float InstructionWidthAdjust;

    /// <summary>The gap between the instruction bar's slots during a run, in UI units.</summary>
    public float InstructionSpacingAdjust;

    /// <summary>
    /// The height of the palette above the bottom of the window during a run; negative, so that it is off screen.
    /// </summary>
    public float HideableBarOffset = -50;

    [Authored]
    CanvasGroup _playButtonGroup = null!;

    GameEngine _gameEngine = null!;
    GameEngineEventTracker _eventTracker = null!;
    InstructionBar _instructionBar = null!;
    InstructionSelectorBar _palette = null!;
    UiRect _instructionBarRect = null!;
    UiRect _hideableBar = null!;
    float _instructionStartPos;
    Vector2 _instructionStartSize;
    float _hideableBarStartPos;
    Camera _camera = null!;
    ScanlinesEffect _rewindEffect = null!;
    CameraVFX _cameraVFX = null!;
    LattixUGUIButton _playButton = null!;
    Text _debugLevelText = null!;
    GameUIOverlay _topBar = null!;
    StateCompleteTransitionOverlay _cover = null!;
    ZVRobotController _zvRobot = null!;
    bool _playButtonEnabled = true;

    /// <summary>True from the guide's comment on a failure until the rewind begins.</summary>
    bool _hasExplainedFailure;

    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>True in the development modes in which levels play themselves.</summary>
    internal static bool IsAutoPlay => Progress.IsAutoPlay;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        Services.Sound.BGChannel.FadeOutAndStop(Sounds.mainMusicLoop, fadeTime: 2);
        Services.Sound.VOChannel.StopAll();
        Progress.LoadLevelSelect = true;
        FindParts();
        SubscribeToEngine();
        _eventTracker.SetCurrentTime();
        _gameEngine.Setup(_instructionBar, _palette);
        Services.Scene.OverrideBackButton(
            true,
            HandleOverrideBackButton,
            SceneManager.CustomBackActionType.NULLIFY_ON_SCENE_LOAD
        );
        _cover.OnTransitionShown.Add(HandleStageTransitionShown);
        Object.Require<InstructionBarFingers>("InstructionBar/UICanvas").TileTaken.Add(DropCallToDrag);
    }

    void FindParts()
    {
        _gameEngine = Object.Require<GameEngine>("GameEngine");
        _eventTracker = _gameEngine.Object.Require<GameEngineEventTracker>();
        _instructionBarRect = Object.Require<UiRect>("InstructionBar/UICanvas/InstructionBar");
        _instructionStartPos = _instructionBarRect.AnchoredPosition.Y;
        _instructionStartSize = _instructionBarRect.Size;
        _hideableBar = Object.Require<UiRect>("InstructionBar/UICanvas/HideableBar");
        _hideableBarStartPos = _hideableBar.AnchoredPosition.Y;
        _instructionBar = _instructionBarRect.Object.Require<InstructionBar>();
        _palette = _hideableBar.Object.Require<InstructionSelectorBar>("InstructionSelector");
        _playButton = RequireButton("PlayButton");
        _debugLevelText = Object.Require<Text>("InstructionBar/UICanvas/DebugLevelText");
        _debugLevelText.Object.Active = World.Device.Development;
        var camera =
            World.FindTagged("MainCamera") ?? throw new InvalidOperationException($"{this} needs a main camera.");
        _camera = camera.Require<Camera>();
        (_rewindEffect, _cameraVFX) = (camera.Require<ScanlinesEffect>(), camera.Require<CameraVFX>());
        _zvRobot = ZVRobotController.InScene();
        _topBar = RequestOverlay<GameUIOverlay>();
        _cover = RequestOverlay<StateCompleteTransitionOverlay>();
    }

    void SubscribeToEngine()
    {
        _gameEngine.EventStageLoaded.Add(HandleStageLoaded);
        _gameEngine.EventDisablePlayButton.Add(HandleDisablePlayButton);
        _gameEngine.EventGhostModeComplete.Add(HandleGhostModeComplete);
        _gameEngine.AllSlotsFilled.Add(HandleAllSlotsFilled);
        _gameEngine.EventIncorrectInstructionPlaced.Add(HandleIncorrectInstructionPlaced);
        _gameEngine.EventItemPlacedInSlot.Add(HandleItemPlacedInSlot);
        _gameEngine.EventRunToInstructionComplete.Add(HandleRunToInstructionComplete);
        _gameEngine.LevelResetAfterRewind.Add(StartShowingTutorialPrompts);
        _gameEngine.LevelStarted.Add(HandleLevelStarted);
        _gameEngine.EventLevelFailed.Add(HandleLevelFailed);
        _gameEngine.EventCharacterHitObject.Add(HandleCharacterHitObject);
        _gameEngine.MissingInstruction.Add(HandleMissingInstruction);
        _gameEngine.IncorrectInstruction.Add(HandleIncorrectInstruction);
        _gameEngine.LevelRewinding.Add(HandleLevelRewinding);
        _gameEngine.LevelStopped.Add(HandleLevelStopped);
        _gameEngine.GameCelebrate.Add(HandleCelebrateGame);
        _gameEngine.EventStageComplete.Add(HandleStageComplete);
        _gameEngine.GameComplete.Add(HandleGameComplete);
    }

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        _gameEngine.Load(LevelLoadComplete);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        _topBar.EnteredGame();
        AddButtonPressedHandler("PlayButton", PlayLevel);
        UpdatePlayButton();
    }

    /// <summary>Called when the level's first section has been built.</summary>
    void LevelLoadComplete()
    {
        UpdateDebugText();
        SayIntro();
        StartShowingTutorialPrompts();
        Track(EVENT_LEVEL_STARTED);
        _cover.HideLoading();
    }

    void HandleStageLoaded()
    {
        UpdateDebugText();
        StartShowingTutorialPrompts();
        ShowPlacingLayout(seconds: 0);
        _cover.HideLoading();
    }

    void UpdateDebugText() =>
        _debugLevelText.Value =
            $"Level Name: {Progress.SelectedPack} {Progress.SelectedLevel}\n"
            + $"Section: {_gameEngine.CurrentSection}\nDifficulty: {Progress.PlayedDifficulty}";

    void Track(string levelEvent)
    {
        _eventTracker.RefreshTrackingParams();
        _eventTracker.TrackLevelEvent(levelEvent);
    }

    // The play button.

    void HandleDisablePlayButton()
    {
        _playButtonEnabled = Progress.IsEasterEggLevel;
        UpdatePlayButton();
    }

    void HandleGhostModeComplete()
    {
        _playButtonEnabled = true;
        UpdatePlayButton();
        PraiseProgram();
        HandleAllSlotsFilled();
    }

    void HandleAllSlotsFilled()
    {
        if (_playButtonEnabled)
            _playButton.Pulse();
    }

    /// <summary>
    /// Resuming enables all buttons, so this disables the play button again if it is not available yet.
    /// </summary>
    protected override void HandleGameResumed()
    {
        base.HandleGameResumed();
        UpdatePlayButton();
    }

    public override void EnableAllInputs()
    {
        base.EnableAllInputs();
        UpdatePlayButton();
    }

    void UpdatePlayButton()
    {
        _playButton.ToggleButtonInactive(_playButtonEnabled);
        _playButtonGroup.Alpha = _playButtonEnabled ? 1 : DisabledPlayAlpha;
    }

    // Running the program.

    void PlayLevel()
    {
        _gameEngine.PlayLevel();
        Services.Sound.VOChannel.ClearQueue();
        DismissHint();
    }

    void HandleLevelStarted() => SendStageTrigger("Started", ContinueAfterAd);

    void SendStageTrigger(string step, Action<bool> callback) =>
        CodingTriggers.Send($"CodingStage{_gameEngine.CurrentSection + 1}{step}", callback);

    /// <summary>Slides the instruction bar down and the palette off screen for the run.</summary>
    void ContinueAfterAd(bool success)
    {
        // The trigger's callback may arrive after the run has ended.
        if (!success || _gameEngine.CanExitLevel())
            return;
        Slide(_instructionBarRect, anchor: 0.5f, InstructionOffset, seconds: 0.2f);
        Stretch(InstructionWidthAdjust * _camera.Aspect, InstructionSpacingAdjust, seconds: 0.2f);
        Slide(_hideableBar, anchor: 0, HideableBarOffset, seconds: 0.2f);
    }

    void ShowPlacingLayout(float seconds)
    {
        Slide(_instructionBarRect, anchor: 0.5f, _instructionStartPos, seconds);
        Stretch(addedWidth: 0, spacing: 0, seconds);
        Slide(_hideableBar, anchor: 0.5f, _hideableBarStartPos, seconds);
    }

    /// <summary>Moves a bar to a height measured from an anchor, which is a fraction of the window's height.</summary>
    void Slide(UiRect bar, float anchor, float height, float seconds)
    {
        World.Tweens.Stop(bar);
        bar.Reanchor(new Vector2(0.5f, anchor), new Vector2(0.5f, anchor));
        bar.MoveTo(new Vector2(0, height), new Motion(seconds, Ease.InOutQuad));
    }

    /// <summary>Changes the width of the instruction bar and the gap between its slots.</summary>
    void Stretch(float addedWidth, float spacing, float seconds)
    {
        var motion = new Motion(seconds, Ease.InOutQuad);
        _instructionBarRect.SizeTo(_instructionStartSize + addedWidth * Vector2.UnitX, motion);
        World.Tweens.Stop(_instructionBar);
        // The loops' bands are measured in the final layout.
        var before = _instructionBar.Spacing;
        _instructionBar.Spacing = spacing;
        _gameEngine.UpdateLoopHighlightSize(seconds);
        _instructionBar.Spacing = before;
        World.Tweens.Start(
            _instructionBar,
            static bar => bar.Spacing,
            static (bar, gap) => bar.Spacing = gap,
            spacing,
            motion
        );
    }

    void HandleLevelFailed() => _cameraVFX.Play(_gameEngine.FailedVFX);

    void HandleCharacterHitObject()
    {
        VoiceOver.Say(VOData.Oops);
        Track(EVENT_LEVEL_FAILED_HIT_OBJECT);
    }

    void HandleMissingInstruction()
    {
        VoiceOver.Say(TutorialData.MissingInstructionVO);
        _hasExplainedFailure = true;
        Track(EVENT_LEVEL_FAILED_MISSING_INSTRUCTION);
    }

    void HandleIncorrectInstruction()
    {
        HandleIncorrectInstructionPlaced();
        _hasExplainedFailure = true;
        Track(EVENT_LEVEL_FAILED_INCORRECT_INSTRUCTION);
    }

    void HandleLevelRewinding()
    {
        // What the guide was saying about the current step is overtaken, but not what he says about the failure.
        if (_currentTutorialStep is not null && !_hasExplainedFailure)
            Services.Sound.VOChannel.Stop();
        _hasExplainedFailure = false;
        _rewindEffect.StartEffect();
        Services.Sound.SFXChannel.FadeInAndPlay(Sounds.Rewind, RewindFadeSeconds, loop: true);
    }

    /// <summary>Restores the layout for placing tiles when the rewind has ended.</summary>
    void HandleLevelStopped()
    {
        StartShowingTutorialPrompts();
        _rewindEffect.StopEffect();
        Services.Sound.SFXChannel.FadeOutAndStop(Sounds.Rewind, RewindFadeSeconds);
        ShowPlacingLayout(seconds: 0.8f);
        _topBar.EnteredGame();
        if (IsAutoPlay)
            _gameEngine.StageComplete();
    }

    /// <summary>Leaves the level while tiles are being placed. During a run, stops and rewinds instead.</summary>
    void HandleOverrideBackButton()
    {
        if (_gameEngine.CanExitLevel() && _gameEngine.IsEditorTest)
        {
            MoveTo(TWScene.Editor);
        }
        else if (_gameEngine.CanExitLevel())
        {
            _eventTracker.TrackLevelEvent(EVENT_EXIT_LEVEL);
            Services.Scene.OverrideBackButton(false);
            Services.Scene.GoBack(immediate: false);
        }
        else if (_gameEngine.CanRewind())
        {
            var stopsRun = !_gameEngine.IsRewinding;
            _gameEngine.ManualStopAndRewind();
            if (stopsRun && _gameEngine.SendsTilesHome)
                VoiceOver.Say(VOData.Rewind);
            Track(EVENT_REWIND_PRESSED);
        }
    }

    static void MoveTo(string scene) =>
        Services.Scene.MoveToScene(scene, immediateLoad: false, manuallyHideLoadingOverlay: false);
}
