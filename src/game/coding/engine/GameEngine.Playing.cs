using Zorvane.Core.Actors;

namespace Zorvane.Core;

// From placing to playing, and what follows a run.
public sealed partial class GameEngine
{
    /// <summary>Leaves the current state, with all that it has begun, for another one.</summary>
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

    /// <summary>Has the hero do what the program says; only while tiles are placed.</summary>
    public void PlayLevel()
    {
        if (_currentState is BasePlacingState)
            PlayAtOnce();
    }

    /// <summary>For checks, which needn't wait until the run before has been rewound.</summary>
    internal void PlayAtOnce() => ChangeState(State.PlayBackState);

    /// <summary>The way back, while a run or its celebration shows.</summary>
    public void ManualStopAndRewind()
    {
        if (_currentState is not (PlayBackState or CelebrateState))
            return;
        LevelRewinding.Raise();
        ReplayingLevel = true;
        ChangeState(State.RewindState);
    }

    /// <summary>A completed section is to be played again, and what was collected in it no longer counts.</summary>
    public void RewindWhenLevelComplete()
    {
        if (_currentState is not CelebrateState)
            return;
        EventRewindOnComplete.Raise();
        ManualStopAndRewind();
        foreach (var actor in Actors)
            Count(actor, -1);
    }

    void Count(BaseActor actor, int sign)
    {
        StarsCollected = Math.Clamp(StarsCollected + sign * actor.StarsCollected, 0, MAX_COLLECTABLE_STARS);
        EmblemsCollected = Math.Clamp(EmblemsCollected + sign * actor.EmblemsCollected, 0, MAX_COLLECTABLE_EMBLEMS);
        EasterEggsCollected += sign * actor.EasterEggsCollected;
    }

    // What the states report.

    /// <summary>The program has led the hero to the exit.</summary>
    public void StageComplete()
    {
        foreach (var actor in Actors)
            Count(actor, 1);
        ChangeState(State.CelebrateState);
        GameCelebrate.Raise();
    }

    /// <summary>An actor has shown that the run failed; with clones that comes several times.</summary>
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
        {
            EventStageComplete.Raise();
            return;
        }
        if (IsEditorTest)
        {
            LeaveLevel();
            return;
        }
        SaveResult();
        GameComplete.Raise();
    }

    void SaveResult() =>
        Progress.SaveLevelCompleted(
            Progress.SelectedPack!,
            Progress.SelectedLevel!,
            StarsCollected,
            EmblemsCollected,
            EasterEggsCollected
        );

    /// <summary>Whoever closes the game while the hero still cheers has completed the level all the same.</summary>
    void HandleQuitting()
    {
        if (_currentState is CelebrateState { IsOver: false } && _gridManager!.IsLastStage() && !IsEditorTest)
            SaveResult();
    }

    /// <summary>The child has been led through all slots.</summary>
    public void GhostModeComplete() => EventGhostModeComplete.Raise();

    public void RecordInstructionIndex(int slot) => _recordedInstructions.Add(slot);

    /// <summary>Takes the last one out; -1 when there is none.</summary>
    public int GetLastRecorededIndex()
    {
        if (_recordedInstructions is not [.., var last])
            return -1;
        _recordedInstructions.RemoveAt(_recordedInstructions.Count - 1);
        return last;
    }

    public void DisablePlayButton() => EventDisablePlayButton.Raise();

    /// <summary>All tiles are back, and the child can go on.</summary>
    public void ReEnteteredPlacingState() => LevelResetAfterRewind.Raise();

    /// <summary>The next slot is waiting for a tile.</summary>
    public void CharacterHasRunToNextInstruction() => EventRunToInstructionComplete.Raise();

    public void LevelFailedBeforeRewinding() => EventLevelFailed.Raise();

    public void CharacterHitObject() => EventCharacterHitObject.Raise();

    // Clones.

    void HandleOnActorCloned(BaseActor clone)
    {
        var hero = Actors[0];
        Actors.Add(clone);
        // This resets it, so the loop that it is in comes after.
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

    /// <summary>Everybody waits while one of them is happy about its egg.</summary>
    void HandleOnCollectEasterEgg(BaseActor finder)
    {
        foreach (var actor in Actors)
            if (actor != finder)
                actor.PauseWhileCloneCollectsEasterEgg();
    }
}
