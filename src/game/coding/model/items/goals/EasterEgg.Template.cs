using Zorvane.Core.Actors;

namespace Zorvane;

partial class EasterEgg
{
    internal static SceneObject Template() =>
        new()
        {
            Reach,
            new EasterEgg { BaseSFX = { Sounds.SndCollect7 } },
            new SceneObject("EasterEgg")
            {
                // The key rocks about a quarter turn to the right.
                new SceneObject("key")
                {
                    new TimeRewinder(),
                    Upright(LevelArt.Coin("coin", "Key", "KeyEdge", LevelArt.Treasures)),
                },
                LevelEffects.CollectionBurst("chest_burst"),
                LevelEffects.Twinkle(),
            },
        };

    static SceneObject Upright(SceneObject picture)
    {
        picture.Turn = 90;
        return picture;
    }
}
