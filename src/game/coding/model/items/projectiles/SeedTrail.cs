using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>Shows a shooter's line of fire as a trail of translucent seeds, to warn the player.</summary>
public sealed class SeedTrail : PlayStateItem
{
    const float Paleness = 0.35f;

    // Distance of the first seed from the shooter, and between seeds, in cells.
    const float FirstSeed = 1;
    const float Distance = 0.5f;

    [Authored]
    SceneObject? _trail;

    /// <summary>
    /// Builds the trail on the first reset, because obstacles may not be active yet during OnCreated.
    /// </summary>
    public override void Reset()
    {
        var shooter = Object.Get<Fireable>()!;
        if (_trail is not null || _gridManager is null || shooter is { MoveX: 0, MoveY: 0 })
            return;
        var direction = Vector3.Normalize(new Vector3(-shooter.MoveX, -shooter.MoveY, 0));
        var turn = Object.Find("seed/picture")!.LocalRotation;
        var length = LengthOfWay(direction);
        _trail = new SceneObject("trail");
        for (var way = FirstSeed; way < length; way += Distance)
        {
            var seed = LevelArt.Picture("seed", "Seed", direction * way, LevelArt.Things - 4);
            seed.LocalRotation = turn;
            seed.Get<SpriteRenderer>()!.Color = Color.White.WithAlpha(Paleness);
            _trail.Add(seed);
        }
        Object.Add(_trail);
    }

    /// <summary>
    /// Returns the distance in cells to the first solid object, or the grid's width if there is none.
    /// </summary>
    float LengthOfWay(Vector3 direction)
    {
        var hits = new List<Hit>();
        World.Physics.Ray(Object.Position, direction, hits);
        var obstacle = hits.FindIndex(static hit => !hit.Collider.IsTrigger);
        return obstacle < 0 ? _gridManager!.Collumns : hits[obstacle].Distance / _gridManager!.CellHeight;
    }
}
