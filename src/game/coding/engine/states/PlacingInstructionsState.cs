namespace Zorvane.Core;

/// <summary>All slots are open, and nobody helps.</summary>
public sealed class PlacingInstructionsState : BasePlacingState
{
    public override void Enter()
    {
        DisableInteraction(visuallyActive: true);
        WakeItems();
        PlayPlacingMusic();
        Run(Open());
    }

    IEnumerator<Wait> Open()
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
