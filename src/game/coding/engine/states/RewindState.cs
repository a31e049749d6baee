using Zorvane.Core.Items;

namespace Zorvane.Core;

/// <summary>The state that plays the run backwards at triple speed, then resets the actors and items.</summary>
public sealed class RewindState : GameEngineState
{
    /// <summary>Seconds to wait for a camera change before the rewind, and again after the rewind.</summary>
    const double Pause = 0.2;

    public override void Enter()
    {
        DisableInteraction(visuallyActive: true);
        Run(Rewind());
    }

    public override void Exit() => _gameEngine.SwitchToCamera(_gameEngine.EditorCamera);

    IEnumerator<Wait> Rewind()
    {
        yield return NextFrame;
        if (!_gameEngine.IsCameraLive(_gameEngine.LevelCamera))
        {
            _gameEngine.SwitchToCamera(_gameEngine.LevelCamera);
            yield return Wait.Seconds(Pause);
        }
        foreach (var actor in Actors)
            actor.Rewind();
        // The actors rewind themselves by one sample per frame; the slot highlight and the items keep pace.
        while (Hero.Rewinding)
        {
            yield return NextFrame;
            _instructionBar.HighlightSlot(_gameEngine.GetLastRecorededIndex(), animated: false);
            foreach (var rewinder in _gameEngine.TimeRewinders)
                rewinder.Rewind();
        }
        foreach (var actor in Actors)
            actor.Reset();
        foreach (var star in _gameEngine.Stars)
            star.Reset();
        foreach (var emblem in _gameEngine.Emblems)
            emblem.Reset();
        foreach (var item in _gridManager.GetAllItemsOfType<PlayStateItem>())
            item.SetInActive();
        _instructionBar.UnHighlightSlots(animated: true);
        yield return Wait.Seconds(Pause);
        ResetInstructions();
        _gameEngine.RewindComplete();
    }
}
