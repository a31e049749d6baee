using System.Numerics;

namespace Zorvane.Core.Items;

partial class Vacuum
{
    /// <summary>Template for the vacuum, which is solid like a block.</summary>
    internal static SceneObject Template()
    {
        var puffs = LevelEffects.Puffs();
        puffs.LocalPosition = new Vector3(0, 0.9f, 0);
        return new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndClang2 } },
            new Vacuum
            {
                VacuumUpAnimationTrigger = "Gulp",
                VacuumUpVFX = puffs.Get<BaseVFX>(),
                BaseSFX = { Sounds.GrabberDown },
            },
            LevelArt.OneShotAnimator("Gulp", Gulp()),
            // The pivot is at the bottom, so that the body stretches upwards.
            new SceneObject("body", at: new Vector3(0, -0.5f, 0))
            {
                LevelArt.SpriteObject("picture", "Vacuum", new Vector3(0, 0.5f, 0), LevelArt.ItemOrder),
                puffs,
            },
        };
    }

    static AnimationClip Gulp() =>
        new()
        {
            Name = "Gulp",
            Length = 0.8f,
            Tracks =
            {
                ["body"] = new ClipTrack
                {
                    Stretch = [new(0, 1), new(0.2f, 1.16f), new(0.38f, 0.84f), new(0.55f, 1.07f), new(0.8f, 1)],
                },
            },
        };
}
