/*
 * Builds the object tree for a zap-filled tank, in which the Fillable and the fill sprite are
 * given the same material.
 */
namespace Zorvane.Core.Items;

partial class Fillable
{
    /// <summary>Template for a tank that takes <paramref name="limit"/> zaps, with one lamp for each.</summary>
    internal static SceneObject Template(int limit)
    {
        var filling = LevelArt.FillMaterial("TankFill");
        var tank = new Fillable { FillLimit = limit, MaterialToAnimate = filling };
        var tree = new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndClang2 } },
            tank,
            LevelArt.SpriteObject("back", "TankBack", order: LevelArt.ItemOrder - 2),
            LevelArt.SpriteObject("fill", "TankFill", order: LevelArt.ItemOrder - 1, material: filling),
            LevelArt.SpriteObject("tank", "Tank", order: LevelArt.ItemOrder),
        };
        // Fills the list that the tank component already holds, so the lamps light with its fills.
        // A limit above 4 would index past the lamp layouts.
        FillLevel.AddLamps(tree, tank.ObjectsToEnable, limit);
        return tree;
    }
}
