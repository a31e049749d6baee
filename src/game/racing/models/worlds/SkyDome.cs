/*
 * Builds the sky as one object round the middle of the world. A gradient sphere is the backdrop,
 * and the clouds, or in the snow theme the stars, moon and aurora, stand inside it at 0.75 to 0.95
 * of Radius, so that it does not hide them. PointAt turns angles in degrees into places for parts
 * and meshes alike. Grid turns a function of row and angle into the mesh of the gradient or the
 * aurora.
 */
using System.Numerics;
using static Zorvane.Racing.Paint;

namespace Zorvane.Racing;

/// <summary>The sky: a gradient with drifting clouds by day, and with moon, stars and aurora at dusk.</summary>
static class SkyDome
{
    public const float Radius = 700;

    const int Segments = 32;

    /// <summary>The elevation of each of a style's sky colours, in degrees. The chase camera sees up to about 17.</summary>
    static ReadOnlySpan<float> Elevations => [1.5f, 5, 10, 18, 40];

    public static SceneObject Create(RaceTheme theme)
    {
        var material = new Material
        {
            Shader = ToyLibrary.Current.Shader("sky"),
            DepthTest = true,
            Blending = Blending.Replace,
        };
        var gradient = Generated("Gradient", new LodMesh(_ => Gradient(theme), 1, 1), material, ToyRole.Sky);
        return new SceneObject("Sky").With(theme == RaceTheme.Snow ? [.. Dusk()] : [Clouds()]).With(gradient);
    }

    static SceneObject Generated(string name, LodMesh mesh, Material material, ToyRole role) =>
        new(name)
        {
            new LodMeshRenderer
            {
                Mesh = mesh,
                Material = material,
                SortingOrder = (int)role,
            },
        };

    /// <summary>
    /// Zero angles give a point along +z. The elevation is negated because a positive turn about x
    /// would tip +z downwards; an elevation of 90 is straight overhead.
    /// </summary>
    static Vector3 PointAt(float azimuth, float elevation, float distance) =>
        Vector3.Transform(Vector3.UnitZ * distance, Space.Rotation(new Vector3(-elevation, azimuth, 0)));

    /// <summary>Returns a part that faces the middle of the sky, where the track is.</summary>
    static SceneObject InSky(string name, Action<Pen> model, float azimuth, float elevation) =>
        Toy.Part(name, model, ToyRole.Sky, PointAt(azimuth, elevation, Radius * 0.75f)).Rotated(-elevation, azimuth, 0);

    static Mesh Gradient(RaceTheme theme)
    {
        var colors = Array.ConvertAll(ThemeStyle.Of(theme).SkyColors, Color.Hex);
        // The rows at -20 and 90 carry the sky on below and above the style's colours, and the
        // clamp repeats the end colours there: with five colours, rows 0 to 6 take colours 0, 0,
        // 1, 2, 3, 4 and 4. Elevations and SkyColors should stay equal in length.
        float[] elevations = [-20, .. Elevations, 90];
        return Grid(
            elevations.Length - 1,
            Segments,
            (row, u) => (PointAt(u * 360, elevations[row], Radius), colors[Math.Clamp(row - 1, 0, colors.Length - 1)])
        );
    }

    /// <summary>
    /// Whole numbers of waves (7, 17 and 4) let the band meet itself where u = 1 joins u = 0. The
    /// 17 waves need the extra columns: 128 give each about 7.5, while 32 would give fewer than 2.
    /// </summary>
    static Mesh Aurora() =>
        Grid(
            1,
            Segments * 4,
            (row, u) =>
            {
                var hem = 9 + 2.2f * MathF.Sin(u * MathF.Tau * 7) + MathF.Sin(u * MathF.Tau * 17);
                var strength = Math.Clamp(0.55f + 0.7f * MathF.Sin(u * MathF.Tau * 4 + 1), 0, 0.9f);
                return (PointAt(u * 360, hem + row * 11, Radius * 0.9f), Color.Hex("#7DF2D8").WithAlpha(strength));
            }
        );

    /// <summary>Builds a band from a function of the row and of the fraction of the way round.</summary>
    static Mesh Grid(int rows, int columns, Func<int, float, (Vector3 Position, Color Color)> vertex)
    {
        // A row has one vertex more than it has columns, since the seam needs both u = 0 and u =
        // 1. The triangles skip that last vertex, which has no cell beyond it, and the top row.
        // With 2 columns, vertex 0 gives 0, 3, 4 and 0, 4, 1.
        var stride = columns + 1;
        var cells = Enumerable
            .Range(0, (rows + 1) * stride)
            .Select(i => (Row: i / stride, U: (float)(i % stride) / columns))
            .ToArray();
        var vertices = Array.ConvertAll(cells, cell => vertex(cell.Row, cell.U));
        return new Mesh
        {
            Vertices = Array.ConvertAll(vertices, each => each.Position),
            Colors = Array.ConvertAll(vertices, each => each.Color),
            Uvs = Array.ConvertAll(cells, cell => new Vector2(cell.U, (float)cell.Row / rows)),
            Triangles =
            [
                .. Enumerable
                    .Range(0, rows * stride)
                    .Where(i => i % stride < columns)
                    .SelectMany(i => new[] { i, i + stride, i + stride + 1, i, i + stride + 1, i + 1 }),
            ],
        };
    }

    static SceneObject Clouds()
    {
        const int count = 14;
        var clouds = new SceneObject("Clouds") { new IdleMotion { Spin = new Vector3(0, 0.35f, 0) } };
        // The remainders scatter height and size without a random source: i = 3 gives 95 degrees
        // round, 7.5 + 6 = 13.5 up and a scale of 0.7 + 2 * 0.09 = 0.88. Heights stay between 7.5
        // and 13.5, within the chase camera's view.
        for (var i = 0; i < count; i++)
            clouds.Add(
                InSky("Cloud", Cloud, 360 * (i + 0.7f) / count, 7.5f + i * 37 % 7).Scaled(0.7f + i * 17 % 7 * 0.09f)
            );
        return clouds;
    }

    static void Cloud(Pen pen)
    {
        pen = pen.Scale(16, 16, 6);
        foreach (
            var (x, y, radius) in new[] { (-1.5, 0, 0.62), (-0.7, 0.45, 0.85), (0.35, 0.65, 1.05), (1.4, 0.1, 0.72) }
        )
            pen.At(x, y, 0).Ball(White, radius);
        pen.At(0, -0.2, -0.3).Box(White, 1.8, 0.45, 0.8, 0.7);
        pen.At(-0.05, 0.55, -1.3).Curl(White.Shaded, 0, 0.42, 0.06);
    }

    static IEnumerable<SceneObject> Dusk()
    {
        yield return Toy.Part("Stars", Stars, ToyRole.Sky);
        yield return InSky("Moon", Moon, 112, 12.5f).With(Toy.Glow(Cream, 130, alpha: 0.35f));
        var glow = new Material { Shader = ToyLibrary.Current.Shader("aurora") };
        yield return Generated("Aurora", new LodMesh(_ => Aurora(), 1, 1), glow, ToyRole.Shadow);
    }

    static void Moon(Pen pen) =>
        pen.Rotate(0, 0, -25)
            .Tube(Cream.Flat, (-9, 20, 0, 0.6), (8, 19, 0, 4), (18, 0, 0, 8.5), (8, -19, 0, 4), (-9, -20, 0, 0.6));

    static void Stars(Pen pen)
    {
        // The fixed seed gives the same stars on each build. Each star takes two draws, size and
        // then elevation, so another draw in the loop would move the stars after it.
        var random = new Random(3);
        for (var i = 0; i < 150; i++)
        {
            var size = 1.2 + random.NextDouble() * 1.6;
            var star = pen.Rotate(-8 - random.NextDouble() * 30, i * 137.5, 0)
                .At(0, 0, Radius * 0.95)
                .Rotate(-90, 0, 0);
            star.Rotate(0, 45, 0).Tile(Cream, size * 0.6, size * 0.6);
            if (i % 4 != 0)
                continue;
            star.Tile(Cream, size * 2, size * 0.22);
            star.Tile(Cream, size * 0.22, size * 2);
        }
    }
}
