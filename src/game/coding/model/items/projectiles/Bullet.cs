using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>
/// A projectile that moves once per tick until it hits something. An actor that it hits fails. The item that launched
/// it ticks it and disables it.
/// </summary>
public class Bullet : VelmoBehaviour, IContact
{
    const float SpawnTime = 0.2f;
    const float FadeTime = 0.1f;
    const float VacuumTime = 0.3f;

    /// <summary>Maximum distance that a bullet flies towards the vacuum, in world units (one cell).</summary>
    const float MaxVacuumDistance = 54;

    /// <summary>Colliders whose Z size is no more than this are treated as scenery and don't stop a bullet.</summary>
    const float MinObstacleDepth = 0.5f;

    // Set by the item that launches the bullet.

    /// <summary>The hero; set only for dropped items.</summary>
    [NotAuthored]
    public BaseActor? Actor;

    [NotAuthored]
    public GridManager? GridManager;

    /// <summary>Duration of one move, in seconds.</summary>
    [NotAuthored]
    public float Speed;

    /// <summary>Cells moved to the left per tick.</summary>
    [NotAuthored]
    public int MoveX;

    /// <summary>Cells moved down per tick.</summary>
    [NotAuthored]
    public int MoveY;

    /// <summary>
    /// True to play <see cref="AssetBundleSFX"/> from the level's bundle instead of the shared <see cref="BaseSFX"/>.
    /// </summary>
    public bool PlaySFXFromAssetBundle;
    public List<string> AssetBundleSFX = [];
    public List<string> BaseSFX = [];

    /// <summary>Visual variants, one of which is activated at random on each launch. May be empty.</summary>
    public List<SceneObject> AllBullets = [];

    Collider? _collider;
    CanvasGroup _fadeGroup = null!;
    TimeRewinder[] _rewinders = [];

    /// <summary>Number of recorded samples left to rewind.</summary>
    int _sampleCount;
    Vector3? _scale;
    Tween? _move;
    Tween? _fade;

    /// <summary>True once the bullet has hit something or been caught; it then ignores ticks.</summary>
    protected bool _hitObject;

    /// <summary>True if the current move ends in the last cell of the bullet's path.</summary>
    protected bool _willFailOnNextTick;

    /// <summary>Raised when a present is missed, which fails the run.</summary>
    public Signal BulletFailed { get; } = new();

    /// <summary>Raised when a collectable is caught, which cancels its failure.</summary>
    public Signal BulletResetFailed { get; } = new();

    protected override void OnCreated()
    {
        _collider = Object.Get<Collider>();
        if (_collider is not null)
            _collider.IsTrigger = true;
        _fadeGroup = Object.GetOrAdd<CanvasGroup>();
        Object.GetOrAdd<TimeRewinder>();
        _rewinders = [.. Object.GetAllInChildren<TimeRewinder>(includeInactive: true)];
    }

    // Don't join the update loop: bullets act only on ticks, and there can be many of them.
    public override void Setup() { }

    /// <summary>
    /// Launches the bullet from its current position, at the scale that it had before its first launch.
    /// </summary>
    public void Enable()
    {
        World.Tweens.Stop(Object);
        _fade?.Stop();
        _scale ??= Object.LocalScale;
        (Object.LocalScale, Object.LocalRotation) = (_scale.Value, Quaternion.Identity);
        Object.Active = true;
        (_hitObject, _willFailOnNextTick) = (false, false);
        if (_collider is not null)
            _collider.Enabled = true;
        if (AllBullets.Count > 0)
        {
            var variant = World.Random.Next(AllBullets.Count);
            for (var i = 0; i < AllBullets.Count; i++)
                AllBullets[i].Active = i == variant;
        }
        _fadeGroup.Alpha = 1;
        PlaySpawnAnimation();
    }

    /// <summary>Returns true if the bullet is inactive and can be launched again.</summary>
    public bool Disabled() => !Object.Active;

    public void Tick()
    {
        if (Disabled() || _hitObject || GridManager?.GetCellForPosition(Object.Position) is not { } cell)
            return;
        var target = NextCell(cell);
        if (target == cell)
        {
            Disable();
            return;
        }
        // A slow bullet hasn't finished its last move yet, and continues from its current position.
        _move?.Stop();
        _move = Object.MoveTo(target.Object.Position, new Motion(Speed, Ease.Linear) { Done = TickEnd });
        if (NextCell(target) == target)
            WillFailOnNextTick();
    }

    /// <summary>Stops the current move and leaves the bullet in mid-air.</summary>
    public void Stop() => _move?.Stop();

    /// <summary>Returns the next cell on the bullet's path, or the same cell at the edge of the grid.</summary>
    GridCell NextCell(GridCell cell) => GridManager!.GetCell(cell.X - MoveX, cell.Y - MoveY);

    public void OnContactEntered(Collider other)
    {
        if (_hitObject)
            return;
        if (
            other is BoxCollider { Size.Z: > MinObstacleDepth }
            && other.Object.Get<Collidable>() is not null
            && other.Object.Get<Fireable>() is null
        )
            BulletHitItem();
        else if (other.Object.Get<BaseActor>() is { IsGhost: false, Rewinding: false })
            BulletHitActor();
    }

    /// <summary>Plays one of the bullet's sounds at random.</summary>
    public virtual void PlaySFX() =>
        ItemSounds.Play(PlaySFXFromAssetBundle, AssetBundleSFX, BaseSFX, GridManager?.CurrentAssetBundle);

    public virtual void PlaySpawnAnimation()
    {
        _fadeGroup.Alpha = 0;
        FadeTo(1, SpawnTime);
    }

    /// <summary>Deactivates the bullet.</summary>
    public virtual void Disable() => Hide();

    /// <summary>Called when the move that has just started leads to the last cell of the bullet's path.</summary>
    public virtual void WillFailOnNextTick() => _willFailOnNextTick = true;

    public virtual void ResetFailOnNextTick()
    {
        _willFailOnNextTick = false;
        BulletResetFailed.Raise();
    }

    /// <summary>Called when a move ends.</summary>
    public virtual void TickEnd() { }

    public virtual void BulletHitItem() => Vanish();

    public virtual void BulletHitActor() => Vanish();

    void Vanish()
    {
        FadeAway();
        PlaySFX();
    }

    /// <summary>Stops the bullet and fades it out, unless its flight has already ended.</summary>
    public void FadeAway()
    {
        if (_hitObject)
            return;
        Halt();
        FadeTo(0, FadeTime, Hide);
    }

    /// <summary>Stops the bullet's tweens and disables its collider.</summary>
    protected void Halt()
    {
        _hitObject = true;
        World.Tweens.Stop(Object);
        if (_collider is not null)
            _collider.Enabled = false;
    }

    protected void Hide() => Object.Active = false;

    protected void FadeTo(float alpha, float seconds, Action? done = null)
    {
        _fade?.Stop();
        _fade = _fadeGroup.FadeTo(alpha, new Motion(seconds) { Done = done });
    }

    /// <summary>Scales the bullet up from zero, as a spawn animation.</summary>
    protected void Grow()
    {
        Object.LocalScale = Vector3.Zero;
        Object.ScaleTo(_scale!.Value, new Motion(0.5f, Ease.OutBack));
    }

    /// <summary>Shrinks the bullet towards the vacuum and then hides it. Without a vacuum, hides it at once.</summary>
    protected void FlyIntoVacuum()
    {
        if (World.Find<Vacuum>() is not { } vacuum)
        {
            Hide();
            return;
        }
        vacuum.ItemVacuumedUp();
        var offset = vacuum.Object.Position - Object.Position;
        var angle =
            offset.X < -1 ? -90
            : offset.X > 1 ? 90
            : 0;
        offset *= MathF.Min(1, MaxVacuumDistance / MathF.Max(offset.Length(), 1));
        Object.TurnTo(new Vector3(0, 0, angle), new Motion(VacuumTime, Ease.InQuad));
        Object.MoveTo(Object.Position + offset, new Motion(VacuumTime, Ease.InQuad));
        Object.ScaleTo(0, new Motion(VacuumTime, Ease.InBack) { Done = Hide });
    }

    // Rewind, in sync with the actors.

    public void Record()
    {
        _sampleCount++;
        foreach (var rewinder in _rewinders)
            rewinder.Record();
    }

    /// <summary>Restores one sample with collisions off, and hides the bullet when its samples run out.</summary>
    public void Rewind()
    {
        Halt();
        _fade?.Stop();
        _fadeGroup.Alpha = 1;
        foreach (var rewinder in _rewinders)
            rewinder.Rewind();
        _sampleCount = Math.Max(0, _sampleCount - 1);
        if (_sampleCount == 0)
            Hide();
    }
}
