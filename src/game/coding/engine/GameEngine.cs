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

    /// <summary>The hero, and its clones.</summary>
    public List<BaseActor> Actors { get; private set; } = [];
    public List<Star> Stars { get; private set; } = [];
    public List<Emblem> Emblems { get; private set; } = [];
    public TimeRewinder[] TimeRewinders { get; private set; } = [];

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

    public void Setup(InstructionBar instructionBar, InstructionSelectorBar instructionSelectorBar) { }

    /// <summary>Loads the selected level; the continuation runs when the child can place tiles.</summary>
    public void Load(Action loaded) { }

    public void PlayLevel() { }

    public void StartNextSection() { }

    public void ManualStopAndRewind() { }

    public void RewindWhenLevelComplete() { }
}
