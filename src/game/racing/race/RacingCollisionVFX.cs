/*
 * Plays one reusable impact effect for the player's car. Init subscribes to the car's collisions
 * and finds the camera; from then on each collision moves the object to the point of impact and
 * restarts the Play routine. That routine starts the flash, the stars and a random thud together,
 * then keeps the object turned to the camera.
 */
using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The flash, stars and thud at the point where the player's car has hit a wall or another car.</summary>
public sealed class RacingCollisionVFX : Component
{
    /// <summary>The seconds for which the effect keeps turning to the camera.</summary>
    const float Seconds = 1;

    static readonly string[] _sounds = [Sounds.SndCollide1, Sounds.SndCollide2, Sounds.SndCollide3];

    [Authored]
    SpriteAnimationVFX _vfx = null!;

    [Authored]
    ParticleEmitter _pfx = null!;

    SceneObject? _cam;

    internal static SceneObject Template()
    {
        var effect = new RacingCollisionVFX();
        // Local space and zero speed keep the flash at its offset within the object while the
        // object turns.
        var flash = new ParticleEffect
        {
            Bursts = [new Burst(0, 1)],
            LocalSpace = true,
            Speed = 0,
            Lifetime = 0.27f,
            Size = 1.3f,
            Rotation = new FloatRange(-25, 25),
            AnimateSprites = true,
        };
        return new SceneObject("CollisionVFX")
        {
            effect,
            new SceneObject("Flash", new Vector3(0, 0.35f, -0.3f))
            {
                new SpriteAnimationVFX { Length = 0.3f },
                new ParticleEmitter
                {
                    Effect = flash,
                    Sprites = [.. Enumerable.Range(1, 4).Select(static frame => RaceArt.Get($"bump-{frame}"))],
                    SortingOrder = (int)ToyRole.Effect + 1,
                },
            }.Bind(out effect._vfx),
            EffectLooks.Bump().Bind(out effect._pfx),
        };
    }

    public void Init(BaseRacingGameVehicle car)
    {
        car.OnCollision.Add(HandleCollision);
        _cam = World.FindTagged("MainCamera");
    }

    public void HandleCollision(Vector3 point)
    {
        Object.Position = point;
        // A second hit within the second would otherwise leave two loops turning the same object.
        StopRoutines();
        Run(Play());
    }

    IEnumerator<Wait> Play()
    {
        _vfx.Play(delay: 0);
        _pfx.Play();
        Services.Sound.SFXChannel.PlayRandom(volume: 1, loop: false, delay: 0, _sounds);
        // The camera is checked before each turn, since it can be destroyed while the effect runs.
        // Without one the flash, stars and sound still start, but nothing turns.
        for (var elapsed = 0f; elapsed <= Seconds && _cam.Exists(); elapsed += World.Time.FrameTime)
        {
            // Forward points away from the camera, so the object's -z side faces it. The flash, at
            // z = -0.3, therefore sits nearer to the camera than the point of impact.
            Object.Rotation = Space.LookRotation(Object.Position - _cam.Position);
            yield return Wait.Frame;
        }
    }
}
