using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>Pale seeds where a shooter will send its own, so that danger is seen before it hurts.</summary>
public sealed class SeedTrail : PlayStateItem
{
    const float Paleness = 0.35f;

    /// <summary>From one to the next, in cells.</summary>
    const float Distance = 0.5f;

    /// <summary>Not before all things of the section are there, as some are in the way.</summary>
    public override void Reset()
    {
        if (_gridManager is null || Object.Find("trail") is not null)
            return;
        var fireable = Object.Get<Fireable>()!;
        var direction = new Vector3(-fireable.MoveX, -fireable.MoveY, 0);
        var hits = new List<Hit>();
        World.Physics.Ray(Object.Position, direction, hits);
        var end = hits.Find(static hit => !hit.Collider.IsTrigger).Collider is null
            ? _gridManager.Collumns
            : hits.Find(static hit => !hit.Collider.IsTrigger).Distance / _gridManager.CellHeight;
        var trail = new SceneObject("trail");
        for (var way = 2 * Distance; way < end; way += Distance)
        {
            var seed = LevelArt.Picture("seed", "Seed", Vector3.Normalize(direction) * way, LevelArt.Things - 4);
            seed.LocalRotation = Object.Find("seed/picture")!.LocalRotation;
            seed.Get<SpriteRenderer>()!.Color = Color.White.WithAlpha(Paleness);
            trail.Add(seed);
        }
        Object.Add(trail);
    }
}
