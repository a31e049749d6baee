namespace Zorvane.Core.Items;

/// <summary>
/// Fires bullets on the engine's ticks, starting with the second tick. Bullets are pooled, and are destroyed with the
/// shooter.
/// </summary>
public sealed partial class Fireable : BaseMoveablePlayStateItem
{
    /// <summary>The bullet on a child object that is copied to fill the pool.</summary>
    public Bullet? ObjectToFire;

    /// <summary>Ticks skipped between two shots, rounded down; 0 disables firing.</summary>
    [LevelEditorVariable]
    public float FireRate = 1;

    /// <summary>Duration of one move of a bullet, in seconds.</summary>
    [LevelEditorVariable]
    public float FireSpeed = 0.5f;

    /// <summary>Ticks of firing before a pause; 0 to never pause.</summary>
    [LevelEditorVariable]
    public int PauseFiringAfterTicks;

    /// <summary>Length of the pause in ticks; 0 to never resume.</summary>
    [LevelEditorVariable]
    public int ResumeFiringAfterTicks;

    /// <summary>Animator trigger to set on each shot; "" for none.</summary>
    public string AnimatorTriggerToPlay = "";

    readonly List<Bullet> _bulletPool = [];
    Animator? _animator;

    /// <summary>Ticks since the last shot.</summary>
    float _time;

    /// <summary>Ticks since firing last started or resumed.</summary>
    int _pauseFiringAfterTicks;

    protected override void OnCreated()
    {
        _time = FireRate;
        if (ObjectToFire is not null)
            ObjectToFire.Object.Active = false;
        _animator = Object.GetInChildren<Animator>(includeInactive: true);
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
        var bullet = _bulletPool.FindLast(static bullet => bullet.Disabled()) ?? CreateBullet(ObjectToFire);
        bullet.Object.Position = Object.Position;
        bullet.Enable();
        if (AnimatorTriggerToPlay != "")
            _animator?.Trigger(AnimatorTriggerToPlay);
        PlaySFX();
    }

    Bullet CreateBullet(Bullet template)
    {
        var bullet = template.Object.Copy().Require<Bullet>();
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
        DisableBullets();
    }

    void DisableBullets()
    {
        foreach (var bullet in _bulletPool)
            bullet.Disable();
    }

    protected override void OnDisabled() => DisableBullets();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        foreach (var bullet in _bulletPool)
            bullet.Object.Destroy();
    }
}
