using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;
using Mesh = Engine.Mesh;

namespace Desktop;

/// <summary>The graphics card's copies of meshes, kept like those of textures.</summary>
sealed unsafe class Meshes : IDisposable
{
    readonly Copies<Mesh, Copy> _copies = new();

    sealed class Copy : ICopy
    {
        public uint Array;
        public uint Corners;
        public int Count;
        public int Version;

        public void Free()
        {
            Rlgl.UnloadVertexArray(Array);
            Rlgl.UnloadVertexBuffer(Corners);
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    struct Corner
    {
        public System.Numerics.Vector3 Position;
        public System.Numerics.Vector2 TexturePlace;
        public System.Numerics.Vector3 Normal;
        public uint Color;
    }

    public void Draw(Mesh mesh)
    {
        if (mesh.BackendHandle is not Copy copy)
            mesh.BackendHandle = copy = _copies.Add(mesh, new Copy { Version = mesh.Version - 1 });
        if (copy.Version != mesh.Version)
            Upload(mesh, copy);
        Rlgl.EnableVertexArray(copy.Array);
        Rlgl.DrawVertexArray(0, copy.Count);
    }

    // Each triangle brings its own corners: meshes here are small, and may have more than 16 bits can number.
    static void Upload(Mesh mesh, Copy copy)
    {
        if (copy.Array != 0)
            copy.Free();
        copy.Version = mesh.Version;
        copy.Count = mesh.Triangles.Length;
        var corners = new Corner[mesh.Triangles.Length];
        for (var i = 0; i < corners.Length; i++)
        {
            var at = mesh.Triangles[i];
            corners[i].Position = mesh.Vertices[at];
            corners[i].TexturePlace = at < mesh.Uvs.Length ? mesh.Uvs[at] : default;
            corners[i].Normal = at < mesh.Normals.Length ? mesh.Normals[at] : default;
            corners[i].Color = at < mesh.Colors.Length ? mesh.Colors[at].Packed : uint.MaxValue;
        }
        copy.Array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(copy.Array);
        fixed (Corner* data = corners)
            copy.Corners = Rlgl.LoadVertexBuffer(data, corners.Length * sizeof(Corner), false);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(Corner), 0);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(Corner), 12);
        Rlgl.SetVertexAttribute(2, 3, Rlgl.FLOAT, false, sizeof(Corner), 20);
        Rlgl.SetVertexAttribute(3, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(Corner), 32);
        for (var i = 0u; i < 4; i++)
            Rlgl.EnableVertexAttribute(i);
    }

    public void Sweep() => _copies.Sweep();

    public void Dispose() => _copies.Dispose();
}
