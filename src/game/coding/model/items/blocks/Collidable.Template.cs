namespace Zorvane.Core.Items;

partial class Collidable
{
    /// <summary>Template for ground and walls: a solid block that actors can stand on and collide with.</summary>
    internal static SceneObject Block(Sprite? sprite, int order = LevelArt.GroundOrder)
    {
        var item = new GameItem();
        var block = new SceneObject
        {
            item,
            new Collidable { BaseSFX = { Sounds.SndCollide1, Sounds.SndCollide2 } },
            LevelArt.SpriteObject("picture", sprite, order: order),
        };
        item.SetCollidersForMesh();
        return block;
    }

    internal static SceneObject Spikes() =>
        new()
        {
            new BoxCollider(),
            new CollidableFromAllSides { BaseSFX = { Sounds.SndCollide3 } },
            LevelArt.SpriteObject("picture", "Spikes", order: LevelArt.ItemOrder),
        };
}
