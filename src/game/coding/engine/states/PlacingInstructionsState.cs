namespace Zorvane.Core;

/// <summary>The unguided placing state, as on Hard: the player fills the open slots in any order.</summary>
public sealed class PlacingInstructionsState : BasePlacingState
{
    public override void Enter()
    {
        DisableInteraction(visuallyActive: true);
        ActivateItems();
        PlayPlacingMusic();
        Run(EnableAfterDelay());
    }

    IEnumerator<Wait> EnableAfterDelay()
    {
        yield return Wait.Seconds(StartDelay);
        _instructionSelectorBar.EnableInteraction(visuallyActive: true);
        if (_gameEngine.ReplayingLevel)
            _gameEngine.ReEnteteredPlacingState();
        if (_gridManager.CurrentDifficulty == (int)Difficulty.Easy)
            _instructionBar.PutBackFailedItems(_instructionSelectorBar);
        else
            _instructionBar.EnableInteraction();
    }
}
