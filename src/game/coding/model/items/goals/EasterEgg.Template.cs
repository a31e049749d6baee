using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane;

partial class EasterEgg
{
    internal static SceneObject Template() =>
        new()
        {
            PickupTrigger,
            new EasterEgg { BaseSFX = { Sounds.SndCollect7 } },
            new SceneObject("EasterEgg")
            {
                // The key rocks around an angle of -90 degrees; this rotation cancels that out.
                new SceneObject("key")
                {
                    new TimeRewinder(),
                    Upright(LevelArt.Coin("coin", "Key", "KeyEdge", LevelArt.TreasureOrder)),
                },
                BurstWithTrophy(),
                LevelEffects.Twinkle(),
            },
        };

    /// <summary>
    /// Builds the effect of finding the key. While the hero celebrates in the close-up, the key shines in front of him:
    /// the one that he has touched is gone by then.
    /// </summary>
    static SceneObject BurstWithTrophy()
    {
        var burst = LevelEffects.CollectionBurst("chest_burst");
        burst.Require<SpriteAnimationVFX>().Length = 2.1f;
        var trophy = new ParticleEffect
        {
            Duration = 1,
            Bursts = [new Burst(0.6f, 1)],
            Speed = 0,
            Lifetime = 1.5f,
            Size = 1,
            SizeOverLifetime = [0, 1.15f, 1, 1, 1, 1, 1, 0],
        };
        var rays = trophy with { Size = 2, Spin = 40 };
        burst.Add(
            new SceneObject("trophy", at: new Vector3(0.3f, 0.35f, 0))
            {
                LevelEffects.Particles(trophy, "Key"),
                new SceneObject("rays") { LevelEffects.Particles(rays, "Rays", LevelArt.TreasureOrder - 1) },
            }
        );
        return burst;
    }

    static SceneObject Upright(SceneObject picture)
    {
        picture.LocalAngleZ = 90;
        return picture;
    }
}
