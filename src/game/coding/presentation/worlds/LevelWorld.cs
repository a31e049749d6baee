using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// The templates of one level world, such as the meadow: ground, backdrops and decorations. Each world is a bundle
/// with the atlas "backdrop" (one sprite per layer) and the atlas "scenery" (decorations).
/// </summary>
public sealed class LevelWorld
{
    /// <summary>Camera distance at which one world unit appears as one UI unit.</summary>
    const float CameraDistance = 1522;

    /// <summary>Backdrop sprites are stored at 60% of their displayed size.</summary>
    const float BackdropScale = 1 / 0.6f;

    /// <summary>Width of the sky and the deep ground in world units; more than the widest window shows.</summary>
    const float Width = 2600;

    /// <summary>Z position of the foreground plants, in front of the grid.</summary>
    const float NearDistance = -160;

    /// <summary>Sorting order of decorations: in front of the backdrop, behind the ground and items.</summary>
    const int DecorationOrder = -50;

    /// <summary>The bundle names of all level worlds.</summary>
    public static readonly IReadOnlyList<string> Names = ["meadow", "orchard"];

    static readonly GridManager _grid = new();

    readonly string _bundle;

    /// <summary>The bundle and atlas that hold the ground sprites.</summary>
    readonly (string Bundle, string Atlas) _ground;

    LevelWorld(string bundle, (string Bundle, string Atlas) ground) => (_bundle, _ground) = (bundle, ground);

    public static void Register(World world)
    {
        var meadow = new LevelWorld("meadow", (GridManager.SharedBundle, "world"));
        meadow.Register(world, "Meadow", ["Tree", "OldTree", "Bush", "Flower", "Fence", "Rocks"]);
        world.Templates.Add("meadow", "Mill", meadow.Mill);
        new LevelWorld("orchard", ("orchard", "ground")).Register(
            world,
            "Orchard",
            ["AppleTree", "OldAppleTree", "Bush", "Basket", "Ladder", "Apple", "Beehive"]
        );
    }

    void Register(World world, string backdrop, string[] decorations)
    {
        void Add(string name, Func<SceneObject> build) => world.Templates.Add(_bundle, name, build);

        Add("Ground", () => Ground("Grass1", "Grass3", "Grass2"));
        Add("Earth", () => Ground("Earth1", "Earth2"));
        Add(backdrop + "Morning", () => Backdrop("SkyMorning"));
        Add(backdrop + "Day", () => Backdrop("Sky"));
        Add(backdrop + "Evening", () => Backdrop("SkyEvening"));
        foreach (var name in decorations)
            Add(name, () => new SceneObject { new GameItem(), Scenery(name) });
    }

    SceneObject Scenery(string sprite, Vector3 at = default) =>
        LevelArt.SpriteObject("picture", LevelArt.Sprite(sprite, _bundle, "scenery"), at, DecorationOrder);

    /// <summary>Template for a windmill with slowly rotating sails.</summary>
    SceneObject Mill() =>
        new()
        {
            new GameItem(),
            Scenery("Mill"),
            new SceneObject("sails", at: new Vector3(0, 0.88f, 0))
            {
                new RotateConstantOnAxis { RotationSpeed = -24, RotateOnZAxis = true },
                Scenery("MillSails"),
            },
        };

    Sprite? GroundSprite(string name) => LevelArt.Sprite(name, _ground.Bundle, _ground.Atlas);

    /// <summary>Template for a solid ground cell, which picks one of the sprites by its position.</summary>
    SceneObject Ground(params string[] sprites)
    {
        var picture = LevelArt.SpriteObject("picture", GroundSprite(sprites[0]), order: LevelArt.GroundOrder);
        picture.Add(new SpriteByCell { Sprites = [.. sprites.Select(GroundSprite)] });
        return new SceneObject
        {
            new BoxCollider { Size = Vector3.One },
            new GameItem(),
            new Collidable(),
            picture,
        };
    }

    /// <summary>Template for a backdrop of parallax layers: more distant layers scroll more slowly.</summary>
    SceneObject Backdrop(string sky) =>
        new()
        {
            new GameBackground(),
            Layer(sky, 900, -99, new Vector2(Width, 522)),
            Clouds(),
            Land("HillsFar", 600, -97),
            Land("HillsNear", 300, -96),
            Land("Meadow", 100, -95),
            Underground(),
            new SceneObject("Near", at: new Vector3(0, 0, NearDistance), scale: 1 + NearDistance / CameraDistance)
            {
                new ForegroundPlants
                {
                    Blade = LevelArt.Sprite("NearBlade"),
                    Leaf = LevelArt.Sprite("NearLeaf"),
                    Fern = LevelArt.Sprite("NearFern"),
                    SortingOrder = LevelArt.GroundOrder - 1,
                },
            },
        };

    SceneObject Clouds()
    {
        var clouds = Layer("Clouds", 800, -98);
        clouds.Add(new CloudDrift());
        return clouds;
    }

    /// <summary>Creates a landscape layer with a mirrored copy on each side, for very wide windows.</summary>
    SceneObject Land(string sprite, float distance, int order)
    {
        var land = Layer(sprite, distance, order);
        var picture = land.Require<SpriteRenderer>();
        // The copies overlap slightly, so that the sky doesn't show through the seam.
        var width = picture.Bounds.Width - 1;
        foreach (var x in (float[])[-width, width])
            land.Add(
                new SceneObject("Beyond", at: new Vector3(x, 0, 0))
                {
                    new SpriteRenderer
                    {
                        Sprite = picture.Sprite,
                        SortingOrder = order,
                        FlipX = true,
                    },
                }
            );
        return land;
    }

    SceneObject Layer(string sprite, float distance, int order, Vector2? size = null) =>
        new(sprite, at: new Vector3(0, 0, distance), scale: BackdropScale * (1 + distance / CameraDistance))
        {
            new SpriteRenderer
            {
                Sprite = LevelArt.Sprite(sprite, _bundle, "backdrop"),
                SortingOrder = order,
                Size = size,
            },
        };

    /// <summary>Creates the pits that show through gaps in the ground, and the slope below the grid.</summary>
    SceneObject Underground()
    {
        var underground = new SceneObject("Hollow")
        {
            Land("Front", 0, -94),
            new SceneObject("Deep", at: new Vector3(0, -470, 0))
            {
                new SpriteRenderer
                {
                    Sprite = LevelArt.Sprite("Deep", _bundle, "backdrop"),
                    SortingOrder = -94,
                    Size = new Vector2(Width, 800),
                },
            },
        };
        for (var x = 0; x < _grid.Collumns; x++)
        {
            var position = new Vector3(
                _grid.StartX + (x + 0.5f) * _grid.CellHeight,
                _grid.StartY + _grid.CellHeight / 2,
                0
            );
            underground.Add(
                new SceneObject("Pit", position)
                {
                    new SpriteRenderer { Sprite = GroundSprite("Pit"), SortingOrder = -93 },
                }
            );
        }
        return underground;
    }
}
