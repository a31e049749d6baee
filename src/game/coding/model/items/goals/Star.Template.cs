/*
 * Builds a star pickup whose "star" child, which Star.OnCreated requires by name, turns and
 * shrinks away while the trigger, ribbon and effects stay on or beside it.
 */
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class Star
{
    internal static SceneObject Template() =>
        new()
        {
            PickupTrigger,
            new Star { BaseSFX = { Sounds.SndCollect1, Sounds.SndCollect2, Sounds.SndCollect3 } },
            new TimeRewinder(),
            new SceneObject("star")
            {
                new TimeRewinder(),
                LevelArt.Coin("coin", "Star", "StarEdge", LevelArt.TreasureOrder),
            },
            GrowRibbon.Template(),
            LevelEffects.CollectionBurst(),
            LevelEffects.Twinkle(),
        };
}
