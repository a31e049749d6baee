using System.Numerics;
using static Zorvane.LevelEffects;

namespace Zorvane;

/// <summary>
/// Builds the effects of a hero's actions, as children for its template. Sizes and positions are in cells, relative to
/// the hero's centre.
/// </summary>
static class HeroEffects
{
    static readonly Color[] _fading = [Color.White, Color.White, Color.Clear];

    /// <summary>Adds an effect to an actor's template, and returns its component for the display.</summary>
    public static BaseVFX Attach(SceneObject actor, SceneObject effect)
    {
        actor.Add(effect);
        return effect.Require<BaseVFX>();
    }

    /// <summary>Builds the glints and the sound with which a clone appears.</summary>
    public static SceneObject Clone()
    {
        var glints = Glints("Clone", seconds: 0.8f);
        glints.Require<BaseVFX>().BaseSFX.Add(Sounds.SndSorvelSpecial1);
        return glints;
    }

    /// <summary>Builds the collision effect: a flash in front of the hero and stars around its head.</summary>
    public static SceneObject Impact() =>
        new("Impact", at: new Vector3(0.3f, 0.15f, 0), active: false)
        {
            new SpriteAnimationVFX { Length = 1 },
            Particles(
                new ParticleEffect
                {
                    Duration = 0.1f,
                    Bursts = [new Burst(0, 5)],
                    Shape = EmitterShape.Cone(angle: 65, rotation: 25),
                    Speed = new FloatRange(2, 3),
                    Drag = 0.97f,
                    Lifetime = new FloatRange(0.7f, 0.95f),
                    Size = new FloatRange(0.2f, 0.3f),
                    Spin = new FloatRange(-260, 260),
                    SizeOverLifetime = [0.4f, 1, 1, 0.8f, 0],
                },
                "LittleStar"
            ),
            Flare("Flash", Blink(0.9f)),
        };

    /// <summary>Builds the flash at the point where the hero's punch lands.</summary>
    public static SceneObject Attack() =>
        new("Attack", at: new Vector3(0.6f, 0, 0), active: false)
        {
            new SpriteAnimationVFX { Length = 0.4f },
            Flare("Flash", Blink(0.7f)),
            Flare("Rays", Blink(1.2f) with { Lifetime = 0.3f }),
        };

    /// <summary>Builds a trail of glints, for a super jump or a change of size.</summary>
    public static SceneObject Glints(string name, float seconds) =>
        new(name, active: false)
        {
            new SpriteAnimationVFX { Length = seconds + 0.5f },
            Particles(
                new ParticleEffect
                {
                    Duration = seconds,
                    Rate = 26,
                    Shape = EmitterShape.Circle(0.42f),
                    Speed = 0.3f,
                    Lifetime = new FloatRange(0.3f, 0.5f),
                    Size = new FloatRange(0.18f, 0.34f),
                    Spin = new FloatRange(-90, 90),
                    SizeOverLifetime = [0, 1, 0.8f, 0],
                },
                "Glint"
            ),
        };

    /// <summary>Builds the cloud in which the hero vanishes or appears. The cloud doesn't move with the hero.</summary>
    public static SceneObject Teleport(string name) =>
        new(name, active: false)
        {
            new SpriteAnimationVFX { Length = 1, DeparentOnPlay = true },
            Particles(
                new ParticleEffect
                {
                    Duration = 0.5f,
                    Bursts = [new Burst(0.03f, 7), new Burst(0.35f, 5)],
                    Shape = EmitterShape.Circle(0.3f),
                    Speed = new FloatRange(0.5f, 1.3f),
                    Drag = 0.9f,
                    Lifetime = new FloatRange(0.35f, 0.55f),
                    Size = new FloatRange(0.4f, 0.62f),
                    SizeOverLifetime = [0.5f, 1, 1.1f, 0.2f],
                },
                "Puff"
            ),
        };

    /// <summary>Builds a burst of confetti over the hero's head.</summary>
    public static SceneObject Celebration() =>
        new("Celebration", at: new Vector3(0, 0.3f, 0), active: false)
        {
            new SpriteAnimationVFX { Length = 2.4f },
            new ParticleEmitter
            {
                Effect = ParticlePresets.Confetti with
                {
                    Bursts = [new Burst(0.1f, 28)],
                    Shape = EmitterShape.Cone(angle: 40, radius: 0.2f),
                    Lifetime = new FloatRange(1.3f, 2.2f),
                    Speed = new FloatRange(3, 7),
                    Acceleration = new Vector3(0, -3.2f, 0),
                    Size = new FloatRange(0.08f, 0.14f),
                },
                SortingOrder = SortingOrder,
            },
        };

    /// <summary>
    /// Creates the particle system for <see cref="HeroDust"/>. Sizes are in the units of the hero's drawing.
    /// </summary>
    public static ParticleEmitter Dust() =>
        Particles(
            new ParticleEffect
            {
                Drag = 0.95f,
                Size = new FloatRange(10, 15),
                Rotation = new FloatRange(-20, 20),
                SizeOverLifetime = [0.4f, 1, 1.1f],
                TintOverLifetime = _fading,
            },
            "Puff",
            LevelArt.TreasureOrder
        );

    static ParticleEffect Blink(float size) =>
        new()
        {
            Lifetime = 0.18f,
            Size = size,
            Rotation = new FloatRange(0, 40),
            SizeOverLifetime = [0.4f, 1, 1.1f],
            TintOverLifetime = _fading,
        };
}
