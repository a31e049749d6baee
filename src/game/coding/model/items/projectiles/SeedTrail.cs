using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>Shows a shooter's line of fire as a trail of translucent seeds, to warn the player.</summary>
public sealed class SeedTrail : PlayStateItem
{
    const float SeedAlpha = 0.35f;

    // Distance of the first seed from the shooter, and between seeds, in cells.
    const float FirstSeedDistance = 1;
    const float Spacing = 0.5f;

    /// <summary>The sprite of the shooter's seed, whose rotation the trail copies.</summary>
    public SceneObject SeedSprite = null!;

    [Authored]
    SceneObject? _trail;

    /// <summary>
    /// Builds the trail on the first reset, because obstacles may not be active yet during OnCreated.
    /// </summary>
    public override void Reset()
    {
        var shooter = Object.Require<Fireable>();
        if (_trail is not null || _gridManager is null || shooter is { MoveX: 0, MoveY: 0 })
            return;
        var direction = Vector3.Normalize(new Vector3(-shooter.MoveX, -shooter.MoveY, 0));
        var rotation = SeedSprite.LocalRotation;
        var length = PathLength(direction);
        _trail = new SceneObject("trail");
        for (var distance = FirstSeedDistance; distance < length; distance += Spacing)
        {
            var seed = LevelArt.SpriteObject("seed", "Seed", direction * distance, LevelArt.ItemOrder - 4);
            seed.LocalRotation = rotation;
            seed.Require<SpriteRenderer>().Color = Color.White.WithAlpha(SeedAlpha);
            _trail.Add(seed);
        }
        Object.Add(_trail);
    }

    /// <summary>
    /// Returns the distance in cells to the first solid object, or the grid's width if there is none.
    /// </summary>
    float PathLength(Vector3 direction)
    {
        var hits = new List<Hit>();
        World.Physics.Raycast(Object.Position, direction, hits);
        var obstacle = hits.FindIndex(static hit => !hit.Collider.IsTrigger);
        return obstacle < 0 ? _gridManager!.Collumns : hits[obstacle].Distance / _gridManager!.CellHeight;
    }
}
