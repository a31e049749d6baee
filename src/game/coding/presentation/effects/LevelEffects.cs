/*
 * Assembles the scene objects for glints, bursts, puffs, splinters and sparks. The public builders
 * share one pattern: a new object, inactive at first, carries a SpriteAnimationVFX and a particle
 * system, and Flare adds further systems on child objects, each with its own sprite. Flare forces
 * a duration of 0.3 and a speed of 0, whatever its caller set, and supplies a burst of one
 * particle at time 0 only if none is given. Spark's three flashes, the last at 0.24, are therefore
 * kept and fall within that duration. The Particles overloads create the systems, and nothing is
 * cached between calls.
 */
using System.Numerics;
using Zorvane.Core;

namespace Zorvane;

/// <summary>Builds effects shared by many level items, as children for their templates. Sizes are in cells.</summary>
public static class LevelEffects
{
    /// <summary>Sorting order of effects, in front of all items and actors.</summary>
    public const int Order = 50;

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
                    Life = new Between(0.5f, 0.8f),
                    Size = new Between(0.22f, 0.4f),
                    Turn = new Between(-12, 12),
                    Spin = new Between(-40, 40),
                    Growth = [0, 1, 0.75f, 1, 0],
                },
                "Glint"
            ),
            LevelArt.Picture("glow", "Glow", order: LevelArt.Treasures - 1),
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
                    Speed = new Between(3.4f, 5.2f),
                    Drag = 0.99f,
                    Force = new Vector3(0, -1.2f, 0),
                    Life = new Between(0.5f, 0.85f),
                    Size = new Between(0.2f, 0.38f),
                    Turn = new Between(-30, 30),
                    Spin = new Between(-240, 240),
                    Growth = [0.4f, 1, 1, 0.8f, 0],
                },
                "LittleStar"
            ),
            Flare(
                "Flash",
                new ParticleEffect
                {
                    Life = 0.22f,
                    Size = 1.3f,
                    Turn = new Between(0, 40),
                    Growth = [0.3f, 1, 1.1f],
                    Tints = [Color.White, Color.White, Color.Clear],
                }
            ),
            Flare(
                "Rays",
                new ParticleEffect
                {
                    Life = 0.45f,
                    Size = 2,
                    Growth = [0.3f, 0.8f, 0.95f, 1],
                    Tints = [Color.White, Color.White, Color.Clear],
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
                    Life = new Between(0.4f, 0.7f),
                    Speed = new Between(0.6f, 1.4f),
                    Drag = 0.9f,
                    Size = new Between(0.2f, 0.38f),
                    Turn = new Between(-20, 20),
                    Growth = [0.4f, 1, 1.1f, 0.9f, 0.2f],
                },
                "Puff"
            ),
        };

    /// <summary>Builds the effect of breaking wood: splinters and a flash.</summary>
    public static SceneObject Splinters(string name = "splinters") =>
        new(name, active: false)
        {
            new SpriteAnimationVFX { Length = 0.8f },
            Particles(
                new ParticleEffect
                {
                    Duration = 0.1f,
                    Bursts = [new Burst(0, 10)],
                    Shape = EmitterShape.Circle(0.3f),
                    Speed = new Between(2.2f, 4.5f),
                    Drag = 0.5f,
                    Force = new Vector3(0, -11, 0),
                    Life = new Between(0.45f, 0.75f),
                    Size = new Between(0.22f, 0.5f),
                    Turn = new Between(0, 360),
                    Spin = new Between(-500, 500),
                    Growth = [1, 1, 1, 0.9f, 0],
                },
                ["Splinter1", "Splinter2"]
            ),
            Flare(
                "Flash",
                new ParticleEffect
                {
                    Life = 0.15f,
                    Size = 1.3f,
                    Growth = [0.5f, 1, 1.1f],
                    Tints = [Color.White, Color.Clear],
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
                    Speed = new Between(1, 2.4f),
                    Life = new Between(0.12f, 0.26f),
                    Size = new Between(0.3f, 0.55f),
                    Turn = new Between(0, 360),
                    Growth = [0.6f, 1, 1, 0.7f],
                },
                "Bolt"
            ),
            Flare(
                "Flash",
                new ParticleEffect
                {
                    Bursts = [new Burst(0, 1), new Burst(0.12f, 1), new Burst(0.24f, 1)],
                    Life = 0.1f,
                    Size = new Between(0.7f, 1.1f),
                    Turn = new Between(0, 90),
                    Tints = [Color.White, Color.Clear],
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
                Order - 1
            ),
        };

    /// <summary>
    /// Wraps the one name in an array and passes it on, so that systems with one sprite and with
    /// several are set up by the same code. The collection expression cannot become a string, so
    /// the call binds to the array overload and does not recurse. Splinters passes two names and
    /// reaches that overload directly. Without an explicit order the system is drawn at 50; Flare
    /// passes Order - 1, which is 49, and so its flash stays behind the particles of the same
    /// effect. A change to the default here must be repeated in the other overload, which declares
    /// its own.
    /// </summary>
    internal static Particles Particles(ParticleEffect effect, string sprite, int order = Order) =>
        Particles(effect, [sprite], order);

    /// <summary>
    /// Looks the sprites up while the template is being built, in the order of the names, and
    /// stores the result as a finished list. OfType drops each null among them, so a name that
    /// yields no sprite shortens the list instead of leaving a gap: if only "Splinter1" were found,
    /// Pictures would hold that one entry, and if neither were, it would be empty, with no error
    /// raised here. The effect is handed over exactly as received, so values such as Flare's forced
    /// duration must be set before the call. Properties not named here, such as PlaysWhenShown,
    /// keep the defaults of the component.
    /// </summary>
    static Particles Particles(ParticleEffect effect, string[] sprites, int order = Order) =>
        new()
        {
            Effect = effect,
            Pictures = [.. sprites.Select(sprite => LevelArt.Sprite(sprite)).OfType<Sprite>()],
            SortingOrder = order,
        };
}
