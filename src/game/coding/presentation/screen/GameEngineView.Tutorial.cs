namespace Zorvane;

// Running the tutorial script: which step is current, when it is prompted, and when it is done.
public sealed partial class GameEngineView
{
    /// <summary>Seconds without a touch before a step's first prompt.</summary>
    const float FirstPromptTime = 0.1f;

    /// <summary>Extra seconds between the prompts of a drag step that another drag step follows.</summary>
    const float ExtraTimeBetweenDrags = 5;

    TutorialSection? _tutorialSection;
    TutorialStep? _currentTutorialStep;
    int _tutorialStepIndex;
    bool _hasPromptedStep;

    /// <summary>The explanations that the player has heard since the level was opened.</summary>
    readonly HashSet<string> _explained = [];

    /// <summary>
    /// The current step, unless the player has to fill other slots first. Until then idle help works as without a
    /// script.
    /// </summary>
    TutorialStep? DueStep =>
        _currentTutorialStep switch
        {
            { Point: true } when !_gameEngine.AreAllSlotsFull() => null,
            { Point: false } step when IsAnySlotEmptyBefore(step.SlotToDragTo) => null,
            var step => step,
        };

    static float GetBaseIdleTime() => Progress.PlayedDifficulty == Difficulty.Easy ? 7 : 10;

    bool IsAnySlotEmptyBefore(int slot)
    {
        for (var earlier = 0; earlier < slot; earlier++)
            if (_instructionBar.IsSlotEmpty(earlier))
                return true;
        return false;
    }

    TutorialStep? StepAt(int index) =>
        _tutorialSection is { SectionSteps: var steps } && index < steps.Length ? steps[index] : null;

    float IdleTimeOf(TutorialStep step) =>
        !_hasPromptedStep || step is { Point: false, Drag: false } ? FirstPromptTime
        : step.Drag && StepAt(_tutorialStepIndex + 1) is { Drag: true } ? GetBaseIdleTime() + ExtraTimeBetweenDrags
        : GetBaseIdleTime();

    /// <summary>Starts the section's script from its first step, for a new section or a new attempt.</summary>
    void StartShowingTutorialPrompts()
    {
        _tutorialSection = TutorialData.GetSection(Progress.PlayedDifficulty, LevelName, _gameEngine.CurrentSection);
        (_ghostModeComplete, _currentTutorialStep) = (false, null);
        GoToStep(0);
        ResetIdle();
    }

    void GoToStep(int index)
    {
        var step = StepAt(_tutorialStepIndex = index);
        _hasPromptedStep &= ReferenceEquals(step, _currentTutorialStep);
        _currentTutorialStep = step;
        if (step is null or { PlayLevelAfterStep: true })
            _gameEngine.HoldBeforePlayingLevel = false;
    }

    void CompletedTutorialStep()
    {
        _gameEngine.InstructionForHelpChanged = false;
        GoToStep(_tutorialStepIndex + 1);
    }

    /// <summary>
    /// Skips the drags that the player has done already, and the steps before them. While a slot is marked as failed
    /// there is no step, so that the guide helps with that slot instead.
    /// </summary>
    void CheckIfTutorialStepCompleted()
    {
        var next = _tutorialStepIndex;
        for (var index = next; StepAt(index) is { } step; index++)
        {
            if (!step.Drag)
                continue;
            if (!_gameEngine.CheckIfSlotContainsInstruction(step.SlotToDragTo, step.UIItemToStartAt))
                break;
            next = index + 1;
        }
        GoToStep(next);
        if (_gameEngine.CheckIfFailedOnSlot())
            _currentTutorialStep = null;
    }

    void PromptStep(TutorialStep step)
    {
        // A prompt waits for silence, so a spoken step's line has ended, however that came about.
        if (_hasPromptedStep && step is { Point: false, Drag: false })
        {
            CompletedTutorialStep();
            return;
        }
        _hasPromptedStep = true;
        SayHint(LinesOf(step));
        if (step.Drag)
            ShowDrag(step.UIItemToStartAt, repetitions: 0, step.SlotToDragTo);
        else if (step.Point)
            AskForPress(RequireButton(step.UIItemToStartAt));
    }

    /// <summary>The first line of a spoken step explains it. The others remind of it in later attempts.</summary>
    List<string> LinesOf(TutorialStep step) =>
        step.Point || step.VOToPlay is not [var explanation, _, ..] ? step.VOToPlay
        : _explained.Add(explanation) ? [explanation]
        : step.VOToPlay[1..];

    void HandleItemPlacedInSlot()
    {
        if (_gameEngine.InstructionForHelpChanged && _zvRobot.QueueRunning)
            DismissHint();
        _gameEngine.InstructionForHelpChanged = false;
        CheckIfTutorialStepCompleted();
    }

    void HandleRunToInstructionComplete()
    {
        if (_currentTutorialStep is { Point: false } step)
            Run(CompleteTutorialStepDelayedAfterRunningToInstruction(step));
    }

    /// <summary>Lets the script keep up with the engine, which goes on after any tile, right or wrong.</summary>
    IEnumerator<Wait> CompleteTutorialStepDelayedAfterRunningToInstruction(TutorialStep step)
    {
        yield return Wait.Seconds(step.DelayBeforeStart);
        if (ReferenceEquals(step, _currentTutorialStep) && !_instructionBar.IsSlotEmpty(step.SlotToDragTo))
            CompletedTutorialStep();
    }

    /// <summary>Drops the steps that are left when the program is complete, except the one that asks for play.</summary>
    void SkipToPointStep()
    {
        while (_currentTutorialStep is { Point: false })
            CompletedTutorialStep();
        _hasPromptedStep = _currentTutorialStep is { ContinueWhenPlayEnabled: false };
    }
}
