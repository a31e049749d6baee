using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// An orchard in autumn: brick terraces under fallen leaves, and a roof of boughs from which blocks hang on ropes.
/// </summary>
sealed class OrchardWorld()
    : CountryWorld(
        "orchard",
        "Orchard",
        ("orchard", "ground"),
        ["AppleTree", "OldAppleTree", "Bush", "Basket", "Ladder", "Apple", "Beehive"]
    )
{
    const int CanopyOrder = -95;

    /// <summary>World Y just below the top edge of the sprite "Canopy". Plain leaves fill tall windows above it.</summary>
    const float CanopyTop = 336;

    /// <summary>The ropes end behind the canopy.</summary>
    protected override int RopeOrder => CanopyOrder - 1;

    protected override void Register(AddTemplate add)
    {
        base.Register(add);
        add(nameof(Vacuum), HummingVacuum);
    }

    static SceneObject HummingVacuum()
    {
        var vacuum = GameItem.Placeable(Vacuum.Template());
        vacuum.Require<Vacuum>().VacuumIdleSFX = "VacuumHum";
        return vacuum;
    }

    protected override SceneObject Landscape() =>
        new("Landscape")
        {
            Land("Hills", 600, -98),
            Land("Rows", 250, -97),
            new SceneObject("FallingLeaves")
            {
                new FallingLeaves { Leaf = GroundSprite("Leaf"), SortingOrder = -96 },
            },
            Land("Canopy", 0, CanopyOrder),
            new SceneObject("Leaves", at: new Vector3(0, CanopyTop + 400, 0))
            {
                new SpriteRenderer
                {
                    Sprite = LevelArt.Sprite("Leaves", Bundle, "backdrop"),
                    SortingOrder = CanopyOrder,
                    Size = new Vector2(Width, 800),
                },
            },
        };
}
