using System.Diagnostics.CodeAnalysis;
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
            TryCollide("FORWARDS", center, Vector3.UnitX, half.X)
            || (_y != _prevY && TryCollide("UP", center, Vector3.UnitY, half.Y / 2))
            || TryCollide("FORWARDS", center + Above(0.3f), Vector3.UnitX, half.X)
            || (isTall && TryCollide("FORWARDS head height", bounds.Center + Above(0.8f), Vector3.UnitX, half.X))
            || TryCollide("DOWN", center, -Vector3.UnitY, CellHeight / 4f)
        )
            return;
        TryCollide<CollidableFromAllSides>("ENEMY", center, -Vector3.UnitY, half.Y / 0.75f);

        Vector3 Above(float fraction) => new(0, half.Y * fraction, 0);
    }

    /// <summary>Returns true if the first object that a ray hits is a <see cref="Collidable"/>.</summary>
    public bool RayCastInDirectionForCollidable(
        Vector3 start,
        Vector3 direction,
        float distance,
        [NotNullWhen(true)] out Collidable? collidable
    )
    {
        collidable = World.Physics.Raycast(start, direction, distance)?.Object.Get<Collidable>();
        return collidable is not null;
    }

    bool TryCollide(string side, Vector3 start, Vector3 direction, float distance) =>
        TryCollide<Collidable>(side, start, direction, distance);

    /// <summary>Fails the actor if a ray hits a <typeparamref name="T"/> first.</summary>
    bool TryCollide<T>(string side, Vector3 start, Vector3 direction, float distance)
        where T : Collidable
    {
        if (!RayCastInDirectionForCollidable(start, direction, distance, out var collidable) || collidable is not T)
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
