using Zorvane.Core.Items;
using Zorvane.Instructions;

namespace Zorvane.Core;

/// <summary>
/// A ghost of the hero walks through the program and stops at each empty slot until the right tile lies there. When it has
/// reached the exit, the child can have the hero do the same.
/// </summary>
public sealed class EasyModePlacingInstructionsState : BasePlacingState
{
    /// <summary>Frames a second: little moves, so the device can rest.</summary>
    const int FrameRate = 30;

    /// <summary>Seconds from the last wrong tile's flight to the ghost's next try.</summary>
    const double RestartDelay = 1;

    PlayStateItem[] _items = [];
    int? _usualRate;

    public override void Enter()
    {
        _usualRate = World.Time.Rate;
        World.Time.Rate = FrameRate;
        Begin();
        PlayPlacingMusic();
        Hero.CreateGhost(onlyGhost: false);
        Run(ShowTheWay());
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
        World.Time.Rate = _usualRate ?? World.Time.Rate;
        _usualRate = null;
    }

    public override void NewActorAdded()
    {
        Prepare(Actors[^1]);
        Actors[^1].CreateGhost(onlyGhost: true);
    }

    /// <summary>All is as it is when the hero sets out.</summary>
    void Begin()
    {
        DisableInteraction(visuallyActive: false);
        ResetInstructions();
        Prepare(Hero);
        _items = WakeItems();
    }

    IEnumerator<Wait> ShowTheWay()
    {
        yield return Run(LockPlayButton());
        yield return Run(PutBackTiles());
        yield return Run(WalkThroughSlots());
        // While the ghost waited, a tile may have been taken out behind it.
        while (!Hero.StageComplete || !_instructionBar.AreAllSlotsFull())
        {
            yield return Wait.Seconds(PutBackWrongTiles() + RestartDelay);
            _instructionBar.UnHighlightSlots(animated: true);
            PlayPlacingMusic();
            yield return Run(WalkThroughSlots());
        }
        RemoveGhosts();
        Begin();
        _gameEngine.GhostModeComplete();
    }

    /// <summary>The same run as that of the hero, but for the waits at empty slots, in which nothing moves.</summary>
    IEnumerator<Wait> WalkThroughSlots()
    {
        Begin();
        StartTicking();
        var loopStart = 0;
        for (var slot = 0; slot < _instructionBar.Collumns && !Hero.Failed; )
        {
            if (_instructionBar.IsSlotEmpty(slot))
            {
                AskFor(slot);
                while (_instructionBar.IsSlotEmpty(slot))
                    yield return Wait.Frame;
                _instructionBar.StopPulsingAvailableInstructions();
                DisableInteraction(visuallyActive: false);
                StartTicking();
            }
            // In a run this tick comes with the one that ended the step before.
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
            slot = instruction is LoopEndInstruction loopEnd && loopEnd.LoopsAvailable() ? loopStart : slot + 1;
        }
    }

    void AskFor(int slot)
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

    /// <summary>Seconds that their flight takes.</summary>
    float PutBackWrongTiles()
    {
        PlayFailSound();
        _instructionBar.SlotFailed(_instructionBar.FindPriorSlotThatDoesNotMatchHelp(_instructionBar.Collumns - 1));
        RemoveClones();
        return _instructionBar.PutBackFailedItems(_instructionSelectorBar);
    }

    void RemoveGhosts()
    {
        RemoveClones();
        Hero.RemoveGhost();
    }

    /// <summary>Those that a ghost has made fade away by themselves, and their places are free at once.</summary>
    void RemoveClones()
    {
        foreach (var clone in Actors.Skip(1))
        {
            clone.RemoveGhost();
            clone.Object.GetAbove<GridCell>()!.Child = null;
        }
        Actors.RemoveRange(1, Actors.Count - 1);
    }
}
