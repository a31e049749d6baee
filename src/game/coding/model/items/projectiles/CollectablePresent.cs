using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// A present that floats down. Who doesn't catch it before it reaches the last cell on its way or lands on something loses
/// it to the vacuum, and the run.
/// </summary>
public sealed partial class CollectablePresent : Collectable
{
    const float CollectTime = 0.6f;

    /// <summary>How far it jumps up when it is caught, in cells.</summary>
    const float CollectHeight = 0.4f;

    SceneObject _child = null!;
    SceneObject? _parachute;
    SpriteAnimationVFX _burstVFX = null!;

    protected override void OnCreated()
    {
        base.OnCreated();
        _child = Object.Find("present")!;
        _parachute = Object.Find("parachute");
        _burstVFX = Object.Find("collection_burst_anim")!.Get<SpriteAnimationVFX>()!;
    }

    public override void PlaySpawnAnimation() => Grow();

    protected override void PlayCollectedAnimation()
    {
        World.Log.Info("Play Collected Animation");
        _burstVFX.Play(0);
        // It would hold the parcel where it is.
        if (_animator is not null)
            _animator.Enabled = false;
        if (_parachute is not null)
            _parachute.Active = false;
        _child.TurnBy(new Vector3(0, 0, -720), new Motion(CollectTime, Ease.InOutQuad));
        _child.MoveLocalYTo(CollectHeight, new Motion(CollectTime, Ease.InOutQuad) { By = true });
        _child.ScaleTo(0, new Motion(CollectTime, Ease.InOutQuad) { Done = Hide });
    }

    protected override void PlayCollisionAnimation()
    {
        if (_hitObject)
            return;
        World.Log.Info("Play Collision animation");
        Halt();
        FlyIntoVacuum();
        // The ghost that shows the way catches nothing.
        if (Actor is not { IsGhost: true })
            BulletFailed.Raise();
    }

    public override void TickEnd()
    {
        if (_willFailOnNextTick)
            PlayCollisionAnimation();
    }

    /// <summary>At the edge it stays until it is lost; its owner takes it away.</summary>
    public override void Disable() { }
}
