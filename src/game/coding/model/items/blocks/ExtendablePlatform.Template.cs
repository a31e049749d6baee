using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class ExtendablePlatform
{
    // Range of the lift's height in cells, from the bottom of its own cell to its plate.
    const int MinHeight = 1;
    const int MaxHeight = 3;

    /// <summary>Template for a lift in the ground, whose plate can rise by up to two cells.</summary>
    /// <param name="size">Initial height in cells; 1 is level with the ground.</param>
    internal static SceneObject Template(int size)
    {
        var platform = new ExtendablePlatform
        {
            StartSize = size,
            MinSize = MinHeight,
            MaxSize = MaxHeight,
            BaseSFX = { Sounds.machinery_01 },
        };
        var lift = new SceneObject
        {
            new BoxCollider { Center = new Vector3(0, (size - 1) / 2f, 0), Size = new Vector3(1, size, 1) },
            new Collidable { BaseSFX = { Sounds.SndCollide5 } },
            platform,
        };
        // The mast's segments follow the plate out of the ground one after another.
        for (var below = 0; below < MaxHeight; below++)
        {
            var section = new ExtendablePlatformAnimatedSection { StartingStep = size - MinHeight };
            for (var top = MinHeight; top <= MaxHeight; top++)
                section.Steps.Add(new Vector3(0, Math.Max(0, top - 1 - below), 0));
            platform.Sections.Add(section);
            var piece = new SceneObject(below == 0 ? "plate" : "mast", at: section.Steps[section.StartingStep])
            {
                section,
                new TimeRewinder(),
                LevelArt.SpriteObject("mast", "LiftMast", order: LevelArt.ItemOrder - 1),
            };
            lift.Add(piece);
            if (below > 0)
                continue;
            var sparks = LevelEffects.Spark();
            platform.FailVFX = sparks.Get<BaseVFX>();
            piece.Add(LevelArt.SpriteObject("picture", "Lift", order: LevelArt.ItemOrder));
            piece.Add(sparks);
        }
        return lift;
    }
}
