using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

/// <summary>
/// Flies or falls one cell a tick until it meets something; an actor that it meets fails. Whoever has launched it ticks it
/// and puts it away.
/// </summary>
public class Bullet : VelmoBehaviour, IContact
{
    const float SpawnTime = 0.2f;
    const float FadeTime = 0.1f;
    const float VacuumTime = 0.3f;

    /// <summary>How far it flies towards the vacuum that swallows it: a cell.</summary>
    const float VacuumWay = 54;

    /// <summary>Things flatter than this stand before or behind its way.</summary>
    const float ThinnestObstacle = 0.5f;

    // Set by its owner.

    /// <summary>The hero, for what has to be caught.</summary>
    [NotAuthored]
    public BaseActor? Actor;

    [NotAuthored]
    public GridManager? GridManager;

    /// <summary>Seconds that it takes from one cell to the next.</summary>
    [NotAuthored]
    public float Speed;

    /// <summary>Cells to the left.</summary>
    [NotAuthored]
    public int MoveX;

    /// <summary>Cells downwards.</summary>
    [NotAuthored]
    public int MoveY;

    /// <summary>Its sounds are clips of the level's bundle instead of shared ones.</summary>
    public bool PlaySFXFromAssetBundle;
    public List<string> AssetBundleSFX = [];
    public List<string> BaseSFX = [];

    /// <summary>Looks, one of which it has each time; none when it always looks the same.</summary>
    public List<SceneObject> AllBullets = [];

    Collider? _collider;
    CanvasGroup _looks = null!;
    TimeRewinder[] _rewinders = [];

    /// <summary>Places to which time can still turn it back.</summary>
    int _samples;
    Vector3? _scale;
    Tween? _move;
    Tween? _fade;

    /// <summary>It has hit something or was caught, and takes no more ticks.</summary>
    protected bool _hitObject;

    /// <summary>The move that it makes is its last one.</summary>
    protected bool _willFailOnNextTick;

    /// <summary>It was lost, and that fails the run.</summary>
    public Signal BulletFailed { get; } = new();

    /// <summary>It was caught after all.</summary>
    public Signal BulletResetFailed { get; } = new();

    protected override void OnCreated()
    {
        _collider = Object.Get<Collider>();
        if (_collider is not null)
            _collider.IsTrigger = true;
        _looks = Object.GetOrAdd<CanvasGroup>();
        Object.GetOrAdd<TimeRewinder>();
        _rewinders = [.. Object.GetAllBelow<TimeRewinder>(inactiveToo: true)];
    }

    // It does nothing between its owner's ticks, and there can be many of them.
    public override void Setup() { }

    /// <summary>Launches it from where it is, as large as its owner has made it before the first time.</summary>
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
            var look = World.Random.Next(AllBullets.Count);
            for (var i = 0; i < AllBullets.Count; i++)
                AllBullets[i].Active = i == look;
        }
        _looks.Alpha = 1;
        PlaySpawnAnimation();
    }

    /// <summary>It is put away, and can be launched again.</summary>
    public bool Disabled() => !Object.Active;

    public void Tick()
    {
        if (Disabled() || _hitObject || GridManager?.GetCellForPosition(Object.Position) is not { } cell)
            return;
        var target = After(cell);
        if (target == cell)
        {
            Disable();
            return;
        }
        // A slow one hasn't arrived yet and goes on from where it is.
        _move?.Stop();
        _move = Object.MoveTo(target.Object.Position, new Motion(Speed, Ease.Linear) { Done = TickEnd });
        if (After(target) == target)
            WillFailOnNextTick();
    }

    /// <summary>Time stands still: it hangs where it is.</summary>
    public void Stop() => _move?.Stop();

    /// <summary>The next cell on its way, which at the edge of the grid is the same one.</summary>
    GridCell After(GridCell cell) => GridManager!.GetCell(cell.X - MoveX, cell.Y - MoveY);

    public void Entered(Collider other)
    {
        if (_hitObject)
            return;
        if (
            other is BoxCollider { Size.Z: > ThinnestObstacle }
            && other.Object.Get<Collidable>() is not null
            && other.Object.Get<Fireable>() is null
        )
            BulletHitItem();
        else if (other.Object.Get<BaseActor>() is { IsGhost: false, Rewinding: false })
            BulletHitActor();
    }

    /// <summary>One of its sounds, by chance.</summary>
    public virtual void PlaySFX() =>
        ItemSounds.Play(PlaySFXFromAssetBundle, AssetBundleSFX, BaseSFX, GridManager?.CurrentAssetBundle);

    public virtual void PlaySpawnAnimation()
    {
        _looks.Alpha = 0;
        FadeTo(1, SpawnTime);
    }

    /// <summary>Puts it away.</summary>
    public virtual void Disable() => Hide();

    /// <summary>The move that has just begun leads to the last cell on its way.</summary>
    public virtual void WillFailOnNextTick() => _willFailOnNextTick = true;

    public virtual void ResetFailOnNextTick()
    {
        _willFailOnNextTick = false;
        BulletResetFailed.Raise();
    }

    /// <summary>It has arrived in the next cell.</summary>
    public virtual void TickEnd() { }

    public virtual void BulletHitItem() => Vanish();

    public virtual void BulletHitActor() => Vanish();

    void Vanish()
    {
        FadeAway();
        PlaySFX();
    }

    /// <summary>Ends its flight, unless something else has done so.</summary>
    public void FadeAway()
    {
        if (_hitObject)
            return;
        Halt();
        FadeTo(0, FadeTime, Hide);
    }

    /// <summary>It stops where it is and meets nobody any more.</summary>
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
        _fade = _looks.FadeTo(alpha, new Motion(seconds) { Done = done });
    }

    /// <summary>Grows out of whatever launches it.</summary>
    protected void Grow()
    {
        Object.LocalScale = Vector3.Zero;
        Object.ScaleTo(_scale!.Value, new Motion(0.5f, Ease.OutBack));
    }

    /// <summary>Shrinks on its way to the vacuum, if there is one, and hides.</summary>
    protected void FlyIntoVacuum()
    {
        if (World.Find<Vacuum>() is not { } vacuum)
        {
            Hide();
            return;
        }
        vacuum.ItemVacuumedUp();
        var way = vacuum.Object.Position - Object.Position;
        var turn =
            way.X < -1 ? -90
            : way.X > 1 ? 90
            : 0;
        way *= MathF.Min(1, VacuumWay / MathF.Max(way.Length(), 1));
        Object.TurnTo(new Vector3(0, 0, turn), new Motion(VacuumTime, Ease.InQuad));
        Object.MoveTo(Object.Position + way, new Motion(VacuumTime, Ease.InQuad));
        Object.ScaleTo(0, new Motion(VacuumTime, Ease.InBack) { Done = Hide });
    }

    // The way back, while the actors go theirs.

    public void Record()
    {
        _samples++;
        foreach (var rewinder in _rewinders)
            rewinder.Record();
    }

    /// <summary>Meets nobody on its way, and vanishes where it came from.</summary>
    public void Rewind()
    {
        Halt();
        _fade?.Stop();
        _looks.Alpha = 1;
        foreach (var rewinder in _rewinders)
            rewinder.Rewind();
        _samples = Math.Max(0, _samples - 1);
        if (_samples == 0)
            Hide();
    }
}
