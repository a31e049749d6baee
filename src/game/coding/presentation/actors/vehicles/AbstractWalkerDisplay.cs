using System.Numerics;

namespace Zorvane;

/// <summary>Base class for a character that walks the grid without gravity: it lunges to attack and can't boost.</summary>
public abstract class AbstractWalkerDisplay : AbstractVehicleActorDisplay
{
    protected override void HandleOnCharacterMove(Vector3 target, int spacesToMoveThrough, Action? callback)
    {
        Trigger(ActorState.Move);
        base.HandleOnCharacterMove(target, spacesToMoveThrough, callback);
        for (var step = 0; step < spacesToMoveThrough; step++)
            PlayFootstep(step);
    }

    /// <summary>Schedules the sound of a move's step. Steps count from 0 and are one tick apart.</summary>
    protected abstract void PlayFootstep(int step);

    protected override void HandleOnCharacterBoost(Vector3 target, int spacesToMoveThrough, Action? callback) { }

    protected override void HandleCharacterAttack(Vector3 target, Action<int> callback, Action destroyItem)
    {
        StopMoveAnimation();
        Lunge(target);
        base.HandleCharacterAttack(target, callback, destroyItem);
    }

    protected override void HandleActorCelebrate()
    {
        StopMoveAnimation();
        base.HandleActorCelebrate();
    }

    protected override IEnumerator<Wait> PlayEasterEggSuccess(int time)
    {
        StopMoveAnimation();
        using var pause = base.PlayEasterEggSuccess(time);
        while (pause.MoveNext())
            yield return pause.Current;
        Set(ActorState.Move, true);
    }
}
