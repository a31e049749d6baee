/*
 * Builds small object trees that item and hero templates take in as children; nothing is kept
 * between calls, so every call yields a new tree. The public builders return an inactive root that
 * carries a SpriteAnimationVFX next to its particles, and HeroEffects reuses Flare and Particles
 * for trees of the same form. Where Length is set here, it slightly exceeds the last burst's time
 * plus the longest lifetime, as in Puffs with 0.25 + 0.7 = 0.95 against 1, so check it when
 * changing either number. Flare forces a Duration of 0.3, which still takes in Spark's last flash
 * at 0.24, and adds one burst at 0 if the effect has none.
 */
using System.Numerics;

namespace Zorvane;

/// <summary>Builds effects shared by many level items, as children for their templates. Sizes are in cells.</summary>
public static class LevelEffects
{
    /// <summary>Sorting order of effects, in front of all items and actors.</summary>
    public const int SortingOrder = 50;

    /// <summary>Builds the glints and the glow of a collectable, which play until stopped.</summary>
    public static SceneObject Twinkle(string name = "twinkle_anim") =>
        new(name, active: false)
        {
            new SpriteAnimationVFX(),
            Particles(
                new ParticleEffect
                {
                    Loop = true,
                    Rate = 1.6f,
                    Shape = EmitterShape.Circle(0.42f),
                    Speed = 0,
                    Lifetime = new FloatRange(0.5f, 0.8f),
                    Size = new FloatRange(0.22f, 0.4f),
                    Rotation = new FloatRange(-12, 12),
                    Spin = new FloatRange(-40, 40),
                    SizeOverLifetime = [0, 1, 0.75f, 1, 0],
                },
                "Glint"
            ),
            LevelArt.SpriteObject("glow", "Glow", order: LevelArt.TreasureOrder - 1),
        };

    /// <summary>Builds the effect of collecting something: a flash, rays and flying stars.</summary>
    public static SceneObject CollectionBurst(string name = "collection_burst_anim") =>
        new(name, active: false)
        {
            new SpriteAnimationVFX { Length = 0.9f },
            Particles(
                new ParticleEffect
                {
                    Duration = 0.1f,
                    Bursts = [new Burst(0, 8)],
                    Shape = EmitterShape.Circle(0.15f),
                    Speed = new FloatRange(3.4f, 5.2f),
                    Drag = 0.99f,
                    Acceleration = new Vector3(0, -1.2f, 0),
                    Lifetime = new FloatRange(0.5f, 0.85f),
                    Size = new FloatRange(0.2f, 0.38f),
                    Rotation = new FloatRange(-30, 30),
                    Spin = new FloatRange(-240, 240),
                    SizeOverLifetime = [0.4f, 1, 1, 0.8f, 0],
                },
                "LittleStar"
            ),
            Flare(
                "Flash",
                new ParticleEffect
                {
                    Lifetime = 0.22f,
                    Size = 1.3f,
                    Rotation = new FloatRange(0, 40),
                    SizeOverLifetime = [0.3f, 1, 1.1f],
                    TintOverLifetime = [Color.White, Color.White, Color.Clear],
                }
            ),
            Flare(
                "Rays",
                new ParticleEffect
                {
                    Lifetime = 0.45f,
                    Size = 2,
                    SizeOverLifetime = [0.3f, 0.8f, 0.95f, 1],
                    TintOverLifetime = [Color.White, Color.White, Color.Clear],
                }
            ),
        };

    /// <summary>Builds the small clouds that rise from a working machine.</summary>
    public static SceneObject Puffs(string name = "puffs") =>
        new(name, active: false)
        {
            new SpriteAnimationVFX { Length = 1 },
            Particles(
                new ParticleEffect
                {
                    Duration = 0.4f,
                    Bursts = [new Burst(0.1f, 4), new Burst(0.25f, 3)],
                    Shape = EmitterShape.Cone(angle: 40, radius: 0.3f),
                    Lifetime = new FloatRange(0.4f, 0.7f),
                    Speed = new FloatRange(0.6f, 1.4f),
                    Drag = 0.9f,
                    Size = new FloatRange(0.2f, 0.38f),
                    Rotation = new FloatRange(-20, 20),
                    SizeOverLifetime = [0.4f, 1, 1.1f, 0.9f, 0.2f],
                },
                "Puff"
            ),
        };

    /// <summary>Builds the effect of breaking wood: splinters and a flash.</summary>
    public static SceneObject Splinters(string name = "splinters") =>
        Debris(name, LevelArt.Sprite("Splinter1"), LevelArt.Sprite("Splinter2"));

    /// <summary>Builds the effect of breaking something: flying pieces and a flash.</summary>
    public static SceneObject Debris(string name, params Sprite?[] pieces) =>
        new(name, active: false)
        {
            new SpriteAnimationVFX { Length = 0.8f },
            Particles(
                new ParticleEffect
                {
                    Duration = 0.1f,
                    Bursts = [new Burst(0, 10)],
                    Shape = EmitterShape.Circle(0.3f),
                    Speed = new FloatRange(2.2f, 4.5f),
                    Drag = 0.5f,
                    Acceleration = new Vector3(0, -11, 0),
                    Lifetime = new FloatRange(0.45f, 0.75f),
                    Size = new FloatRange(0.22f, 0.5f),
                    Rotation = new FloatRange(0, 360),
                    Spin = new FloatRange(-500, 500),
                    SizeOverLifetime = [1, 1, 1, 0.9f, 0],
                },
                pieces
            ),
            Flare(
                "Flash",
                new ParticleEffect
                {
                    Lifetime = 0.15f,
                    Size = 1.3f,
                    SizeOverLifetime = [0.5f, 1, 1.1f],
                    TintOverLifetime = [Color.White, Color.Clear],
                }
            ),
        };

    /// <summary>Builds an electric spark: small bolts, flashes and a zap sound.</summary>
    public static SceneObject Spark(string name = "spark") =>
        new(name, active: false)
        {
            new SpriteAnimationVFX { Length = 0.6f, BaseSFX = { Sounds.SndZap1 } },
            Particles(
                new ParticleEffect
                {
                    Duration = 0.3f,
                    Bursts = [new Burst(0, 4), new Burst(0.12f, 3), new Burst(0.24f, 3)],
                    Shape = EmitterShape.Circle(0.08f),
                    Speed = new FloatRange(1, 2.4f),
                    Lifetime = new FloatRange(0.12f, 0.26f),
                    Size = new FloatRange(0.3f, 0.55f),
                    Rotation = new FloatRange(0, 360),
                    SizeOverLifetime = [0.6f, 1, 1, 0.7f],
                },
                "Bolt"
            ),
            Flare(
                "Flash",
                new ParticleEffect
                {
                    Bursts = [new Burst(0, 1), new Burst(0.12f, 1), new Burst(0.24f, 1)],
                    Lifetime = 0.1f,
                    Size = new FloatRange(0.7f, 1.1f),
                    Rotation = new FloatRange(0, 90),
                    TintOverLifetime = [Color.White, Color.Clear],
                }
            ),
        };

    /// <summary>Builds a stationary sprite that flashes behind an effect's other particles.</summary>
    internal static SceneObject Flare(string sprite, ParticleEffect effect) =>
        new(sprite)
        {
            Particles(
                effect with
                {
                    Duration = 0.3f,
                    Speed = 0,
                    Bursts = effect.Bursts is [] ? [new Burst(0, 1)] : effect.Bursts,
                },
                sprite,
                SortingOrder - 1
            ),
        };

    /// <summary>
    /// Looks the name up with LevelArt.Sprite and hands the result, as an array of one, to the
    /// overload below, which does the building. If the lookup gives null, that overload drops it
    /// and the emitter comes back with no sprites instead of an exception here. The order is passed
    /// on unchanged: the default of 50 puts particles in front of a Flare, which asks for 49 so
    /// that its flash stays behind them, while HeroEffects.Dust passes LevelArt.TreasureOrder.
    /// Changing SortingOrder therefore moves the particles and their flares together and keeps the
    /// gap of one.
    /// </summary>
    internal static ParticleEmitter Particles(ParticleEffect effect, string sprite, int order = SortingOrder) =>
        Particles(effect, [LevelArt.Sprite(sprite)], order);

    /// <summary>
    /// Both overloads end here, and Debris calls this one directly with its pieces. OfType skips
    /// null entries and keeps the order and any duplicates of the rest, so if only the first of the
    /// two sprites from Splinters is null, the emitter gets just the second; if all are null, it
    /// gets an empty list. The array itself must not be null, since OfType throws on that. The
    /// emitter belongs to no object until the caller puts it into one, and PlayOnEnable keeps its
    /// default here, whereas Confetti.Template turns it off and starts its emitters from Play.
    /// </summary>
    internal static ParticleEmitter Particles(ParticleEffect effect, Sprite?[] sprites, int order = SortingOrder) =>
        new()
        {
            Effect = effect,
            Sprites = [.. sprites.OfType<Sprite>()],
            SortingOrder = order,
        };
}
