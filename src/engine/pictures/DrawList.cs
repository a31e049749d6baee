using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A corner of something drawn, already at its place in the world.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector3 position, Vector2 texturePlace, uint color)
{
    public Vector3 Position = position;

    /// <summary>From the bottom left of the texture.</summary>
    public Vector2 TexturePlace = texturePlace;

    /// <summary>See <see cref="Color.Packed"/>.</summary>
    public uint Color = color;
}

/// <summary>Quads, or one mesh, that share a look.</summary>
public struct DrawCall
{
    public Material Material;
    public Texture? Texture;
    public Clip? Clip;

    /// <summary>Number of the first quad of four vertices, and how many follow.</summary>
    public int FirstQuad;
    public int QuadCount;

    /// <summary>When set, this is drawn instead of quads, at its place and with its tint.</summary>
    public Mesh? Mesh;
    public Matrix4x4 ToWorld;
    public Color Tint;
}

/// <summary>What one camera sees, in the order in which it is drawn.</summary>
public struct DrawPass
{
    public Camera Camera;
    public Matrix4x4 ViewProjection;
    public int FirstCall;
    public int CallCount;
}

/// <summary>A whole picture as the world hands it to the screen. Reused from picture to picture.</summary>
public sealed class DrawList
{
    public Vertex[] Vertices = new Vertex[4096];
    public int VertexCount;
    public readonly List<DrawPass> Passes = [];
    public readonly List<DrawCall> Calls = [];

    public void Clear()
    {
        VertexCount = 0;
        Passes.Clear();
        Calls.Clear();
    }
}
