using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class Destructable
{
    /// <summary>Distance between straps, in cells.</summary>
    const float StrapDistance = 0.29f;

    /// <summary>Plays when an actor collides with the crate.</summary>
    static readonly AnimationClip _wobble = new()
    {
        Length = 0.3f,
        Tracks = { [""] = new ClipTrack { X = [new(0, 0), new(0.06f, 0.06f), new(0.16f, -0.03f), new(0.3f, 0)] } },
    };

    /// <summary>
    /// Template for a crate that takes <paramref name="health"/> hits. With more than one, it has a strap per hit, and
    /// the first hit cracks it.
    /// </summary>
    internal static SceneObject Crate(int health)
    {
        var wobble = new ClipPlayer { Clips = { _wobble } };
        var crate = new SceneObject("crate")
        {
            wobble,
            new TimeRewinder(),
            LevelArt.SpriteObject(
                "picture",
                health > 1 ? "CrateCracked" : "Crate",
                order: LevelArt.ItemOrder - (health > 1 ? 1 : 0)
            ),
        };
        var splinters = LevelEffects.Splinters();
        var block = new Destructable
        {
            Health = health,
            ObjectToDestroy = crate,
            DestroyVFX = splinters.Get<BaseVFX>(),
            BaseSFX = { Sounds.SndSmash1, Sounds.SndSmash2, Sounds.SndSmash3 },
        };
        for (var i = 0; i < health && health > 1; i++)
        {
            var at = new Vector3(0, ((health - 1) / 2f - i) * -StrapDistance, 0);
            var strap = LevelArt.SpriteObject($"strap{i + 1}", "Strap", at, LevelArt.ItemOrder + 1);
            strap.Add(new TimeRewinder());
            // The last strap goes first, and takes the picture of the sound crate with it.
            if (i == health - 1)
                strap.Add(
                    new SceneObject("sound", at: at * -LevelArt.CellSize)
                    {
                        new SpriteRenderer { Sprite = LevelArt.Sprite("Crate"), SortingOrder = LevelArt.ItemOrder },
                    }
                );
            block.ListOfObjectsToDestroy.Add(strap);
            crate.Add(strap);
        }
        return new SceneObject
        {
            new BoxCollider(),
            new Collidable { CollisionAnimation = wobble, BaseSFX = { Sounds.SndCollide4 } },
            block,
            crate,
            splinters,
        };
    }
}
