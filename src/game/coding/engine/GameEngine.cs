using Zorvane.Core.Actors;
using Zorvane.Core.Items;
using Zorvane.UI;

namespace Zorvane.Core;

/// <summary>
/// Runs a level: loads its sections, switches between placing, playing, rewinding and celebrating, and totals what was
/// collected. The view hands it the bar and the palette, and subscribes to its events.
/// </summary>
public sealed partial class GameEngine : VelmoBehaviour
{
    public const int MAX_COLLECTABLE_STARS = 3;
    public const int MAX_COLLECTABLE_EMBLEMS = 1;

    const string FirstLevel = "Level1.json";

    /// <summary>
    /// The engine's states. Each name must be that of the state's class, which is created by reflection.
    /// </summary>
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

    // The level that development builds load when no pack is selected.
    public string OverridePackName = "";
    public string OverrideLevel = "";

    /// <summary>Difficulty of the override level; negative keeps the selected difficulty.</summary>
    public int OverrideDifficulty = -1;

    /// <summary>
    /// While true, the guided placing states wait before they start, so that the view can explain things.
    /// </summary>
    [NotAuthored]
    public bool HoldBeforePlayingLevel;

    /// <summary>
    /// True once the player has placed a tile in the slot set by <see cref="SetInstructionSlotToWatch"/>.
    /// </summary>
    [NotAuthored]
    public bool InstructionForHelpChanged;

    readonly Dictionary<State, GameEngineState> _states = [];

    /// <summary>For each rewind sample of the run, the index of the slot that was being played.</summary>
    readonly List<int> _recordedInstructions = [];

    GridManager? _gridManager;
    InstructionBar _instructionBar = null!;
    InstructionSelectorBar _instructionSelectorBar = null!;
    GameEngineState? _currentState;
    int _slotToWatch = -1;

    /// <summary>The hero, followed by its clones.</summary>
    public List<BaseActor> Actors { get; private set; } = [];
    public List<Star> Stars { get; private set; } = [];
    public List<Emblem> Emblems { get; private set; } = [];
    public TimeRewinder[] TimeRewinders { get; private set; } = [];

    /// <summary>File name of the loaded level.</summary>
    public string CurrentLevel { get; private set; } = "";

    /// <summary>
    /// True once the player has stopped a run or replayed a section. From then on the guided placing states return all
    /// tiles to the palette, not only the wrong ones.
    /// </summary>
    public bool ReplayingLevel { get; private set; }

    /// <summary>False while the level check plays.</summary>
    internal bool SavesResults { get; set; } = true;

    // Totals over the sections completed since the level was started.
    public int StarsCollected { get; private set; }
    public int EmblemsCollected { get; private set; }
    public int EasterEggsCollected { get; private set; }

    public int CurrentSection => _gridManager?.CurrentSection ?? 0;

    /// <summary>Index of the last section, not the number of sections.</summary>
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

    /// <summary>
    /// True if the tutorial's first level is selected, which is guided the same way in all difficulties.
    /// </summary>
    internal static bool IsFirstTutorialLevel =>
        Progress is { SelectedPack: ZVData.TUTORIAL_PACK_NAME, SelectedLevel: FirstLevel };

    public void Setup(InstructionBar instructionBar, InstructionSelectorBar instructionSelectorBar)
    {
        GameService.DifficultyManager.SetupEngine(this);
        _gridManager = Object.Require<GridManager>();
        _gridManager.OnActorCloned.Add(HandleOnActorCloned);
        _gridManager.LoadFailed.Add(LeaveLevel);

        var bgManager = Object.Require<InstructionBGManager>();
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
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameService.DifficultyManager?.RemoveEngine();
    }

    void CreateStates()
    {
        foreach (var state in Enum.GetValues<State>())
        {
            var kind = typeof(GameEngine).Assembly.GetType($"{typeof(GameEngine).Namespace}.{state}")!;
            var instance = (GameEngineState)Activator.CreateInstance(kind)!;
            Object.Add(instance);
            instance.Setup(this, _instructionBar, _instructionSelectorBar, _gridManager!);
            _states[state] = instance;
        }
    }

    void HandleInstructionPlaced(int slot)
    {
        InstructionForHelpChanged |= slot == _slotToWatch;
        EventItemPlacedInSlot.Raise();
    }

    void HandleInstructionRemoved(int slot) => InstructionForHelpChanged &= slot != _slotToWatch;

    /// <summary>
    /// Raises a signal only while placing: a tile released after the run began is neither right nor wrong.
    /// </summary>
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

    // Queries for the view.

    /// <summary>True while the engine is in the placing state in which a ghost guides the player.</summary>
    internal bool IsGhostGuiding => _currentState is EasyModePlacingInstructionsState;

    /// <summary>True while a run that has ended is played backwards.</summary>
    internal bool IsRewinding => _currentState is RewindState;

    /// <summary>Returns true while loading the level or placing tiles, when the back key leaves the level.</summary>
    public bool CanExitLevel() => _currentState is null or BasePlacingState;

    /// <summary>
    /// Returns true if the hero hasn't completed the section, so that the back key may rewind the run.
    /// </summary>
    public bool CanRewind() => Actors is [{ StageComplete: false }, ..];

    /// <summary>Finds the next slot to give a hint for. Returns false if no slot needs correcting.</summary>
    public bool GetNextAvailableInstructionToHelpWith(out string instruction, out SceneObject? slot, out int slotID) =>
        _instructionBar.GetNextSlotAndHelpInstruction(out instruction, out slot, out slotID);

    public int GetRepetitionCountForSlot(int slotID) => _instructionBar.GetHelpInstructionCountForSlot(slotID);

    public bool CheckIfSlotContainsInstruction(int slotID, string instruction) =>
        _instructionBar.IsInstructionInSlot(slotID, instruction);

    public bool CheckIfFailedOnSlot() => _instructionBar.DidFailOnSlot();

    public bool AreAllSlotsFull() => _instructionBar.AreAllSlotsFull();

    public SceneObject GetSlot(int slotID) => _instructionBar.GetSlot(slotID);

    /// <summary>Stretches the loops' bands to their slots, after the slots have moved.</summary>
    public void UpdateLoopHighlightSize(float time) => _instructionBar.AnimateLoopHighlightResize(time);

    public void PulseMissingInstruction() => _instructionBar.PulseMissingInstructionSlot();

    /// <summary>Sets the slot that <see cref="InstructionForHelpChanged"/> reports on.</summary>
    public void SetInstructionSlotToWatch(int slotID) => _slotToWatch = slotID;
}
