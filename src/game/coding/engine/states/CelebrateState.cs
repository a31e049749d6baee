using Zorvane.Core.Actors;

namespace Zorvane.Core;

/// <summary>The state in which the actors celebrate at the exit, before the section or level result is shown.</summary>
public sealed class CelebrateState : GameEngineState
{
    public const double TIME_TO_CELEBRATE = 2;

    public override void Enter()
    {
        // The bar would cover a twin below the hero that the camera follows.
        var (lowest, highest) = (Actors.MinBy(HeightOf)!, Actors.Max(HeightOf));
        _gameEngine.Follow(lowest.CameraFollowTarget, highest - HeightOf(lowest));
        _gameEngine.SwitchToCamera(_gameEngine.PlayerCamera);
        foreach (var actor in Actors)
            actor.Celebrate();
        Run(Celebrate());
    }

    static float HeightOf(BaseActor actor) => actor.Object.Position.Y;

    IEnumerator<Wait> Celebrate()
    {
        yield return Wait.Seconds(TIME_TO_CELEBRATE);
        _gameEngine.CelebrationComplete();
    }
}
