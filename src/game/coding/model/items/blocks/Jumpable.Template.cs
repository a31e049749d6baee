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
            LevelArt.Picture("hopper", "Hopper", order: LevelArt.Things),
        };
}
