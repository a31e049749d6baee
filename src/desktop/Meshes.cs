using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;
using Mesh = Engine.Mesh;

namespace Desktop;

/// <summary>The graphics card's copies of meshes, kept like those of textures.</summary>
sealed unsafe class Meshes : IDisposable
{
    readonly List<Copy> _copies = [];
    int _next;

    sealed class Copy(Mesh owner)
    {
        public readonly WeakReference<Mesh> Owner = new(owner);
        public uint Array;
        public uint Corners;
        public int Count;
        public int Version;

        public bool IsNeeded => Owner.TryGetTarget(out var owner) && owner.Exists();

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
        if (mesh.ScreenHandle is not Copy copy)
        {
            mesh.ScreenHandle = copy = new Copy(mesh) { Version = mesh.Version - 1 };
            _copies.Add(copy);
        }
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
            corners[i].Position = mesh.Corners[at];
            corners[i].TexturePlace = at < mesh.TexturePlaces.Length ? mesh.TexturePlaces[at] : default;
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

    public void Sweep()
    {
        for (var i = 0; i < 8 && _copies.Count > 0; i++)
        {
            _next = (_next + 1) % _copies.Count;
            if (_copies[_next].IsNeeded)
                continue;
            _copies[_next].Free();
            _copies[_next] = _copies[^1];
            _copies.RemoveAt(_copies.Count - 1);
        }
    }

    public void Dispose()
    {
        foreach (var copy in _copies)
            copy.Free();
        _copies.Clear();
    }
}
