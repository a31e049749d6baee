/*
 * Builds an emblem pickup that holds all three pictures, of which SetActiveEmblem later shows the
 * one for the hero.
 */
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class Emblem
{
    internal static SceneObject Template() =>
        new()
        {
            PickupTrigger,
            new Emblem { BaseSFX = { Sounds.SndCollect6 } },
            EmblemObject("emblem_rennic", "EmblemRennic"),
            EmblemObject("emblem_tavish", "EmblemTavish"),
            EmblemObject("emblem_sorvel", "EmblemSorvel"),
            GrowRibbon.Template(),
            LevelEffects.CollectionBurst(),
            LevelEffects.Twinkle(),
        };

    /// <summary>
    /// The name must be one listed in _emblemNames, because Emblem looks the child up by it.
    /// </summary>
    static SceneObject EmblemObject(string name, string sprite) =>
        new(name) { new TimeRewinder(), LevelArt.Coin("coin", sprite, "EmblemEdge", LevelArt.TreasureOrder) };
}
