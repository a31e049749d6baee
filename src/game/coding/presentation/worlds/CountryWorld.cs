using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>A side-on world of grassy ground before hills and sky: the meadow and the orchard.</summary>
/// <param name="backdrop">The start of the backdrops' names.</param>
/// <param name="ground">The bundle and atlas that hold the ground sprites.</param>
sealed class CountryWorld(string bundle, string backdrop, (string Bundle, string Atlas) ground, string[] decorations)
    : LevelWorld(bundle)
{
    /// <summary>Z position of the foreground plants, in front of the grid.</summary>
    const float NearDistance = -160;

    public static readonly CountryWorld Meadow = new(
        "meadow",
        "Meadow",
        (GridManager.SharedBundle, "world"),
        ["Tree", "OldTree", "Bush", "Flower", "Fence", "Rocks"]
    );

    public static readonly CountryWorld Orchard = new(
        "orchard",
        "Orchard",
        ("orchard", "ground"),
        ["AppleTree", "OldAppleTree", "Bush", "Basket", "Ladder", "Apple", "Beehive"]
    );

    static readonly GridManager _grid = new();

    protected override void Register(AddTemplate add)
    {
        add("Ground", () => Ground("Grass1", "Grass3", "Grass2"));
        add("Earth", () => Ground("Earth1", "Earth2"));
        add(backdrop + "Morning", () => Backdrop("SkyMorning"));
        add(backdrop + "Day", () => Backdrop("Sky"));
        add(backdrop + "Evening", () => Backdrop("SkyEvening"));
        foreach (var name in decorations)
            add(name, () => Decoration(name));
        if (this == Meadow)
            add("Mill", Mill);
    }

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

    Sprite? GroundSprite(string name) => LevelArt.Sprite(name, ground.Bundle, ground.Atlas);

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
            Perch(304, -6),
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
                    Sprite = LevelArt.Sprite("Deep", Bundle, "backdrop"),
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
