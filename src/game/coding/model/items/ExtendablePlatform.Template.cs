using System.Numerics;

namespace Zorvane.Core.Items;

partial class ExtendablePlatform
{
    const int LowestTop = 1;
    const int HighestTop = 3;

    /// <summary>A lift in the ground, whose plate goes up to two cells above it.</summary>
    /// <param name="size">How high it is at first: 1 is level with the ground.</param>
    internal static SceneObject Template(int size)
    {
        var plate = new ExtendablePlatformAnimatedSection { StartingStep = size - LowestTop };
        for (var top = LowestTop; top <= HighestTop; top++)
            plate.Steps.Add(new Vector3(0, top - 1, 0));
        return new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndCollide1 } },
            new ExtendablePlatform
            {
                StartSize = size,
                MinSize = LowestTop,
                MaxSize = HighestTop,
                Sections = { plate },
                BaseSFX = { Sounds.machinery_01 },
            },
            LevelArt.Picture("hollow", "Pit", order: LevelArt.Hollows),
            new SceneObject("plate", at: plate.Steps[plate.StartingStep])
            {
                plate,
                LevelArt.Picture("picture", "Lift", order: LevelArt.Things),
            },
        };
    }
}
