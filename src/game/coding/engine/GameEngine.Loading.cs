using Zorvane.Core.Actors;

namespace Zorvane.Core;

// How a level and its sections come to be played.
public sealed partial class GameEngine
{
    /// <summary>Seconds after which a developer's run starts by itself.</summary>
    const double AutoTestDelay = 1;

    /// <summary>How much faster the runs are that balance levels.</summary>
    const float BalancingSpeed = 3;

    /// <summary>The level comes from the level editor, which gets the player back.</summary>
    public bool IsEditorTest { get; private set; }

    Difficulty CurrentDifficulty => (Difficulty)(_gridManager?.CurrentDifficulty ?? 0);

    Action? _loaded;

    /// <summary>Loads the selected level; the continuation runs when the child can place tiles.</summary>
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

    /// <summary>There is nothing here to play.</summary>
    void LeaveLevel() =>
        Services.Scene.MoveToScene(
            IsEditorTest ? TWScene.Editor : TWScene.LevelSelect,
            immediateLoad: false,
            manuallyHideLoadingOverlay: false
        );

    /// <summary>The grid shows a section. It calls this after the first and after each later one.</summary>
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
            World.Log.Error("The level can't be played: nobody starts in section " + CurrentSection);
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

    /// <summary>Shows the way, waits for tiles one by one, or leaves the child alone, as the difficulty has it.</summary>
    void ChangeToPlacingInstructionState()
    {
        var isAlone =
            IsFirstTutorialLevel && CurrentSection == 0 || Progress.AutoTestEnabled || Progress.DebugBalancing;
        if (!isAlone && (IsFirstTutorialLevel || CurrentDifficulty == Difficulty.Easy && !Progress.IsEasterEggLevel))
        {
            HoldBeforePlayingLevel |= IsFirstTutorialLevel && CurrentSection == 1;
            ChangeState(State.EasyModePlacingInstructionsState);
        }
        else if (!isAlone && CurrentDifficulty == Difficulty.Medium)
        {
            ChangeState(State.MediumModePlacingInstructionsState);
        }
        else
        {
            if (_currentState is not RewindState)
                CharacterHasRunToNextInstruction();
            ChangeState(State.PlacingInstructionsState);
        }
    }

    /// <summary>Behind the cover: the next section, or after <see cref="Restart"/> the first.</summary>
    public void StartNextSection() => ChangeState(State.LoadingNextSection);

    public void Restart()
    {
        StarsCollected = EmblemsCollected = 0;
        _gridManager!.CurrentSection = -1;
        ChangeState(State.LoadingNextSection);
    }

    /// <summary>For the game's makers: plays the solution.</summary>
    void StartAutoTest()
    {
        if (Progress.DebugBalancing)
        {
            Services.View.GetOverlay<StateCompleteTransitionOverlay>()?.ForceHide();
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
