using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>Displays a walking character seen from above. Its ghost makes the same sounds as it does.</summary>
public sealed class TopDownCharacterDisplay : AbstractWalkerDisplay
{
    protected override bool IsSilent => false;

    protected override void HandleOnCharacterMove(Vector3 target, int spacesToMoveThrough, Action? callback)
    {
        World.Tweens.Stop(Object);
        base.HandleOnCharacterMove(target, spacesToMoveThrough, callback);
    }

    protected override void PlayFootstep(int step) => PlaySFX(ActorState.Move, TimeStep * step);

    /// <summary>Footsteps ring out, except on a reset.</summary>
    protected override void FadeOutMoveSound() { }

    protected override void HandleReset()
    {
        base.HandleReset();
        base.FadeOutMoveSound();
    }

    protected override void ShowCollision(Collidable? collidable)
    {
        StopMoveAnimation();
        base.ShowCollision(collidable);
    }

    protected override void HandleCharacterWait(Vector3 target, int spacesToMoveThrough, Action? callback) =>
        StopMoveAnimation();

    /// <summary>Jumps to the target halfway through the teleport, without hiding the model.</summary>
    protected override IEnumerator<Wait> AnimateTeleport(Vector3 target, float seconds)
    {
        yield return Wait.Seconds(seconds / 2);
        Object.Position = target;
        TeleportOutVFX?.Play();
    }
}
