using Zorvane.Core.Items;
using Zorvane.Instructions;
using Zorvane.UI;

namespace Zorvane.Core;

/// <summary>
/// The placing state on Easy. A ghost of the hero walks through the program and stops at each empty slot until the
/// right tile is placed. Once the ghost has reached the exit, the player can start the real run.
/// </summary>
public sealed class EasyModePlacingInstructionsState : BasePlacingState
{
    /// <summary>Frames per second in this state. Little moves, so a lower rate saves power.</summary>
    const int FrameRate = 30;

    /// <summary>Seconds between returning the wrong tiles and the ghost's next attempt.</summary>
    const double RestartDelay = 1;

    PlayStateItem[] _items = [];
    int? _usualRate;

    public override void Enter()
    {
        _usualRate = World.Time.FrameRate;
        World.Time.FrameRate = FrameRate;
        ResetToStart();
        PlayPlacingMusic();
        Hero.CreateGhost(onlyGhost: false);
        Run(GuidePlayer());
    }

    public override void Exit()
    {
        if (Hero.IsGhost)
            RemoveGhosts();
        RestoreRate();
    }

    protected override void OnDestroyed() => RestoreRate();

    void RestoreRate()
    {
        World.Time.FrameRate = _usualRate ?? World.Time.FrameRate;
        _usualRate = null;
    }

    public override void NewActorAdded()
    {
        PrepareActor(Actors[^1]);
        Actors[^1].CreateGhost(onlyGhost: true);
    }

    /// <summary>Disables input, and resets the instructions, the hero and the items to the start of a run.</summary>
    void ResetToStart()
    {
        DisableInteraction(visuallyActive: false);
        ResetInstructions();
        PrepareActor(Hero);
        _items = ActivateItems();
    }

    IEnumerator<Wait> GuidePlayer()
    {
        yield return Run(LockPlayButton());
        yield return Run(PutBackTiles());
        Restart();
    }

    /// <summary>Sends the ghost through the program again, from the first slot.</summary>
    public void Restart()
    {
        StopRoutines();
        RemoveClones();
        Run(WalkToExit());
    }

    IEnumerator<Wait> WalkToExit()
    {
        yield return Run(WalkThroughSlots());
        // While the ghost waited, the player may have removed a tile from an earlier slot.
        if (!Hero.StageComplete || !_instructionBar.AreAllSlotsFull())
        {
            yield return Wait.Seconds(PutBackWrongTiles() + RestartDelay);
            _instructionBar.UnHighlightSlots(animated: true);
            PlayPlacingMusic();
            Restart();
            yield break;
        }
        RemoveGhosts();
        ResetToStart();
        _gameEngine.GhostModeComplete();
    }

    /// <summary>
    /// Plays the program with the ghost like a real run, but freezes at each empty slot until it is filled.
    /// </summary>
    IEnumerator<Wait> WalkThroughSlots()
    {
        ResetToStart();
        StartTicking();
        var loopStart = 0;
        for (var slot = 0; slot < _instructionBar.Collumns && !Hero.Failed; )
        {
            if (_instructionBar.IsSlotEmpty(slot))
            {
                PromptForTile(slot);
                while (_instructionBar.IsSlotEmpty(slot))
                    yield return Wait.Frame;
                _instructionBar.StopPulsingAvailableInstructions();
                DisableInteraction(visuallyActive: false);
                StartTicking();
            }
            // In a real run, the items get this tick together with the tick that ends the previous slot.
            Tick(_items);
            if (_instructionBar.GetInstructionForSlot(slot).InstructionInterface is not { } instruction)
            {
                Hero.ActorFailed();
                break;
            }
            ExecuteOnItems(instruction, slot);
            ExecuteOnActors(instruction);
            while (Hero.Animating)
            {
                UpdateGravity();
                yield return NextFrame;
                if (!IsTickDue())
                    continue;
                TickActors();
                if (Hero.Animating)
                    Tick(_items);
            }
            if (instruction is LoopStartInstruction)
                loopStart = slot + 1;
            if (instruction is LoopEndInstruction loopEnd && loopEnd.LoopsAvailable())
            {
                slot = loopStart;
                continue;
            }
            // A finished loop end shows a Forward arrow. The player should see the tile that was placed.
            if (instruction is LoopEndInstruction)
            {
                instruction.Reset();
                _instructionBar.GetSlot(slot).Require<InstructionSlot>().Bounce();
            }
            slot++;
        }
    }

    void PromptForTile(int slot)
    {
        foreach (var actor in Actors)
            actor.Stop();
        _gameEngine.CharacterHasRunToNextInstruction();
        _instructionSelectorBar.EnableInteraction(visuallyActive: true);
        _instructionBar.EnableInteractionOnAllSlotsWhileHighlightingSlot(slot);
        _instructionBar.OnlyAcceptCorrectInstructionOnAllSlots();
        _instructionBar.ShowGridHighlightForSlots(slot);
        _instructionBar.PulseInstruction(slot);
    }

    /// <summary>
    /// Marks the failed slot and returns the wrong tiles to the palette. Returns the seconds to wait.
    /// </summary>
    float PutBackWrongTiles()
    {
        PlayFailSound();
        _instructionBar.SlotFailed(_instructionBar.FindPriorSlotThatDoesNotMatchHelp(_instructionBar.Collumns - 1));
        return _instructionBar.PutBackFailedItems(_instructionSelectorBar);
    }

    void RemoveGhosts()
    {
        RemoveClones();
        Hero.RemoveGhost();
    }

    /// <summary>Removes the ghost's clones. They fade out by themselves, but their cells are freed at once.</summary>
    void RemoveClones()
    {
        foreach (var clone in Actors.Skip(1))
        {
            clone.RemoveGhost();
            clone.Object.RequireInParents<GridCell>().Child = null;
        }
        Actors.RemoveRange(1, Actors.Count - 1);
    }
}
