using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A vertex of a quad, in world space.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector3 position, Vector2 uv, uint color)
{
    public Vector3 Position = position;

    /// <summary>Texture coordinates, with the origin at the bottom left.</summary>
    public Vector2 Uv = uv;

    /// <summary>The vertex colour, in the format of <see cref="Color.Packed"/>.</summary>
    public uint Color = color;
}

/// <summary>A batch of quads that share a material, texture and clip region, or a single mesh.</summary>
public struct DrawCall
{
    public Material Material;
    public Texture? Texture;
    public ClipRegion? ClipRegion;

    /// <summary>Index of the call's first quad in <see cref="DrawList.Vertices"/>, at four vertices per quad.</summary>
    public int FirstQuad;
    public int QuadCount;

    /// <summary>
    /// If set, the call draws this mesh with <see cref="ToWorld"/> and <see cref="Tint"/> instead of quads.
    /// </summary>
    public Mesh? Mesh;
    public Matrix4x4 ToWorld;
    public Color Tint;
}

/// <summary>The range of draw calls that belongs to one camera.</summary>
public struct DrawPass
{
    public Camera Camera;
    public Matrix4x4 ViewProjection;
    public int FirstCall;
    public int CallCount;
}

/// <summary>
/// Everything that the render backend needs to render one frame. The same instance is reused for every frame.
/// </summary>
public sealed class DrawList
{
    public Vertex[] Vertices = new Vertex[4096];
    public int VertexCount;
    public readonly List<DrawPass> Passes = [];
    public readonly List<DrawCall> Calls = [];

    /// <summary>The number of triangles in all calls.</summary>
    public int TriangleCount => Calls.Sum(call => call.Mesh?.Triangles.Length / 3 ?? call.QuadCount * 2);

    public void Clear()
    {
        VertexCount = 0;
        Passes.Clear();
        Calls.Clear();
    }
}
