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

    /// <summary>Breaks what stands in the cell ahead of this one, if it can break.</summary>
    protected void DestroyBlock(int x, int y) => _gridManager!.GetComponentForCell<Destructable>(x + 1, y)?.Destroy();

    public virtual void ActorHitObject(Collidable? collidable)
    {
        World.Log.Info("---- ActorHitObject");
        Animating = false;
        Failed = HitObjectWhileMoving = true;
    }

    public virtual void ActorHitObject() => ActorHitObject(null);
}
