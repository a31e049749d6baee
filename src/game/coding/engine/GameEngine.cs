using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Zorvane.UI;

namespace Zorvane.Core;

/// <summary>
/// Runs a level: has its sections built, goes from placing tiles to playing them and back, and keeps what was collected.
/// The screen gives it the program bar and the palette, and follows its events.
/// </summary>
public sealed partial class GameEngine : VelmoBehaviour
{
    public const int MAX_COLLECTABLE_STARS = 3;
    public const int MAX_COLLECTABLE_EMBLEMS = 1;

    const string FirstLevel = "Level1.json";

    /// <summary>Each is the name of its class.</summary>
    public enum State
    {
        PlacingInstructionsState = 0,
        EasyModePlacingInstructionsState = 1,
        MediumModePlacingInstructionsState = 2,
        PlayBackState = 3,
        RewindState = 4,
        LoadingNextSection = 5,
        CelebrateState = 6,
    }

    // What developers play when nothing has been chosen.
    public string OverridePackName = "";
    public string OverrideLevel = "";

    /// <summary>Negative for the one that is selected.</summary>
    public int OverrideDifficulty = -1;

    /// <summary>The screen still explains something: nobody shows the way through the slots yet.</summary>
    [NotAuthored]
    public bool HoldBeforePlayingLevel;

    /// <summary>A tile lies in the slot that the screen has asked to watch.</summary>
    [NotAuthored]
    public bool InstructionForHelpChanged;

    readonly Dictionary<State, GameEngineState> _states = [];

    /// <summary>The slot of each sample that the actors have taken of a run.</summary>
    readonly List<int> _recordedInstructions = [];

    GridManager? _gridManager;
    InstructionBar _instructionBar = null!;
    InstructionSelectorBar _instructionSelectorBar = null!;
    GameEngineState? _currentState;
    int _slotToWatch = -1;

    /// <summary>The hero, and its clones.</summary>
    public List<BaseActor> Actors { get; private set; } = [];
    public List<Star> Stars { get; private set; } = [];
    public List<Emblem> Emblems { get; private set; } = [];
    public TimeRewinder[] TimeRewinders { get; private set; } = [];

    /// <summary>The level's file.</summary>
    public string CurrentLevel { get; private set; } = "";

    /// <summary>A run was stopped by hand, or a section is played again: from then on all tiles go back each time.</summary>
    public bool ReplayingLevel { get; private set; }

    // Of all sections completed in this play.
    public int StarsCollected { get; private set; }
    public int EmblemsCollected { get; private set; }
    public int EasterEggsCollected { get; private set; }

    public int CurrentSection => _gridManager?.CurrentSection ?? 0;

    /// <summary>The number of the last section, not how many there are.</summary>
    public int TotalSections => _gridManager!.GetTotalSections();
    public string CurrentCharacter => $"{_gridManager!.CurrentCharacterType}";
    public string CurrentEnemy => _gridManager!.GetEnemyName();
    public string? AssetBundle => _gridManager!.CurrentAssetBundle;
    public CameraFXType FailedVFX => _gridManager!.FailedVFX;

    public Signal GameComplete { get; } = new();
    public Signal GameCelebrate { get; } = new();
    public Signal EventStageComplete { get; } = new();
    public Signal EventLevelLoaded { get; } = new();
    public Signal LevelStarted { get; } = new();
    public Signal LevelRewinding { get; } = new();
    public Signal MissingInstruction { get; } = new();
    public Signal IncorrectInstruction { get; } = new();
    public Signal LevelStopped { get; } = new();
    public Signal LevelResetAfterRewind { get; } = new();
    public Signal EventStageLoaded { get; } = new();
    public Signal AllSlotsFilled { get; } = new();
    public Signal EventItemPlacedInSlot { get; } = new();
    public Signal EventCharacterHitObject { get; } = new();
    public Signal EventLevelFailed { get; } = new();
    public Signal EventRewindOnComplete { get; } = new();
    public Signal EventDisablePlayButton { get; } = new();
    public Signal EventGhostModeComplete { get; } = new();
    public Signal EventRunToInstructionComplete { get; } = new();
    public Signal EventIncorrectInstructionPlaced { get; } = new();

    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>The very first level has rules of its own.</summary>
    internal static bool IsFirstTutorialLevel =>
        Progress is { SelectedPack: ZVData.TUTORIAL_PACK_NAME, SelectedLevel: FirstLevel };

    public void Setup(InstructionBar instructionBar, InstructionSelectorBar instructionSelectorBar)
    {
        GameService.DifficultyManager.SetupEngine(this);
        _gridManager = Object.Get<GridManager>()!;
        _gridManager.OnActorCloned.Add(HandleOnActorCloned);
        _gridManager.LoadFailed.Add(LeaveLevel);

        var bgManager = Object.Get<InstructionBGManager>()!;
        bgManager.Setup(_gridManager);

        _instructionBar = instructionBar;
        _instructionBar.Setup(bgManager);
        _instructionBar.OnInstructionChanged.Add(HandleInstructionChanged);
        _instructionBar.OnInstructionPlaced.Add(HandleInstructionPlaced);
        _instructionBar.OnInstructionRemoved.Add(HandleInstructionRemoved);
        _instructionBar.OnAllSlotsFilled.Add(() => RaiseWhilePlacing(AllSlotsFilled));
        _instructionBar.OnIncorrectInstructionPlaced.Add(() => RaiseWhilePlacing(EventIncorrectInstructionPlaced));

        _instructionSelectorBar = instructionSelectorBar;
        _instructionSelectorBar.Setup(bgManager);
        _instructionSelectorBar.OnInstructionSelected.Add(HandleInstructionSelected);
        _instructionSelectorBar.InstructionBar = instructionBar;

        CreateStates();
        World.Quitting.Add(HandleQuitting);
    }

    void CreateStates()
    {
        foreach (var state in Enum.GetValues<State>())
        {
            var kind = typeof(GameEngine).Assembly.GetType($"{typeof(GameEngine).Namespace}.{state}")!;
            var made = (GameEngineState)Activator.CreateInstance(kind)!;
            Object.Add(made);
            made.Setup(this, _instructionBar, _instructionSelectorBar, _gridManager!);
            _states[state] = made;
        }
    }

    void HandleInstructionPlaced(int slot)
    {
        InstructionForHelpChanged |= slot == _slotToWatch;
        EventItemPlacedInSlot.Raise();
    }

    void HandleInstructionRemoved(int slot) => InstructionForHelpChanged &= slot != _slotToWatch;

    /// <summary>A tile that was still in the child's hand when the run began is neither right nor wrong.</summary>
    void RaiseWhilePlacing(Signal signal)
    {
        if (CanExitLevel())
            signal.Raise();
    }

    void HandleInstructionChanged()
    {
        _instructionSelectorBar.ClearSelectedInstruction();
        _instructionBar.StopPulsingAvailableInstructions();
    }

    void HandleInstructionSelected(string instruction)
    {
        _instructionBar.SetSelectedInstruction(instruction);
        if (CurrentDifficulty == Difficulty.Hard)
            _instructionBar.PulseAvailableInstructions();
    }

    // What the screen asks.

    /// <summary>A ghost waits for the right tiles.</summary>
    internal bool IsShowingTheWay => _currentState is EasyModePlacingInstructionsState;

    /// <summary>Nothing is being played, so the way back leads out of the level.</summary>
    public bool CanExitLevel() => _currentState is null or BasePlacingState;

    /// <summary>The hero hasn't made it, so the way back ends the run.</summary>
    public bool CanRewind() => Actors is [{ StageComplete: false }, ..];

    /// <summary>The slot to help with next, if any needs help.</summary>
    public bool GetNextAvailableInstructionToHelpWith(out string instruction, out SceneObject? slot, out int slotID) =>
        _instructionBar.GetNextSlotAndHelpInstruction(out instruction, out slot, out slotID);

    public int GetRepetitionCountForSlot(int slotID) => _instructionBar.GetHelpInstructionCountForSlot(slotID);

    public bool CheckIfSlotContainsInstruction(int slotID, string instruction) =>
        _instructionBar.IsInstructionInSlot(slotID, instruction);

    public bool CheckIfFailedOnSlot() => _instructionBar.DidFailOnSlot();

    public bool AreAllSlotsFull() => _instructionBar.AreAllSlotsFull();

    public SceneObject GetSlot(int slotID) => _instructionBar.GetSlot(slotID);

    public void PulseMissingInstruction() => _instructionBar.PulseMissingInstructionSlot();

    /// <summary>Has <see cref="InstructionForHelpChanged"/> follow this slot.</summary>
    public void SetInstructionSlotToWatch(int slotID) => _slotToWatch = slotID;
}
