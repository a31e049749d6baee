/*
 * Builds one post of a laser gate, together with its beam and splinters. The beam starts inactive,
 * and LazerGate activates it on Reset only if this post has found a partner and is the one that
 * draws. Breaking either post then turns it off again.
 */
using Zorvane.Core.Actors;

namespace Zorvane.Core.Items;

partial class LazerGate
{
    /// <summary>Template for one post of a laser gate. One hit breaks it.</summary>
    internal static SceneObject Template()
    {
        var post = LevelArt.SpriteObject("post", "LaserPost", order: LevelArt.ItemOrder + 1);
        post.Add(new TimeRewinder());
        var splinters = LevelEffects.Splinters();
        // Shared by the gate and the beam object: LazerGate goes through this line's object to
        // scale the beam and switch it on or off.
        var beam = new LineRenderer { Texture = LevelArt.Texture("Beam"), SortingOrder = LevelArt.ItemOrder };
        return new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndCollide4 } },
            new Destructable
            {
                ObjectToDestroy = post,
                DestroyVFX = splinters.Get<BaseVFX>(),
                BaseSFX = { Sounds.SndSmash1, Sounds.SndSmash2 },
            },
            // Must come after the Collidable, whose Reset undoes the post's rotation.
            new LazerGate { LazerBeam = beam },
            post,
            new SceneObject("beam", active: false)
            {
                beam,
                new TimeRewinder(),
                new CollidableFromAllSides { BaseSFX = { Sounds.SndZap1 } },
            },
            splinters,
        };
    }
}
