using Zorvane.Core.Actors;

namespace Zorvane.Core;

// Loading a level and its sections.
public sealed partial class GameEngine
{
    /// <summary>Seconds from loading a section to the start of a developer's automatic run.</summary>
    const double AutoTestDelay = 1;

    /// <summary>Time scale of the automatic runs that are used for balancing levels.</summary>
    const float BalancingSpeed = 3;

    /// <summary>
    /// True if the level is being tested from the level editor, to which the player returns afterwards.
    /// </summary>
    public bool IsEditorTest { get; private set; }

    Difficulty CurrentDifficulty => (Difficulty)(_gridManager?.CurrentDifficulty ?? 0);

    Action? _loaded;

    /// <summary>Loads the selected level, and calls back when its first section is ready for placing tiles.</summary>
    public void Load(Action loaded)
    {
        _loaded = loaded;
        if (Progress.levelEditorTestJSON is { Length: > 0 } text)
        {
            IsEditorTest = true;
            _gridManager!.CurrentDifficulty = Progress.levelEditorTestDifficulty;
            _gridManager.LoadFromJSON(text, LevelLoadComplete);
            return;
        }
        if (World.Device.Development && string.IsNullOrEmpty(Progress.SelectedPack))
            SelectOverrides();
        if (Progress is not { SelectedPack: { Length: > 0 } pack, SelectedLevel: { Length: > 0 } level })
        {
            World.Log.Error("Selected Pack or Selected Level is empty, you cant load a level without both!");
            World.Log.Error("Selected Pack: " + Progress.SelectedPack);
            World.Log.Error("Selected Level: " + Progress.SelectedLevel);
            LeaveLevel();
            return;
        }
        CurrentLevel = level;
        _gridManager!.CurrentDifficulty = (int)Progress.SelectedDifficulty;
        _gridManager.LoadFromFile(GameService.FileManager.GetPathToLevelData(pack, level), LevelLoadComplete);
    }

    void SelectOverrides()
    {
        if (OverridePackName != "")
            Progress.SelectedPack = OverridePackName;
        if (OverrideLevel != "")
            Progress.SelectedLevel = OverrideLevel;
        if (OverrideDifficulty >= 0)
            Progress.SetDifficulty((Difficulty)OverrideDifficulty, track: false, manual: false);
    }

    /// <summary>Moves to the level selection, or to the editor after an editor test.</summary>
    void LeaveLevel() =>
        Services.Scene.MoveToScene(
            IsEditorTest ? TWScene.Editor : TWScene.LevelSelect,
            immediateLoad: false,
            manuallyHideLoadingOverlay: false
        );

    /// <summary>Called by the grid each time it has shown a section, the first as well as later ones.</summary>
    void LevelLoadComplete()
    {
        var isFirst = _currentState is null;
        _instructionBar.Clear();
        AssignAvailableInstructions();
        SetInstructionSlotsActive();
        if (isFirst)
            LoadCameraSettings();
        PlaceActorsAndItems();
        if (Actors.Count == 0)
        {
            World.Log.Error($"The level can't be played: section {CurrentSection} has no hero");
            LeaveLevel();
            return;
        }
        EventLevelLoaded.Raise();
        ChangeToPlacingInstructionState();
        if (isFirst)
            _loaded?.Invoke();
        else
            EventStageLoaded.Raise();
        CallLater(StartAutoTest, AutoTestDelay);
    }

    void PlaceActorsAndItems()
    {
        Actors = _gridManager!.PlaceCharacters();
        Stars = _gridManager.PlaceStars();
        Emblems = _gridManager.PlaceEmblems(Actors is [var hero, ..] ? hero.Character : default);
        TimeRewinders = _gridManager.GetAllItemsOfType<TimeRewinder>(inactiveToo: true);
        _recordedInstructions.Clear();
        InstructionForHelpChanged = false;
    }

    /// <summary>The placing state that fits the section and its difficulty: ghost, slot by slot, or unguided.</summary>
    State PlacingState =>
        IsFirstTutorialLevel && CurrentSection == 0 || Progress.AutoTestEnabled || Progress.DebugBalancing
            ? State.PlacingInstructionsState
        : IsFirstTutorialLevel || CurrentDifficulty == Difficulty.Easy && !Progress.IsEasterEggLevel
            ? State.EasyModePlacingInstructionsState
        : CurrentDifficulty == Difficulty.Medium ? State.MediumModePlacingInstructionsState
        : State.PlacingInstructionsState;

    /// <summary>True if a rewind takes the player's tiles out of their slots.</summary>
    public bool SendsTilesHome => PlacingState != State.PlacingInstructionsState;

    void ChangeToPlacingInstructionState()
    {
        var state = PlacingState;
        if (state == State.EasyModePlacingInstructionsState)
            HoldBeforePlayingLevel |= IsFirstTutorialLevel && CurrentSection == 1;
        else if (state == State.PlacingInstructionsState && _currentState is not RewindState)
            CharacterHasRunToNextInstruction();
        ChangeState(state);
    }

    /// <summary>Loads the next section. Call it while the scene-change cover hides the level.</summary>
    public void StartNextSection() => ChangeState(State.LoadingNextSection);

    public void Restart()
    {
        StarsCollected = EmblemsCollected = 0;
        _gridManager!.CurrentSection = -1;
        ChangeState(State.LoadingNextSection);
    }

    /// <summary>Fills in and plays the solution if one of the developers' automatic modes is on.</summary>
    void StartAutoTest()
    {
        if (Progress.DebugBalancing)
        {
            Services.View.GetOverlay<StateCompleteTransitionOverlay>()?.ForceHide();
            Services.ScreenshotManager?.TakeScreenshotWithName(
                $"L-{Progress.DebugBalancingLevel}_D-{Progress.DebugBalancingDifficulty}_S-{CurrentSection}"
            );
            World.Time.Scale = BalancingSpeed;
            _instructionBar.AutoFillSlotsWithHelp();
            PlayLevel();
        }
        else if (Progress.AutoTestEnabled)
        {
            World.Time.Scale = 1;
            _instructionBar.AutoFillSlotsWithHelpAnimated(_instructionSelectorBar, PlayLevel);
        }
    }
}
