/*
 * Builds the magnet block, whose waves are both a child picture and the MagneticEffectTarget that
 * the Magnetic works on.
 */
namespace Zorvane.Core.Items;

partial class Magnetic
{
    internal static SceneObject Template()
    {
        // Sorted one step below the block, so the block covers the waves where they overlap.
        var waves = LevelArt.Picture(
            "waves",
            "MagnetWaves",
            order: LevelArt.Things - 1,
            material: new Material { Shader = LevelArt.Shader("clip") }
        );
        return new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndClang3 } },
            new Magnetic { MagneticEffectTarget = waves, BaseSFX = { Sounds.SndMagnet1 } },
            new Actors.TimeRewinder(),
            LevelArt.Picture("block", "MagnetBlock", order: LevelArt.Things),
            waves,
        };
    }
}
