using System.Numerics;
using Zorvane.Core;

namespace Zorvane;

/// <summary>Effects that many things in levels share, as children for their templates. They measure in cells.</summary>
public static class LevelEffects
{
    /// <summary>Before everything that stands in cells.</summary>
    public const int Order = 50;

    /// <summary>Glints that come and go on something to collect, until it is stopped.</summary>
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
        };

    /// <summary>Something was collected: a flash, rays, and stars that fly off.</summary>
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
            new SceneObject("flash")
            {
                Particles(
                    new ParticleEffect
                    {
                        Duration = 0.1f,
                        Bursts = [new Burst(0, 1)],
                        Speed = 0,
                        Life = 0.22f,
                        Size = 1.3f,
                        Turn = new Between(0, 40),
                        Growth = [0.3f, 1, 1.1f],
                        Tints = [Color.White, Color.White, Color.Clear],
                    },
                    "Flash",
                    Order - 1
                ),
            },
            new SceneObject("rays")
            {
                Particles(
                    new ParticleEffect
                    {
                        Duration = 0.1f,
                        Bursts = [new Burst(0, 1)],
                        Speed = 0,
                        Life = 0.45f,
                        Size = 2,
                        Growth = [0.3f, 0.8f, 0.95f, 1],
                        Tints = [Color.White, Color.White, Color.Clear],
                    },
                    "Rays",
                    Order - 1
                ),
            },
        };

    /// <summary>Small clouds that rise from something that works hard.</summary>
    public static SceneObject Puffs(string name) =>
        new(name)
        {
            new ParticleVFX(),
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
                "Puff",
                playsWhenShown: false
            ),
        };

    static Particles Particles(ParticleEffect effect, string picture, int order = Order, bool playsWhenShown = true) =>
        new()
        {
            Effect = effect,
            Pictures = LevelArt.Sprite(picture) is { } sprite ? [sprite] : [],
            SortingOrder = order,
            PlaysWhenShown = playsWhenShown,
        };
}
