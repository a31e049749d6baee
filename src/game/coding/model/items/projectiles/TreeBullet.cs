namespace Zorvane.Core.Items;

/// <summary>A bullet that scales up when launched, and flies into the vacuum unless it hits an actor.</summary>
public sealed class TreeBullet : Bullet
{
    public override void PlaySpawnAnimation() => Grow();

    public override void Disable()
    {
        if (Disabled() || _hitObject)
            return;
        Halt();
        FlyIntoVacuum();
    }

    public override void BulletHitItem()
    {
        Disable();
        PlaySFX();
    }
}
