using System.Numerics;

namespace Engine;

/// <summary>
/// An indexed triangle mesh. The render backend keeps a copy, so call <see cref="MarkChanged"/> after changing the
/// data.
/// </summary>
public sealed class Mesh : EngineObject
{
    BoundingSphere? _bounds;

    public Vector3[] Vertices
    {
        get;
        set => (field, _bounds) = (value, null);
    } = [];

    public BoundingSphere Bounds => _bounds ??= BoundingSphere.Around(Vertices);

    /// <summary>One normal per vertex, or empty for an unlit mesh.</summary>
    public Vector3[] Normals { get; set; } = [];

    /// <summary>Texture coordinates, one per vertex, with the origin at the bottom left.</summary>
    public Vector2[] Uvs { get; set; } = [];

    /// <summary>One colour per vertex, or empty for white.</summary>
    public Color[] Colors { get; set; } = [];

    /// <summary>Vertex indices, three per triangle. Front faces wind clockwise.</summary>
    public int[] Triangles { get; set; } = [];

    public int Version { get; private set; }

    /// <summary>The render backend's GPU resource for this mesh.</summary>
    public object? BackendHandle { get; set; }

    /// <summary>Makes the render backend upload the mesh again before it is next drawn.</summary>
    public void MarkChanged() => (Version, _bounds) = (Version + 1, null);

    /// <summary>Computes smooth vertex normals by averaging the normals of adjacent triangles.</summary>
    public void RecalculateNormals()
    {
        Normals = new Vector3[Vertices.Length];
        for (var i = 0; i + 2 < Triangles.Length; i += 3)
        {
            var (a, b, c) = (Triangles[i], Triangles[i + 1], Triangles[i + 2]);
            var normal = Vector3.Cross(Vertices[b] - Vertices[a], Vertices[c] - Vertices[a]);
            Normals[a] += normal;
            Normals[b] += normal;
            Normals[c] += normal;
        }
        for (var i = 0; i < Normals.Length; i++)
            Normals[i] = Normals[i] == Vector3.Zero ? Vector3.UnitY : Vector3.Normalize(Normals[i]);
    }
}
