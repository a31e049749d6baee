/*
 * Builds the object tree of a breakable crate. The root carries the collider and the behaviours,
 * while the picture, straps and splinters are children that the Destructable refers to.
 */
using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class Destructable
{
    /// <summary>How far straps are apart, in cells.</summary>
    const float StrapDistance = 0.29f;

    /// <summary>A crate that breaks under so many blows: it has a strap for each, if there are several.</summary>
    internal static SceneObject Crate(int health)
    {
        var picture = LevelArt.Picture("crate", "Crate", order: LevelArt.Things);
        picture.Add(new TimeRewinder());
        var splinters = LevelEffects.Splinters();
        // ObjectToDestroy is the child picture, not the root that holds the collider and this
        // block.
        var block = new Destructable
        {
            Health = health,
            ObjectToDestroy = picture,
            DestroyVFX = splinters.Get<BaseVFX>(),
            BaseSFX = { Sounds.SndSmash1, Sounds.SndSmash2, Sounds.SndSmash3 },
        };
        var crate = new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndCollide4 } },
            block,
            picture,
        };
        // With a health of 1 the loop adds nothing, so straps appear only from 2 upwards.
        for (var i = 0; i < health && health > 1; i++)
        {
            // Centres the straps on the crate, lowest first: a health of 3 gives heights of -0.29,
            // 0 and 0.29.
            var at = new Vector3(0, ((health - 1) / 2f - i) * -StrapDistance, 0);
            var strap = LevelArt.Picture($"strap{i + 1}", "Strap", at, LevelArt.Things + 1);
            strap.Add(new TimeRewinder());
            block.ListOfObjectsToDestroy.Add(strap);
            crate.Add(strap);
        }
        crate.Add(splinters);
        return crate;
    }
}
