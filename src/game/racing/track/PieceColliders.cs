using System.Numerics;
using static Zorvane.Racing.RoadShape;

namespace Zorvane.Racing;

/// <summary>Builds the walls and floors of track pieces from their open sides and heights.</summary>
static class PieceColliders
{
    const float HalfCell = CellSize / 2;
    const float WallThickness = 1;

    // Far higher than the rails that are drawn, so that no jump or knock throws a car off the road.
    const float WallBottom = -1;
    const float WallTop = 12;

    const float SlabThickness = 0.5f;
    const float SlabWidth = 8;
    const int SlabsPerSlope = 8;

    /// <summary>Returns the world direction from a cell's centre to a side: 0 left, 1 up, 2 right, 3 down.</summary>
    public static Vector3 Towards(int side) =>
        side switch
        {
            0 => -Vector3.UnitX,
            1 => Vector3.UnitZ,
            2 => Vector3.UnitX,
            _ => -Vector3.UnitZ,
        };

    /// <summary>Builds the ground under a grid and its border.</summary>
    public static SceneObject Ground(int width, int height) =>
        Box(
            "Floor",
            RaceLayers.Road,
            new Vector3(width - 1, 0, 1 - height) * HalfCell,
            Vector3.UnitZ,
            new((width + 4) * CellSize, 2, (height + 4) * CellSize),
            centerHeight: -1
        );

    /// <summary>Builds the colliders of all of a piece's cells, relative to the centre of its anchor cell.</summary>
    public static IEnumerable<SceneObject> Of(TrackPieceData piece)
    {
        foreach (var (x, y) in piece.Footprint(0, 0))
        foreach (var part in OfCell(piece.CellAt(x, y)))
        {
            part.LocalPosition += new Vector3(x, 0, -y) * CellSize;
            yield return part;
        }
    }

    static IEnumerable<SceneObject> OfCell(TrackPieceData cell) =>
        Enumerable.Range(0, TrackPieceData.Sides).Where(cell.IsOpen).OrderBy(cell.HeightAt).ToArray() switch
        {
            // Opponents don't avoid a "WallBarier": they park at the finish instead of turning back.
            [var open] => DeadEnd(Towards(open), cell.IsEndTile ? "WallBarier" : "Wall"),
            [var low, var high] when low % 2 == high % 2 => Straight(
                Towards(high),
                cell.HeightAt(low),
                cell.HeightAt(high)
            ),
            [var one, var other] => Bend(Towards(one), Towards(other), cell.HeightAt(one) * DeckHeight),
            [_, _, _, _] => Crossroad(),
            _ => [],
        };

    static IEnumerable<SceneObject> DeadEnd(Vector3 open, string endName)
    {
        var (middle, across) = (-open * EndWallDistance, Across(open) * SlabWidth / 2);
        return [.. SideWalls(open, 0), Wall(middle - across, middle + across, -open, endName)];
    }

    static IEnumerable<SceneObject> Straight(Vector3 upwards, float lowLevel, float highLevel)
    {
        var floors = (highLevel - lowLevel) switch
        {
            0 when lowLevel == 0 => [],
            0 => [Deck(upwards, lowLevel * DeckHeight, SlabWidth)],
            < 1 => Slope(upwards, JumpProfile).Append(JumpSupport(upwards)),
            _ => Slope(upwards, RampProfile),
        };
        return floors.Concat(SideWalls(upwards, (lowLevel + highLevel) / 2 * DeckHeight));
    }

    static IEnumerable<SceneObject> Slope(Vector3 upwards, Func<float, float> profile)
    {
        Vector3 At(float u) => upwards * (u - 0.5f) * CellSize + Vector3.UnitY * profile(u);

        for (var i = 0f; i < SlabsPerSlope; i++)
            yield return Slab(At(i / SlabsPerSlope), At((i + 1) / SlabsPerSlope), SlabWidth);
    }

    /// <summary>Closes the gap under a jump's lip.</summary>
    static SceneObject JumpSupport(Vector3 upwards)
    {
        var size = new Vector3(SlabWidth, 1.7f, 0.5f);
        return Box("Floor", RaceLayers.Road, upwards * (HalfCell - size.Z / 2), upwards, size, size.Y / 2);
    }

    static IEnumerable<SceneObject> Bend(Vector3 one, Vector3 other, float height)
    {
        var corner = (one + other) * HalfCell + Vector3.UnitY * height;

        Vector3 Outwards(float turn) => -one * float.CosPi(turn / 2) - other * float.SinPi(turn / 2);

        IEnumerable<SceneObject> Arc(float offset, float chords)
        {
            for (var i = 0; i < chords; i++)
                yield return Wall(
                    corner + Outwards(i / chords) * (BendRadius + offset),
                    corner + Outwards((i + 1) / chords) * (BendRadius + offset),
                    Outwards((i + 0.5f) / chords) * MathF.Sign(offset)
                );
        }

        var walls = Arc(HalfWidth, 8).Concat(Arc(-HalfWidth, 4));
        return height > 0 ? walls.Append(Deck(one, height, CellSize)) : walls;
    }

    static IEnumerable<SceneObject> Crossroad()
    {
        for (var side = 0; side < TrackPieceData.Sides; side++)
        {
            var arm = Towards(side);
            var across = Across(arm);
            foreach (var outwards in (Vector3[])[across, -across])
                yield return Wall((arm + outwards) * HalfWidth, arm * HalfCell + outwards * HalfWidth, outwards);
            yield return Wall((arm - across) * HalfWidth, (arm + across) * HalfWidth, arm)
                .OnLayer(arm.X == 0 ? RaceLayers.GateX : RaceLayers.GateZ);
        }
    }

    static IEnumerable<SceneObject> SideWalls(Vector3 along, float height)
    {
        foreach (var outwards in (Vector3[])[Across(along), -Across(along)])
        {
            var middle = outwards * HalfWidth + Vector3.UnitY * height;
            yield return Wall(middle - along * HalfCell, middle + along * HalfCell, outwards);
        }
    }

    static Vector3 Across(Vector3 along) => Vector3.Cross(Vector3.UnitY, along);

    /// <summary>Builds a wall whose inner face joins two points. Its origin is its middle, at their height.</summary>
    static SceneObject Wall(Vector3 from, Vector3 to, Vector3 outwards, string name = "Wall") =>
        Box(
            name,
            RaceLayers.Walls,
            (from + to + outwards * WallThickness) / 2,
            to - from,
            new(WallThickness, WallTop - WallBottom, Vector3.Distance(from, to)),
            centerHeight: (WallTop + WallBottom) / 2 - from.Y
        );

    static SceneObject Deck(Vector3 along, float height, float width) =>
        Slab(Vector3.UnitY * height - along * HalfCell, Vector3.UnitY * height + along * HalfCell, width);

    /// <summary>Builds a slab of road whose top joins two points.</summary>
    static SceneObject Slab(Vector3 from, Vector3 to, float width) =>
        Box(
            "Floor",
            RaceLayers.Road,
            (from + to) / 2,
            to - from,
            // Slabs overlap a little, so that no ray slips through a seam.
            new(width, SlabThickness, Vector3.Distance(from, to) + 0.002f),
            centerHeight: -SlabThickness / 2
        );

    static SceneObject Box(string name, int layer, Vector3 at, Vector3 forward, Vector3 size, float centerHeight)
    {
        var box = new SceneObject(name, at)
        {
            new BoxCollider { Size = size, Center = new(0, centerHeight, 0) },
        };
        box.LocalRotation = Space.LookRotation(forward);
        return box.OnLayer(layer);
    }
}
