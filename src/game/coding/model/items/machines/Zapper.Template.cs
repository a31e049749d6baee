/*
 * Builds a zapper with a looping rest animation and a short zap animation, both of which act on
 * the child named "picture". Execute plays the spark and sets the trigger named here.
 */
using System.Numerics;

namespace Zorvane.Core.Items;

partial class Zapper
{
    static readonly AnimationClip _hover = new()
    {
        Name = "Rest",
        Length = 2.4f,
        Loop = true,
        Tracks = { ["picture"] = new ClipTrack { Y = [new(0, -0.02f), new(1.2f, 0.02f)] } },
    };

    /// <summary>
    /// Stretch dips to 0.8, overshoots to 1.12 and ends at 1, so the picture is back at its normal
    /// size.
    /// </summary>
    static readonly AnimationClip _zap = new()
    {
        Name = "Zap",
        Length = 0.5f,
        Tracks =
        {
            ["picture"] = new ClipTrack
            {
                Stretch = [new(0, 1), new(0.08f, 0.8f), new(0.2f, 1.12f), new(0.35f, 0.96f), new(0.5f, 1)],
            },
        },
    };

    internal static SceneObject Template()
    {
        var spark = LevelEffects.Spark();
        // Sits below the centre because Execute casts its ray downwards.
        spark.LocalPosition = new Vector3(0, -0.5f, 0);
        return new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndClang2 } },
            new Zapper { ZapVFX = spark.Get<BaseVFX>(), AnimationTriggerOnZap = "Zap" },
            new SceneObject("machine")
            {
                LevelArt.OneShotAnimator("Zap", _hover, _zap),
                LevelArt.SpriteObject("picture", "Zapper", order: LevelArt.ItemOrder + 3),
            },
            spark,
        };
    }
}
