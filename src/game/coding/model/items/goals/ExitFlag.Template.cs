/*
 * Builds the exit flag, with pole and cloth under "Sprite" and the burst beside it, so that hiding
 * the sprite leaves the burst active.
 */
using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class ExitFlag
{
    internal static SceneObject Template()
    {
        var burst = LevelEffects.CollectionBurst("collected");
        burst.LocalPosition = new Vector3(0, 0.5f, 0);
        // ExitFlag finds "Sprite" and "Sprite/cloth" by name; without the cloth, the whole object
        // would sway.
        return new SceneObject
        {
            new ExitFlag { CollectedVFX = burst.Get<BaseVFX>() },
            new SceneObject("Sprite")
            {
                new TimeRewinder(),
                // Offset so that the cloth's edge stays behind the pole while it sways.
                LevelArt.SpriteObject("cloth", "FlagCloth", new Vector3(-0.07f, 0, 0), LevelArt.ItemOrder - 1),
                LevelArt.SpriteObject("pole", "FlagPole", order: LevelArt.ItemOrder),
            },
            burst,
        };
    }
}
