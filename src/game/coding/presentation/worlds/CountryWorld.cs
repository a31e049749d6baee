using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>Base class of the meadow and the orchard: side-on worlds with blocks of ground, at three times of day.</summary>
/// <param name="backdrop">The start of the backdrops' names.</param>
/// <param name="ground">The bundle and atlas that hold the ground and the foreground plants.</param>
abstract class CountryWorld(string bundle, string backdrop, (string Bundle, string Atlas) ground, string[] decorations)
    : LevelWorld(bundle)
{
    /// <summary>Z position of the foreground plants, in front of the grid.</summary>
    const float NearDistance = -160;

    static readonly GridManager _grid = new();

    /// <summary>Sorting order of the ropes on which blocks hang.</summary>
    protected virtual int RopeOrder => DecorationOrder - 1;

    protected override void Register(AddTemplate add)
    {
        add("Ground", () => Ground("Grass1", "Grass3", "Grass2"));
        add("Earth", () => Ground("Earth1", "Earth2"));
        add("Stone", () => Hanging(GroundSprite("Stone"), -0.3f, 0.3f));
        add("Log", () => Hanging(LevelArt.Sprite("Log"), -0.1f, 1.1f));
        add("LaserPost", HangingLaserPost);
        add(backdrop + "Morning", () => Backdrop("SkyMorning"));
        add(backdrop + "Day", () => Backdrop("Sky"));
        add(backdrop + "Evening", () => Backdrop("SkyEvening"));
        foreach (var name in decorations)
            add(name, () => Decoration(name));
    }

    /// <summary>Creates the layers between the sky and the grid, with sorting orders from -98 to -95.</summary>
    protected abstract SceneObject Landscape();

    protected Sprite? GroundSprite(string name) => LevelArt.Sprite(name, ground.Bundle, ground.Atlas);

    /// <summary>Template for a block that hangs on ropes, at these X offsets in cells, if it has nothing firm below.</summary>
    SceneObject Hanging(Sprite? sprite, params float[] ropes)
    {
        var block = Collidable.Block(sprite);
        block.Add(Ropes(ropes));
        return block;
    }

    SceneObject HangingLaserPost()
    {
        var gate = LazerGate.Template();
        // A broken post takes its ropes with it. The post is scaled to its sprite, and ropes are measured in cells.
        gate.Require("post").Add(new SceneObject("ropes", scale: LevelArt.CellSize) { Ropes(-0.2f, 0.2f) });
        return gate;
    }

    HangingRopes Ropes(params float[] offsets) =>
        new()
        {
            Rope = LevelArt.Sprite("Rope"),
            Offsets = offsets,
            SortingOrder = RopeOrder,
        };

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
            Landscape(),
            Underground(),
            Perch(304, -6),
            new SceneObject("Near", at: new Vector3(0, 0, NearDistance), scale: 1 + NearDistance / CameraDistance)
            {
                new ForegroundPlants
                {
                    Blade = GroundSprite("NearBlade"),
                    Leaf = GroundSprite("NearLeaf"),
                    Fern = GroundSprite("NearFern"),
                    SortingOrder = LevelArt.GroundOrder - 1,
                },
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
