using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Shoots bullets on the engine's ticks, the first on the second tick. Those that have ended are shot again; all go with
/// their shooter.
/// </summary>
public sealed partial class Fireable : BaseMoveablePlayStateItem
{
    /// <summary>A child that is copied for each bullet.</summary>
    public Bullet? ObjectToFire;

    /// <summary>Whole ticks left out between two shots; 0 for none at all.</summary>
    [LevelEditorVariable]
    public float FireRate = 1;

    /// <summary>Seconds that a bullet takes from one cell to the next.</summary>
    [LevelEditorVariable]
    public float FireSpeed = 0.5f;

    /// <summary>Ticks after which it takes a rest; 0 for one that never does.</summary>
    [LevelEditorVariable]
    public int PauseFiringAfterTicks;

    /// <summary>Ticks that the rest takes; 0 for ever.</summary>
    [LevelEditorVariable]
    public int ResumeFiringAfterTicks;

    /// <summary>At each shot; "" for none.</summary>
    public string AnimatorTriggerToPlay = "";

    readonly List<Bullet> _bulletPool = [];
    Animator? _animator;

    /// <summary>Ticks since the last shot.</summary>
    float _time;

    /// <summary>Ticks since it last began to fire.</summary>
    int _pauseFiringAfterTicks;

    protected override void OnCreated()
    {
        _time = FireRate;
        if (ObjectToFire is not null)
            ObjectToFire.Object.Active = false;
        _animator = Object.GetBelow<Animator>(inactiveToo: true);
        Object.GetOrAdd<BulletRewinder>().Bullets = _bulletPool;
        base.OnCreated();
    }

    public override void Tick()
    {
        if (FireRate > 0 && (PauseFiringAfterTicks == 0 || _pauseFiringAfterTicks < PauseFiringAfterTicks))
        {
            if (_time > FireRate)
            {
                _time = 0;
                Fire();
            }
            _time++;
        }
        foreach (var bullet in _bulletPool)
            bullet.Tick();
        if (PauseFiringAfterTicks < 1)
            return;
        _pauseFiringAfterTicks++;
        if (ResumeFiringAfterTicks >= 1 && _pauseFiringAfterTicks >= PauseFiringAfterTicks + ResumeFiringAfterTicks)
            _pauseFiringAfterTicks = 0;
    }

    void Fire()
    {
        if (ObjectToFire is null)
            return;
        var bullet = _bulletPool.FindLast(static bullet => bullet.Disabled()) ?? Make(ObjectToFire);
        bullet.Object.Position = Object.Position;
        bullet.Enable();
        if (AnimatorTriggerToPlay != "")
            _animator?.Trigger(AnimatorTriggerToPlay);
        PlaySFX();
    }

    Bullet Make(Bullet template)
    {
        var bullet = template.Object.Copy().Get<Bullet>()!;
        bullet.Object.LocalScale = template.Object.WorldScale;
        (bullet.GridManager, bullet.MoveX, bullet.MoveY, bullet.Speed) = (_gridManager, MoveX, MoveY, FireSpeed);
        _bulletPool.Add(bullet);
        return bullet;
    }

    public override void Stop()
    {
        foreach (var bullet in _bulletPool)
            bullet.Stop();
    }

    public override void Reset()
    {
        base.Reset();
        (_time, _pauseFiringAfterTicks) = (FireRate, 0);
        PutBulletsAway();
    }

    void PutBulletsAway()
    {
        foreach (var bullet in _bulletPool)
            bullet.Disable();
    }

    protected override void OnDisabled() => PutBulletsAway();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var bullet in _bulletPool)
            bullet.Object.Destroy();
    }
}
