namespace Zorvane.Core.Items;

/// <summary>A projectile that the hero is meant to catch.</summary>
public class Collectable : Bullet
{
    const float FadeTime = 0.2f;

    // The animation and the animator trigger that play on a catch.
    public ClipPlayer? CollisionAnimation;
    public string AnimatorTriggerToPlay = "";

    protected Animator? _animator;

    protected override void OnCreated()
    {
        base.OnCreated();
        _animator = Object.GetInChildren<Animator>(includeInactive: true);
    }

    /// <summary>Called when an actor catches the collectable.</summary>
    public void Collision()
    {
        if (_hitObject)
            return;
        Halt();
        ResetFailOnNextTick();
        PlayCollectedAnimation();
        PlaySFX();
    }

    protected virtual void PlayCollectedAnimation()
    {
        World.Log.Info("COLLECTABLE COLLISION ---- ");
        CollisionAnimation?.Play();
        if (AnimatorTriggerToPlay != "")
            _animator?.Trigger(AnimatorTriggerToPlay);
        FadeTo(0, FadeTime, Hide);
    }

    /// <summary>Ends the flight of a collectable that wasn't caught.</summary>
    protected virtual void PlayCollisionAnimation()
    {
        Halt();
        FadeTo(0, FadeTime, Hide);
    }

    public override void Disable() => PlayCollisionAnimation();

    public override void BulletHitItem() => PlayCollisionAnimation();

    /// <summary>Does nothing, because the actor handles the contact by calling <see cref="Collision"/>.</summary>
    public override void BulletHitActor() { }
}
