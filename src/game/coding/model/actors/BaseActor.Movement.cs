using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Core.Actors;

// Collisions and contacts of an actor while its display moves it.
public abstract partial class BaseActor
{
    /// <summary>Distances below this many world units count as rounding errors.</summary>
    protected const float Rounding = 0.01f;

    // Whether the position has changed since the previous frame.
    [NotAuthored]
    public bool PositionChanged;

    [NotAuthored]
    public bool XPositionChanged;

    [NotAuthored]
    public bool YPositionChanged;

    /// <summary>
    /// True after a collision has failed the actor; no further collisions are checked until it is reset.
    /// </summary>
    [NotAuthored]
    public bool HitObjectWhileMoving;

    Vector3 _prevPosition;

    public override void UpdateLoop()
    {
        if (Rewinding)
            RewindOneSample();
        TrackMovement();
    }

    void TrackMovement()
    {
        if (!Animating)
        {
            XPositionChanged = YPositionChanged = false;
            return;
        }
        var position = Object.Position;
        var delta = Vector3.Abs(position - _prevPosition);
        // A tween of one coordinate can leave rounding errors in the others.
        (XPositionChanged, YPositionChanged) = (delta.X > 0.0001f, delta.Y > 0.0001f);
        PositionChanged = XPositionChanged || YPositionChanged;
        _prevPosition = position;
        if (!HitObjectWhileMoving && !_ignoreMovementCollisions)
            CheckForCollisionWhileMoving();
    }

    /// <summary>
    /// Fails the actor if an obstacle is ahead of it, above it while it changes rows, or directly below its centre.
    /// </summary>
    public virtual void CheckForCollisionWhileMoving()
    {
        if (_ghostMode || _collider is null)
            return;
        var (center, bounds) = (Object.Position, _collider.Bounds);
        // A wall that the actor only touches doesn't count as a collision.
        var half = bounds.Size / 2 - new Vector3(Rounding, 0, 0);
        var isTall = bounds.Size.Y > CellHeight + Rounding;
        if (
            TryCollide(Raycast<Collidable>(center, Vector3.UnitX, half.X), "FORWARDS")
            || (_y != _prevY && TryCollide(Raycast<Collidable>(center, Vector3.UnitY, half.Y / 2), "UP"))
            || TryCollide(Raycast<Collidable>(center + Above(0.3f), Vector3.UnitX, half.X), "FORWARDS")
            || (
                isTall
                && TryCollide(
                    Raycast<Collidable>(bounds.Center + Above(0.8f), Vector3.UnitX, half.X),
                    "FORWARDS head height"
                )
            )
            || TryCollide(Raycast<Collidable>(center, -Vector3.UnitY, CellHeight / 4f), "DOWN")
        )
            return;
        TryCollide(Raycast<CollidableFromAllSides>(center, -Vector3.UnitY, half.Y / 0.75f), "ENEMY");

        Vector3 Above(float fraction) => new(0, half.Y * fraction, 0);
    }

    /// <summary>
    /// Casts a ray and returns the <typeparamref name="T"/> on the first object hit, or null if there is none.
    /// </summary>
    T? Raycast<T>(Vector3 from, Vector3 direction, float length)
        where T : Collidable => World.Physics.Raycast(from, direction, length)?.Object.Get<T>();

    bool TryCollide(Collidable? collidable, string side)
    {
        if (collidable is null)
            return false;
        World.Log.Info("[COLLISION] -- " + side);
        ActorHitObject(collidable);
        return true;
    }

    /// <summary>
    /// Handles a contact: collects presents and treasures, fails on a bullet, and reads instruction markers.
    /// </summary>
    public void OnContactEntered(Collider other)
    {
        if (_ghostMode || Rewinding)
            return;
        var touched = other.Object;
        if (touched.Get<Collectable>() is { } present)
            present.Collision();
        else if (touched.Get<Bullet>() is not null && !HitObjectWhileMoving)
            ActorHitObject(touched.Get<Collidable>());
        if (touched.Get<Star>()?.Collected() == true)
            StarsCollected++;
        if (touched.Get<Emblem>()?.Collected() == true)
            EmblemsCollected++;
        if (touched.Get<EasterEgg>() is { } egg)
        {
            egg.Collected();
            EasterEggsCollected++;
            PauseForEasterEgg();
            OnCollectEasterEgg.Raise(this);
        }
        if (touched.Get<RequireInstructionOnEnter>() is { } marker)
            InstructionRequired = marker.InstructionRequired;
    }

    /// <summary>Fails the actor because of a collision.</summary>
    /// <param name="collidable">The item that was hit; null if the object has no <see cref="Collidable"/>.</param>
    public virtual void ActorHitObject(Collidable? collidable) => Hit();

    /// <summary>Fails the actor at its current position.</summary>
    public virtual void ActorHitObject() => Hit();

    void Hit()
    {
        World.Log.Info("---- ActorHitObject");
        Animating = false;
        Failed = HitObjectWhileMoving = true;
    }

    /// <summary>Damages the <see cref="Destructable"/> in the cell to the right of (x, y), if there is one.</summary>
    protected void DestroyBlock(int x, int y) => _gridManager!.GetComponentForCell<Destructable>(x + 1, y)?.Destroy();
}
