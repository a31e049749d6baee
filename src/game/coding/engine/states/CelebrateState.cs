namespace Zorvane.Core;

/// <summary>The state in which the actors celebrate at the exit, before the section or level result is shown.</summary>
public sealed class CelebrateState : GameEngineState
{
    public const double TIME_TO_CELEBRATE = 2;

    public override void Enter()
    {
        var heights = Actors.ConvertAll(static actor => actor.Object.Position.Y);
        _gameEngine.Follow(_gameEngine.PlayerCamera.Follow, heights.Max() - heights.Min());
        _gameEngine.SwitchToCamera(_gameEngine.PlayerCamera);
        foreach (var actor in Actors)
            actor.Celebrate();
        Run(Celebrate());
    }

    IEnumerator<Wait> Celebrate()
    {
        yield return Wait.Seconds(TIME_TO_CELEBRATE);
        _gameEngine.CelebrationComplete();
    }
}
