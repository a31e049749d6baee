using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>Displays a character that walks and climbs through a maze, seen from the side.</summary>
public sealed class SideOnMazeCharacterDisplay : AbstractWalkerDisplay
{
    const float FootstepVolume = 0.1f;

    protected override float AttackSoundDelay =>
        Config.AttackSFXDelay > -1 ? Config.AttackSFXDelay : base.AttackSoundDelay;

    protected override void PlayFootstep(int step)
    {
        if (step == 0)
            FadeInMoveSound(FootstepVolume, loop: false);
        else
            PlaySFX(ActorState.Move, TimeStep * step, FootstepVolume);
    }

    /// <summary>The obstacle reacts to a ghost too.</summary>
    protected override void ShowCollision(Collidable? collidable)
    {
        StopMoveAnimation();
        collidable?.Collision();
        if (!_ghostMode)
            ImpactVFX?.Play();
    }
}
