namespace Zorvane.Core.Items;

partial class Destructable
{
    /// <summary>A crate that one blow breaks.</summary>
    internal static SceneObject Crate() =>
        new()
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndCollide4 } },
            new Destructable { BaseSFX = { Sounds.SndSmash1, Sounds.SndSmash2 } },
            LevelArt.Picture("crate", "Crate", order: LevelArt.Things),
        };
}
