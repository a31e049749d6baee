/*
 * Builds the object tree for a mixing bowl and the stir animation that its fills trigger. Template
 * hands the material, the effects and the trigger names to the component, then places the same
 * material and effect objects in the tree. On each Execute, a fill that leaves the bowl non-empty
 * plays the plop and triggers a stir, while one fill too many plays the splash and empties it.
 */
using System.Numerics;

namespace Zorvane.Core.Items;

partial class FillableFromInstruction
{
    /// <summary>
    /// The track is keyed by the name of the whisk object, so renaming either one alone breaks the
    /// match.
    /// </summary>
    static readonly AnimationClip _stir = new()
    {
        Name = "Stir",
        Length = 0.7f,
        Tracks =
        {
            ["whisk"] = new ClipTrack
            {
                X =
                [
                    new(0, 0),
                    new(0.1f, -0.14f),
                    new(0.25f, 0.14f),
                    new(0.4f, -0.14f),
                    new(0.55f, 0.14f),
                    new(0.7f, 0),
                ],
            },
        },
    };

    /// <summary>Template for a mixing bowl that takes <paramref name="limit"/> fills, with one lamp for each.</summary>
    internal static SceneObject Template(int limit)
    {
        var filling = LevelArt.FillMaterial("MixerFill");
        var (plop, splash) = (Sound("plop", Sounds.SndSplat1), Sound("splash", Sounds.SndSplat4));
        var mixer = new FillableFromInstruction
        {
            FillLimit = limit,
            MaterialToAnimate = filling,
            FillFX = { plop.Require<BaseVFX>() },
            OverfillFX = splash.Get<BaseVFX>(),
        };
        // Execute reads the trigger at index Amount - 1, so each fill needs its own entry: with a
        // limit of 3, the third fill reads index 2.
        for (var i = 0; i < limit; i++)
            mixer.AnimationClipsToPlay.Add("Stir");
        var tree = new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndClang3 } },
            mixer,
            new SceneObject("machine")
            {
                LevelArt.OneShotAnimator("Stir", _stir),
                new SceneObject("whisk")
                {
                    LevelArt.SpriteObject(
                        "picture",
                        "MixerWhisk",
                        new Vector3(-0.05f, 0.02f, 0),
                        LevelArt.ItemOrder - 2
                    ),
                },
            },
            LevelArt.SpriteObject("fill", "MixerFill", order: LevelArt.ItemOrder - 1, material: filling),
            LevelArt.SpriteObject("mixer", "Mixer", order: LevelArt.ItemOrder),
            plop,
            splash,
        };
        FillLevel.AddLamps(tree, mixer.ObjectsToEnable, limit);
        return tree;
    }

    static SceneObject Sound(string name, string sound) =>
        new(name, active: false)
        {
            new SpriteAnimationVFX { Length = 0.5f, BaseSFX = { sound } },
        };
}
