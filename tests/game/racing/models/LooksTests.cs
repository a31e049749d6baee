using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class LooksTests : IDisposable
{
    /// <summary>From a cell's centre towards its sides, in the order of a piece's directions.</summary>
    static readonly Vector3[] _sides = [-Vector3.UnitX, Vector3.UnitZ, Vector3.UnitX, -Vector3.UnitZ];

    readonly GameWorld _game = new();

    public static TheoryData<RaceTheme> Themes => [.. Enum.GetValues<RaceTheme>()];

    public void Dispose() => _game.Dispose();

    static IEnumerable<TrackPieceData> PiecesOf(RaceTheme theme) =>
        Bake
            .Tracks.PieceSet.OfWorld(Path.Combine(TestPaths.Repository, "assets"), theme.ToString().ToLowerInvariant())
            .Pieces;

    static List<Vector3[]> Triangles(SceneObject look, int level) =>
        [
            .. look.GetAllInChildren<LodMeshRenderer>()
                .Where(part => !part.Name.StartsWith("Door", StringComparison.Ordinal))
                .SelectMany(part =>
                    part.Mesh![level]
                        .Triangles.Select(i => part.Object.PointToWorld(part.Mesh[level].Vertices[i]))
                        .Chunk(3)
                ),
        ];

    /// <summary>Returns the height of the highest front face below a point.</summary>
    static float HeightBelow(List<Vector3[]> triangles, Vector3 point)
    {
        var highest = float.NegativeInfinity;
        foreach (var t in triangles)
        {
            var (a, b, c) = (Area(t[1], t[2]), Area(t[2], t[0]), Area(t[0], t[1]));
            var height = (a * t[0].Y + b * t[1].Y + c * t[2].Y) / (a + b + c);
            if (a >= 0 && b >= 0 && c >= 0 && height < point.Y)
                highest = MathF.Max(highest, height);
        }
        return highest;

        float Area(Vector3 from, Vector3 to) => Vector3.Cross(from - point, to - point).Y;
    }

    [Theory]
    [MemberData(nameof(Themes))]
    public void The_road_is_where_its_definition_says_and_nothing_stands_on_it(RaceTheme theme)
    {
        var roads = PiecesOf(theme).Where(piece => piece.TrackType == TrackType.Road && piece.TemplateName is not null);
        foreach (var piece in roads.DistinctBy(piece => piece.TemplateName))
        {
            var triangles = Triangles(TrackLooks.Piece(theme, piece.TemplateName!)!, level: 3);
            for (var side = 0; side < _sides.Length; side++)
            {
                var expected = piece.HeightAt(side) * RoadShape.DeckHeight;
                var across = _sides[(side + 1) % 4] * (RoadShape.HalfWidth - 0.1f);
                var edge = _sides[side] * 4.98f + Vector3.UnitY * (expected + 3);
                if (piece.IsOpen(side))
                    foreach (var lane in new[] { -1, 0.01f, 1 })
                        Assert.True(
                            MathF.Abs(HeightBelow(triangles, edge + across * lane) - expected) < 0.05f,
                            $"{piece.Name}: side {side}, lane {lane}"
                        );
            }
        }
    }

    [Theory]
    [MemberData(nameof(Themes))]
    public void Every_worlds_scenery_has_a_look_here_that_keeps_off_the_neighbouring_roads(RaceTheme theme)
    {
        // A neighbour's wall begins this far beyond the cell's edge.
        const float verge = 1.3f;
        var pieces = Enum.GetValues<RaceTheme>()
            .SelectMany(PiecesOf)
            .Where(piece => piece.TrackType == TrackType.Scenery);
        foreach (var piece in pieces.DistinctBy(piece => piece.Name))
        {
            foreach (var border in piece.BorderTemplateNames ?? [])
                Assert.NotEmpty(Triangles(TrackLooks.Piece(theme, border)!, level: 3));
            if (piece.BorderTemplateNames is not null)
                continue;
            var half = new Vector3(piece.GridTilesWidth, 100, piece.GridTilesHeight) * RoadShape.CellSize / 2;
            var middle = new Vector3(half.X - 5, 0, 5 - half.Z);
            var look = _game.World.Add(TrackLooks.Piece(theme, piece.TemplateName!)!);
            _game.Frames(1);
            var points = Triangles(look, level: 3).SelectMany(t => t);
            var overhang = points.Select(point => Vector3.Abs(point - middle) - half).Max(by => MathF.Max(by.X, by.Z));
            Assert.True(overhang < verge, $"{piece.Name} overhangs its cells by {overhang}");
        }
    }

    [Fact]
    public void An_effect_colour_covers_one_copy_of_a_vehicle_with_a_driver_who_sits_down_later()
    {
        var template = VehicleLooks.Create(VehicleKind.Car, 0.375f);
        var (car, other) = (template.Copy(), template.Copy());
        var look = car.Require<VehicleLook>();
        look.Seat.Add(DriverLooks.Create("Sorvel"));
        _game.Frames(1);

        look.Material.Set("_FXColor", Color.White);

        Assert.All(car.GetAllInChildren<LodMeshRenderer>(), part => Assert.Equal(1, StrengthOn(part)));
        Assert.All(other.GetAllInChildren<LodMeshRenderer>(), part => Assert.Equal(0, StrengthOn(part)));
        static float StrengthOn(Drawable part) => part.Material!.GetColor("_FXColor").A;
    }

    [Fact]
    public void Looks_of_the_same_kind_share_their_meshes()
    {
        static IEnumerable<LodMesh?> Meshes()
        {
            var all = new SceneObject();
            foreach (var theme in Enum.GetValues<RaceTheme>())
                all.With([.. TrackLooks.PieceNames.Select(name => TrackLooks.Piece(theme, name)!)])
                    .With(TrackLooks.Surroundings(theme), ItemLooks.Objective(theme), ItemLooks.Loose(theme, 1));
            all.With([.. Enum.GetValues<VehicleKind>().Select(kind => VehicleLooks.Create(kind, 0))]);
            all.With([.. DriverLooks.Names.Select(DriverLooks.Create)]);
            return all.GetAllInChildren<LodMeshRenderer>()
                .Select(part => part.Mesh)
                .Where(mesh => mesh!.LevelCount > 1);
        }

        Assert.Empty(Meshes().Except(Meshes()));
    }
}
