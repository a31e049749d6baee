/*
 * Builds the star's object; its collider is a trigger, so SeedTrail's ray skips it when looking
 * for what blocks the seeds.
 */
namespace Zorvane.Core.Items;

partial class Star
{
    internal static SceneObject Template() =>
        new()
        {
            new BoxCollider { IsTrigger = true },
            new Star { BaseSFX = { Sounds.SndCollect1, Sounds.SndCollect2, Sounds.SndCollect3 } },
            new SceneObject("star") { LevelArt.Coin("coin", "Star", "StarEdge", LevelArt.Treasures) },
            LevelEffects.CollectionBurst(),
            LevelEffects.Twinkle(),
        };
}
