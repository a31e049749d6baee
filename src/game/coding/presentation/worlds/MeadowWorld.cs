using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>The tutorial's world: grassy ground before hills and an open sky.</summary>
sealed class MeadowWorld()
    : CountryWorld(
        "meadow",
        "Meadow",
        (GridManager.SharedBundle, "world"),
        ["Tree", "OldTree", "FarTree", "Bush", "Flower", "Fence", "Rocks"]
    )
{
    protected override void Register(AddTemplate add)
    {
        base.Register(add);
        add("Mill", Mill);
        add(nameof(ItemType.EndFlag), Exit);
    }

    /// <summary>Template for the exit, which stands on a cloud where it has no ground.</summary>
    static SceneObject Exit()
    {
        var exit = ExitFlag.Template();
        exit.Add(
            new SceneObject("footing", new Vector3(-0.16f, -0.42f, 0), scale: 0.75f)
            {
                new CloudFooting(),
                LevelArt.SpriteObject("cloud", "Cloud", order: LevelArt.ItemOrder + 1),
            }
        );
        return exit;
    }

    protected override SceneObject Landscape() =>
        new("Landscape")
        {
            Clouds(),
            Land("HillsFar", 600, -97),
            Land("HillsNear", 300, -96),
            Land("Meadow", 100, -95),
        };

    SceneObject Clouds()
    {
        var clouds = Layer("Clouds", 800, -98);
        clouds.Add(new CloudDrift());
        return clouds;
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
}
