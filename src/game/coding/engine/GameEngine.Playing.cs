using Zorvane.Core.Actors;

namespace Zorvane.Core;

// State changes: starting a run, and what follows it.
public sealed partial class GameEngine
{
    /// <summary>Exits the current state, stops its routines and enters another state.</summary>
    void ChangeState(State state)
    {
        var next = _states[state];
        if (next == _currentState)
            return;
        _currentState?.Exit();
        _currentState?.StopRoutines();
        _currentState = next;
        next.Enter();
    }

    /// <summary>Starts running the program. Ignored unless the engine is in a placing state.</summary>
    public void PlayLevel()
    {
        if (_currentState is BasePlacingState)
            ForcePlay();
    }

    /// <summary>Starts a run from any state, so that the level check needn't wait for a placing state.</summary>
    internal void ForcePlay() => ChangeState(State.PlayBackState);

    /// <summary>Stops a run or its celebration and rewinds it. Ignored in other states.</summary>
    public void ManualStopAndRewind()
    {
        if (_currentState is not (PlayBackState or CelebrateState))
            return;
        LevelRewinding.Raise();
        ReplayingLevel = true;
        ChangeState(State.RewindState);
    }

    /// <summary>
    /// Rewinds a completed section for replay, and subtracts what was collected in it from the totals.
    /// </summary>
    public void RewindWhenLevelComplete()
    {
        if (_currentState is not CelebrateState)
            return;
        EventRewindOnComplete.Raise();
        ManualStopAndRewind();
        foreach (var actor in Actors)
            AddToTotals(actor, -1);
    }

    void AddToTotals(BaseActor actor, int sign)
    {
        StarsCollected = Math.Clamp(StarsCollected + sign * actor.StarsCollected, 0, MAX_COLLECTABLE_STARS);
        EmblemsCollected = Math.Clamp(EmblemsCollected + sign * actor.EmblemsCollected, 0, MAX_COLLECTABLE_EMBLEMS);
        EasterEggsCollected += sign * actor.EasterEggsCollected;
    }

    // Called by the states.

    /// <summary>
    /// Adds what the actors collected to the totals and celebrates. Called when the hero is at the exit. A completed
    /// level is saved before the celebration, which may be cut short.
    /// </summary>
    public void StageComplete()
    {
        foreach (var actor in Actors)
            AddToTotals(actor, 1);
        if (SavesResults && !IsEditorTest && _gridManager!.IsLastStage())
            Progress.SaveLevelCompleted(
                Progress.SelectedPack!,
                Progress.SelectedLevel!,
                StarsCollected,
                EmblemsCollected,
                EasterEggsCollected
            );
        ChangeState(State.CelebrateState);
        GameCelebrate.Raise();
    }

    /// <summary>
    /// Starts the rewind after a failed run. Called once for each actor when its fail animation ends.
    /// </summary>
    public void LevelFailed(bool incorrectInstruction, bool missingInstruction)
    {
        if (missingInstruction)
            MissingInstruction.Raise();
        if (incorrectInstruction)
            IncorrectInstruction.Raise();
        LevelRewinding.Raise();
        InstructionForHelpChanged = false;
        ChangeState(State.RewindState);
    }

    public void RewindComplete()
    {
        ChangeToPlacingInstructionState();
        LevelStopped.Raise();
    }

    public void CelebrationComplete()
    {
        if (!_gridManager!.IsLastStage())
            EventStageComplete.Raise();
        else if (IsEditorTest)
            LeaveLevel();
        else
            GameComplete.Raise();
    }

    /// <summary>Raises <see cref="EventGhostModeComplete"/>: the player has been guided through all slots.</summary>
    public void GhostModeComplete() => EventGhostModeComplete.Raise();

    public void RecordInstructionIndex(int slot) => _recordedInstructions.Add(slot);

    /// <summary>Removes and returns the slot index of the last rewind sample, or -1 if there is none.</summary>
    public int GetLastRecorededIndex()
    {
        if (_recordedInstructions is not [.., var last])
            return -1;
        _recordedInstructions.RemoveAt(_recordedInstructions.Count - 1);
        return last;
    }

    public void DisablePlayButton() => EventDisablePlayButton.Raise();

    /// <summary>Raises <see cref="LevelResetAfterRewind"/>: the player can place tiles again after a rewind.</summary>
    public void ReEnteteredPlacingState() => LevelResetAfterRewind.Raise();

    /// <summary>Raises <see cref="EventRunToInstructionComplete"/>: the next slot is waiting for a tile.</summary>
    public void CharacterHasRunToNextInstruction() => EventRunToInstructionComplete.Raise();

    public void LevelFailedBeforeRewinding() => EventLevelFailed.Raise();

    public void CharacterHitObject() => EventCharacterHitObject.Raise();

    // Clones.

    void HandleOnActorCloned(BaseActor clone)
    {
        var hero = Actors[0];
        Actors.Add(clone);
        // This resets the clone, so the hero's loop state must be copied afterwards.
        _currentState?.NewActorAdded();
        clone.CachedLoopStartX = hero.CachedLoopStartX;
        clone.CachedLoopStartY = hero.CachedLoopStartY;
        clone.CurrentLoopEndX = hero.CurrentLoopEndX;
        clone.IsCurrentLoopShallow = hero.IsCurrentLoopShallow;
        clone.HasEnteredLoop = hero.HasEnteredLoop;
        clone.OnClonedActorDestroyed.Add(HandleOnClonedActorDestroyed);
        clone.OnCollectEasterEgg.Add(HandleOnCollectEasterEgg);
        hero.OnCollectEasterEgg.Add(HandleOnCollectEasterEgg);
    }

    void HandleOnClonedActorDestroyed(BaseActor clone) => Actors.Remove(clone);

    /// <summary>Pauses all other actors while one of them celebrates finding an Easter egg.</summary>
    void HandleOnCollectEasterEgg(BaseActor finder)
    {
        foreach (var actor in Actors)
            if (actor != finder)
                actor.PauseWhileCloneCollectsEasterEgg();
    }
}
