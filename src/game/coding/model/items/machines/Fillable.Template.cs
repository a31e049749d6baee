namespace Zorvane.Core.Items;

partial class Fillable
{
    /// <summary>Template for a tank that takes <paramref name="limit"/> zaps, with one lamp for each.</summary>
    internal static SceneObject Template(int limit)
    {
        var filling = LevelArt.Filling("TankFill");
        var tank = new Fillable { FillLimit = limit, MaterialToAnimate = filling };
        var tree = new SceneObject
        {
            new BoxCollider(),
            new Collidable { BaseSFX = { Sounds.SndClang2 } },
            tank,
            LevelArt.Picture("back", "TankBack", order: LevelArt.Things - 2),
            LevelArt.Picture("fill", "TankFill", order: LevelArt.Things - 1, material: filling),
            LevelArt.Picture("tank", "Tank", order: LevelArt.Things),
        };
        FillLevel.AddLamps(tree, tank.ObjectsToEnable, limit);
        return tree;
    }
}
