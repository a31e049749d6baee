using Zorvane.Racing;

namespace Bake.Tracks;

enum RoadKind
{
    Road,
    Start,
    Finish,
    Ramp,
    Bridge,
    Jump,
}

/// <summary>A road piece as it is in every world. Its name is also that of its 3D template.</summary>
/// <param name="Open">The open sides, as letters of <see cref="SideLetters"/>. A slope rises to the last one.</param>
sealed record RoadShape(string Name, RoadKind Kind, string Open, int Width = 1)
{
    const string SideLetters = "LURD";

    static readonly string[] _bends = ["LU", "UR", "RD", "DL"];
    static readonly string[] _slopes = ["LR", "RL", "DU", "UD"];

    public static IReadOnlyList<RoadShape> All { get; } =
    [
        new("Start", RoadKind.Start, "R"),
        new("Finish", RoadKind.Finish, "L"),
        .. "URD".Select(side => new RoadShape($"Finish{side}", RoadKind.Finish, $"{side}")),
        new("RoadH", RoadKind.Road, "LR"),
        new("RoadV", RoadKind.Road, "UD"),
        .. _bends.Select(open => new RoadShape("Corner" + open, RoadKind.Road, open)),
        new("Cross", RoadKind.Road, SideLetters),
        new("Road3", RoadKind.Road, "LR", Width: 3),
        .. _slopes.Select(open => new RoadShape($"Ramp{open[1]}", RoadKind.Ramp, open)),
        new("BridgeH", RoadKind.Bridge, "LR"),
        new("BridgeV", RoadKind.Bridge, "UD"),
        .. _bends.Select(open => new RoadShape("Bridge" + open, RoadKind.Bridge, open)),
        .. _slopes.Select(open => new RoadShape($"Jump{open[1]}", RoadKind.Jump, open)),
    ];

    public int[] OpenSides => [.. Open.Select(letter => SideLetters.IndexOf(letter, StringComparison.Ordinal))];

    public int[] Direction => ForEachSide(side => OpenSides.Contains(side) ? 1 : 0);

    public float[] Height =>
        ForEachSide(side =>
            Kind switch
            {
                RoadKind.Bridge => 1,
                RoadKind.Ramp when side == OpenSides[^1] => 1,
                RoadKind.Jump when side == OpenSides[^1] => 0.5f,
                _ => 0,
            }
        );

    T[] ForEachSide<T>(Func<int, T> value) =>
        [.. Enumerable.Range(0, Width * TrackPieceData.Sides).Select(i => value(i % TrackPieceData.Sides))];
}
