using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>Pale seeds where a shooter will send its own, so that danger is seen before it hurts.</summary>
public sealed class SeedTrail : PlayStateItem
{
    const float Paleness = 0.35f;

    // In cells.
    const float FirstSeed = 1;
    const float Distance = 0.5f;

    [Authored]
    SceneObject? _trail;

    /// <summary>Not at its creation: things that come later may be in the way.</summary>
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

    /// <summary>Up to what stops seeds, or out of the grid.</summary>
    float LengthOfWay(Vector3 direction)
    {
        var hits = new List<Hit>();
        World.Physics.Ray(Object.Position, direction, hits);
        var obstacle = hits.FindIndex(static hit => !hit.Collider.IsTrigger);
        return obstacle < 0 ? _gridManager!.Collumns : hits[obstacle].Distance / _gridManager!.CellHeight;
    }
}
