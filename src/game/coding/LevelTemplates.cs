using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>All that levels can hold, by bundle and name. Their files name things so.</summary>
public static class LevelTemplates
{
    public static void Register(World world)
    {
        void Add(string name, Func<SceneObject> build) => world.Templates.Add(GridManager.SharedBundle, name, build);

        LevelWorld.Register(world);
        Add("Stone", () => Block("Stone"));
    }

    /// <summary>Fills a cell; one can stand on it and run into it.</summary>
    static SceneObject Block(string sprite) =>
        new()
        {
            new BoxCollider { Size = Vector3.One },
            new GameItem(),
            new Collidable(),
            LevelArt.Picture("picture", sprite),
        };
}
