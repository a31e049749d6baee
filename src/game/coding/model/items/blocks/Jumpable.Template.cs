/*
 * Assembles a hopper object around a Jumpable left at its defaults, so it jumps one cell high
 * about every second.
 */
namespace Zorvane.Core.Items;

partial class Jumpable
{
    internal static SceneObject Template() =>
        new()
        {
            new BoxCollider(),
            new CollidableFromAllSides { BaseSFX = { Sounds.SndCollide3 } },
            new Jumpable(),
            new Actors.TimeRewinder(),
            LevelArt.SpriteObject("hopper", "Hopper", order: LevelArt.ItemOrder),
        };
}
