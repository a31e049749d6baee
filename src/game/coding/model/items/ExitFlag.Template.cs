/*
 * Builds the exit flag's object, with one burst object serving both as a child and as the source
 * of CollectedVFX.
 */
using System.Numerics;

namespace Zorvane.Core.Items;

partial class ExitFlag
{
    internal static SceneObject Template()
    {
        var burst = LevelEffects.CollectionBurst("collected");
        burst.LocalPosition = new Vector3(0, 0.5f, 0);
        return new SceneObject
        {
            new ExitFlag { CollectedVFX = burst.Get<BaseVFX>() },
            LevelArt.Picture("Sprite", "Flag", order: LevelArt.Things),
            burst,
        };
    }
}
