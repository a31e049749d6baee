using System.Numerics;

namespace Engine;

/// <summary>A surface of triangles. The screen keeps its own copy and takes a new one when <see cref="Changed"/> is called.</summary>
public sealed class Mesh : Thing
{
    public Vector3[] Corners { get; set; } = [];

    /// <summary>One a corner, or none for a surface without light.</summary>
    public Vector3[] Normals { get; set; } = [];

    /// <summary>Places in the texture from the bottom left, one a corner.</summary>
    public Vector2[] TexturePlaces { get; set; } = [];

    /// <summary>One a corner, or none for white.</summary>
    public Color[] Colors { get; set; } = [];

    /// <summary>Three corners a triangle, clockwise on the side that is seen.</summary>
    public int[] Triangles { get; set; } = [];

    public int Version { get; private set; }

    /// <summary>What the screen keeps for this mesh.</summary>
    public object? ScreenHandle { get; set; }

    public void Changed() => Version++;

    /// <summary>Normals from the triangles, smooth where they share corners.</summary>
    public void RecalculateNormals()
    {
        Normals = new Vector3[Corners.Length];
        for (var i = 0; i + 2 < Triangles.Length; i += 3)
        {
            var (a, b, c) = (Triangles[i], Triangles[i + 1], Triangles[i + 2]);
            var normal = Vector3.Cross(Corners[b] - Corners[a], Corners[c] - Corners[a]);
            Normals[a] += normal;
            Normals[b] += normal;
            Normals[c] += normal;
        }
        for (var i = 0; i < Normals.Length; i++)
            Normals[i] = Normals[i] == Vector3.Zero ? Vector3.UnitY : Vector3.Normalize(Normals[i]);
    }
}
