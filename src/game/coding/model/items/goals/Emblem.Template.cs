using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class Emblem
{
    internal static SceneObject Template() =>
        new()
        {
            Reach,
            new Emblem { BaseSFX = { Sounds.SndCollect6 } },
            Sign("emblem_rennic", "EmblemRennic"),
            Sign("emblem_tavish", "EmblemTavish"),
            Sign("emblem_sorvel", "EmblemSorvel"),
            LevelEffects.CollectionBurst(),
            LevelEffects.Twinkle(),
        };

    static SceneObject Sign(string name, string sprite) =>
        new(name) { new TimeRewinder(), LevelArt.Coin("coin", sprite, "EmblemEdge", LevelArt.Treasures) };
}
