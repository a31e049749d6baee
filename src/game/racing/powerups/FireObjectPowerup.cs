using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Fires copies of its child "Bullet" ahead, and smashes the obstacles in the line of fire. Without that child it plays
/// its first effect instead. It removes itself when it ends.
/// </summary>
public sealed class FireObjectPowerup : BasePowerup
{
    /// <summary>Spent projectiles are reused once there are more than this.</summary>
    const int PoolSize = 5;

    public float DistanceToFire;
    public float TimeBetweenFire;

    /// <summary>The distance that a projectile moves in a frame.</summary>
    public float FurBallSpeed;
    public float SphereCastRadius = 1;
    public ParticleEmitter? BasePFX;
    public AssetBundleSFXData ProjectileSFX;

    readonly List<PowerupBullet> _bullets = [];
    readonly List<Hit> _hits = [];
    SceneObject? _bullet;
    BaseVFX? _spriteFX;
    Routine? _fireRoutine;

    readonly record struct PowerupBullet(SceneObject FurBallObj, Vector3 StartPosition);

    public override void SetupPowerup()
    {
        _bullet = Object.Find("Bullet");
        _bullet?.Active = false;
        _spriteFX = Object.GetAllInChildren<BaseVFX>(includeInactive: true).FirstOrDefault();
        Setup();
    }

    public override void Activate(BaseRacingGameVehicle vehicle)
    {
        SetupPowerup();
        if (_bullet is null)
            _spriteFX?.Play(0);
        BasePFX?.Play();
        _fireRoutine ??= Run(FireRepeatedly());
        base.Activate(vehicle);
    }

    IEnumerator<Wait> FireRepeatedly()
    {
        while (true)
        {
            if (_bullet is not null)
                Launch(_bullet);
            else if (_spriteFX is SpriteAnimationVFX { Playing: false })
                _spriteFX.Play();
            SmashAhead();
            yield return Wait.Seconds(TimeBetweenFire);
        }
    }

    void Launch(SceneObject template)
    {
        var index = _bullets.Count > PoolSize ? _bullets.FindIndex(static bullet => !bullet.FurBallObj.Active) : -1;
        var shot = new PowerupBullet(index < 0 ? template.Copy() : _bullets[index].FurBallObj, template.Position);
        if (index < 0)
            _bullets.Add(shot);
        else
            _bullets[index] = shot;
        shot.FurBallObj.Rotation = Space.LookRotation(Object.Forward);
        shot.FurBallObj.Position = shot.StartPosition + Object.Forward * FurBallSpeed;
        shot.FurBallObj.Active = true;
        ProjectileSFX.Play();
    }

    void SmashAhead()
    {
        var things = RaceLayers.Mask(RaceLayers.Things);
        World.Physics.SphereCast(Object.Position, SphereCastRadius, Object.Forward, _hits, DistanceToFire, things);
        foreach (var hit in _hits)
            if (hit.Object.Get<BaseRacingObstacle>() is { Smashable: true } obstacle)
                obstacle.DestroyObstacle(hit.Distance * FurBallSpeed / World.Time.FrameRate);
    }

    public override void UpdateLoop()
    {
        foreach (var (ball, start) in _bullets)
        {
            if (!ball.Active)
                continue;
            ball.Position += ball.Forward * FurBallSpeed;
            ball.Active = Vector3.Distance(ball.Position, start) <= DistanceToFire;
        }
    }

    public override void PowerupFinished()
    {
        _fireRoutine?.Stop();
        base.PowerupFinished();
        Object.Destroy();
    }

    // Also at the finish, where the projectiles would hang in the air.
    protected override void OnDisabled()
    {
        foreach (var bullet in _bullets)
            bullet.FurBallObj.OrNull()?.Destroy();
        _bullets.Clear();
    }
}
