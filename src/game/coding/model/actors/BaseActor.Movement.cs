using Zorvane.Core.Items;

namespace Zorvane.Core.Actors;

// What an actor meets while its display moves it.
public abstract partial class BaseActor
{
    // Since the frame before.
    [NotAuthored]
    public bool PositionChanged;

    [NotAuthored]
    public bool XPositionChanged;

    [NotAuthored]
    public bool YPositionChanged;

    /// <summary>It has failed by a collision and looks for no more.</summary>
    [NotAuthored]
    public bool HitObjectWhileMoving;

    public void Entered(Collider other) { }

    public virtual void ActorHitObject(Collidable? collidable)
    {
        World.Log.Info("---- ActorHitObject");
        Animating = false;
        Failed = HitObjectWhileMoving = true;
    }

    public virtual void ActorHitObject() => ActorHitObject(null);
}
