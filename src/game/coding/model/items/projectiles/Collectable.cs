namespace Zorvane.Core.Items;

/// <summary>Flies or falls like a bullet, but is there to be caught.</summary>
public class Collectable : Bullet
{
    const float FadeTime = 0.2f;

    // What plays when it is caught.
    public ClipPlayer? CollisionAnimation;
    public string AnimatorTriggerToPlay = "";

    protected Animator? _animator;

    protected override void OnCreated()
    {
        base.OnCreated();
        _animator = Object.GetBelow<Animator>(inactiveToo: true);
    }

    /// <summary>An actor has caught it.</summary>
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

    /// <summary>Nobody has caught it.</summary>
    protected virtual void PlayCollisionAnimation()
    {
        Halt();
        FadeTo(0, FadeTime, Hide);
    }

    public override void Disable() => PlayCollisionAnimation();

    public override void BulletHitItem() => PlayCollisionAnimation();

    /// <summary>The actor sees to it.</summary>
    public override void BulletHitActor() { }
}
