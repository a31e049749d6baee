using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Collects the surfaces of a model into one mesh for the toy shader. A vertex's colour is its paint's base tone, its
/// alpha is the width of its ink, and its UV holds the shadow and highlight tones as two numbers of 24 bits.
/// </summary>
sealed class ToyMeshBuilder
{
    const float WeldDistanceSquared = 1e-9f;

    readonly List<Vector3> _vertices = [];
    readonly List<Vector3> _normals = [];
    readonly List<Vector2> _tones = [];
    readonly List<Color> _colors = [];
    readonly List<int> _triangles = [];

    /// <summary>Adds a closed, smooth surface through a grid of points, given row by row.</summary>
    /// <param name="stripeWidth">The number of columns after which the two paints alternate.</param>
    public void AddSolid(Vector3[] grid, int columns, Paint paint, Paint stripePaint, int stripeWidth, float ink)
    {
        var faces = Triangulate(grid, columns);
        // The sign of the volume tells the outside, so neither point order nor mirroring can invert a shape.
        if (faces.Sum(face => Vector3.Dot(face.Normal(grid), grid[face.A] - grid[0])) < 0)
            faces = faces.ConvertAll(face => face.Flipped);
        var normals = SmoothNormals(grid, faces);
        Append(grid, normals, faces.Where(face => face.Column / stripeWidth % 2 == 0), paint, 0);
        Append(grid, normals, faces.Where(face => face.Column / stripeWidth % 2 == 1), stripePaint, 0);
        // Ink is the same surface inside out, which the shader inflates.
        if (ink > 0)
            Append(grid, normals, faces.Select(face => face.Flipped), Paint.Night, ink);
    }

    /// <summary>Adds an open surface in one tone that is seen only from the side that a direction points to.</summary>
    public void AddSheet(Vector3[] grid, int columns, Paint paint, Vector3 front)
    {
        var faces = Triangulate(grid, columns);
        if (faces.Sum(face => Vector3.Dot(face.Normal(grid), front)) < 0)
            faces = faces.ConvertAll(face => face.Flipped);
        Append(grid, SmoothNormals(grid, faces), faces, paint.Flat, 0);
    }

    public Mesh ToMesh() =>
        new()
        {
            Vertices = [.. _vertices],
            Normals = [.. _normals],
            Uvs = [.. _tones],
            Colors = [.. _colors],
            Triangles = [.. _triangles],
        };

    static List<Face> Triangulate(Vector3[] grid, int columns)
    {
        var welded = Weld(grid, columns);
        var faces = new List<Face>(grid.Length * 2);
        for (var i = 0; i + columns < grid.Length; i++)
        {
            if (i % columns == columns - 1)
                continue;
            Add(welded[i], welded[i + columns], welded[i + columns + 1], i % columns);
            Add(welded[i], welded[i + columns + 1], welded[i + 1], i % columns);
        }
        return faces;

        void Add(int a, int b, int c, int column)
        {
            if (a != b && b != c && c != a)
                faces.Add(new Face(a, b, c, column));
        }
    }

    /// <summary>Maps each point to the first that coincides with it, which closes seams and poles.</summary>
    static int[] Weld(Vector3[] grid, int columns)
    {
        var welded = new int[grid.Length];
        for (var i = 0; i < grid.Length; i++)
        {
            var column = i % columns;
            welded[i] = i;
            foreach (var earlier in (ReadOnlySpan<int>)[i - column, column, i - columns])
                if (
                    earlier >= 0
                    && earlier < i
                    && Vector3.DistanceSquared(grid[i], grid[earlier]) < WeldDistanceSquared
                )
                {
                    welded[i] = welded[earlier];
                    break;
                }
        }
        return welded;
    }

    static Vector3[] SmoothNormals(Vector3[] grid, List<Face> faces)
    {
        var normals = new Vector3[grid.Length];
        foreach (var face in faces)
        {
            var normal = face.Normal(grid);
            var ab = Vector3.DistanceSquared(grid[face.A], grid[face.B]) + WeldDistanceSquared;
            var bc = Vector3.DistanceSquared(grid[face.B], grid[face.C]) + WeldDistanceSquared;
            var ca = Vector3.DistanceSquared(grid[face.C], grid[face.A]) + WeldDistanceSquared;
            // With these weights a sphere's normals are exact, however uneven its triangles.
            normals[face.A] += normal / (ab * ca);
            normals[face.B] += normal / (ab * bc);
            normals[face.C] += normal / (bc * ca);
        }
        return normals;
    }

    void Append(Vector3[] grid, Vector3[] normals, IEnumerable<Face> faces, Paint paint, float ink)
    {
        var tones = new Vector2(paint.Shadow.Packed & 0xFFFFFF, paint.Light.Packed & 0xFFFFFF);
        var indices = new int?[grid.Length];
        foreach (var face in faces)
        foreach (var point in (ReadOnlySpan<int>)[face.A, face.B, face.C])
        {
            if (indices[point] is null)
            {
                indices[point] = _vertices.Count;
                _vertices.Add(grid[point]);
                _normals.Add(normals[point] == Vector3.Zero ? Vector3.UnitY : Vector3.Normalize(normals[point]));
                _tones.Add(tones);
                _colors.Add(paint.Base.WithAlpha(ink));
            }
            _triangles.Add(indices[point]!.Value);
        }
    }

    readonly record struct Face(int A, int B, int C, int Column)
    {
        public Face Flipped => new(A, C, B, Column);

        public Vector3 Normal(Vector3[] grid) => Vector3.Cross(grid[B] - grid[A], grid[C] - grid[A]);
    }
}
