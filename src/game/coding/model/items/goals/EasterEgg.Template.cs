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
                LevelEffects.CollectionBurst("chest_burst"),
                LevelEffects.Twinkle(),
            },
        };

    static SceneObject Upright(SceneObject picture)
    {
        picture.LocalAngleZ = 90;
        return picture;
    }
}
