/*
 * Guides the player along the bar from the first column to the last, without a ghost. Enter starts
 * a single routine that locks the play button, returns tiles to the palette, then prompts at each
 * empty slot and checks it every frame until it is filled. After the last column it reports
 * GhostModeComplete to the engine.
 */
namespace Zorvane.Core;

/// <summary>
/// The placing state on Medium. Highlights the empty slots one at a time and waits for each to be filled. Wrong tiles
/// are accepted, except in the player's first Medium level.
/// </summary>
public sealed class MediumModePlacingInstructionsState : BasePlacingState
{
    public override void Enter()
    {
        ActivateItems();
        PlayPlacingMusic();
        DisableInteraction(visuallyActive: false);
        Run(WalkThroughSlots());
    }

    IEnumerator<Wait> WalkThroughSlots()
    {
        yield return Run(LockPlayButton());
        _instructionSelectorBar.EnableInteraction(visuallyActive: true);
        yield return Run(PutBackTiles());
        for (var slot = 0; slot < _gridManager.Collumns; slot++)
        {
            if (_instructionBar.IsSlotEmpty(slot))
            {
                PromptForTile(slot);
                while (_instructionBar.IsSlotEmpty(slot))
                    yield return Wait.Frame;
            }
            _instructionBar.StopPulsingAvailableInstructions();
            _instructionBar.HideHighlightBar();
            // Filled slots take a frame too, so a bar without gaps still needs one frame per
            // column before the state completes.
            yield return Wait.Frame;
        }
        _gameEngine.GhostModeComplete();
    }

    void PromptForTile(int slot)
    {
        _gameEngine.CharacterHasRunToNextInstruction();
        _instructionSelectorBar.EnableInteraction(visuallyActive: true);
        // A count of 0 outside an editor test takes the strict branch, where slots accept only the
        // correct tile; a count of 1 already takes the free one.
        if (GameService.Data.ZVData.AmountOfMediumLevelsPlayed > 0 || _gameEngine.IsEditorTest)
        {
            _instructionBar.ShowHighlightBarForSlot(slot);
            _instructionBar.EnableInteraction();
        }
        else
        {
            _instructionBar.EnableInteractionOnAllSlotsWhileHighlightingSlot(slot);
            _instructionBar.OnlyAcceptCorrectInstructionOnAllSlots();
        }
        _instructionBar.ShowGridHighlightForSlots(slot);
        _instructionBar.PulseInstruction(slot);
    }
}
