using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// A present that floats down. If it lands or reaches the last cell of its path without being caught, the vacuum takes
/// it and the run fails.
/// </summary>
public sealed partial class CollectablePresent : Collectable
{
    const float CollectTime = 0.6f;

    /// <summary>Height in cells that the present rises when it is caught.</summary>
    const float CollectHeight = 0.4f;

    SceneObject _child = null!;
    SceneObject? _parachute;
    SpriteAnimationVFX _burstVFX = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _child = Object.Require("present");
        _parachute = Object.Find("parachute");
        _burstVFX = Object.Require<SpriteAnimationVFX>("collection_burst_anim");
    }

    public override void PlaySpawnAnimation() => Grow();

    protected override void PlayCollectedAnimation()
    {
        World.Log.Info("Play Collected Animation");
        _burstVFX.Play(0);
        // The swing animation would override the tweens below.
        if (_animator is not null)
            _animator.Enabled = false;
        if (_parachute is not null)
            _parachute.Active = false;
        _child.TurnBy(new Vector3(0, 0, -720), new Motion(CollectTime, Ease.InOutQuad));
        _child.MoveLocalYTo(CollectHeight, new Motion(CollectTime, Ease.InOutQuad) { Relative = true });
        _child.ScaleTo(0, new Motion(CollectTime, Ease.InOutQuad) { Done = Hide });
    }

    protected override void PlayCollisionAnimation()
    {
        if (_hitObject)
            return;
        World.Log.Info("Play Collision animation");
        Halt();
        FlyIntoVacuum();
        // A ghost can't catch anything, so a missed present doesn't fail its run.
        if (Actor is not { IsGhost: true })
            BulletFailed.Raise();
    }

    public override void TickEnd()
    {
        if (_willFailOnNextTick)
            PlayCollisionAnimation();
    }

    /// <summary>
    /// Does nothing: at the grid's edge the present stays until it is missed, and its dropper destroys it.
    /// </summary>
    public override void Disable() { }
}
