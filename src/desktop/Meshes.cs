using System.Runtime.InteropServices;
using Raylib_cs;
using Mesh = Engine.Mesh;

namespace Desktop;

/// <summary>Draws meshes. A mesh is uploaded when it is first drawn, and again after it has changed.</summary>
sealed unsafe class Meshes : IDisposable
{
    readonly GpuResources<Mesh, GpuMesh> _resources = new();

    sealed class GpuMesh : IGpuResource
    {
        public uint VertexArray;
        public uint VertexBuffer;
        public int Count;
        public int Version;

        public void Free()
        {
            Rlgl.UnloadVertexArray(VertexArray);
            Rlgl.UnloadVertexBuffer(VertexBuffer);
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    struct MeshVertex
    {
        public System.Numerics.Vector3 Position;
        public System.Numerics.Vector2 Uv;
        public System.Numerics.Vector3 Normal;
        public uint Color;
    }

    public void Draw(Mesh mesh)
    {
        if (mesh.BackendHandle is not GpuMesh gpuMesh)
            mesh.BackendHandle = gpuMesh = _resources.Add(mesh, new GpuMesh { Version = mesh.Version - 1 });
        if (gpuMesh.Version != mesh.Version)
            Upload(mesh, gpuMesh);
        Rlgl.EnableVertexArray(gpuMesh.VertexArray);
        Rlgl.DrawVertexArray(0, gpuMesh.Count);
    }

    // Vertices are repeated for each triangle, since the library's 16-bit indices can't address every mesh.
    static void Upload(Mesh mesh, GpuMesh gpuMesh)
    {
        if (gpuMesh.VertexArray != 0)
            gpuMesh.Free();
        gpuMesh.Version = mesh.Version;
        gpuMesh.Count = mesh.Triangles.Length;
        var vertices = new MeshVertex[mesh.Triangles.Length];
        for (var i = 0; i < vertices.Length; i++)
        {
            var index = mesh.Triangles[i];
            vertices[i].Position = mesh.Vertices[index];
            vertices[i].Uv = index < mesh.Uvs.Length ? mesh.Uvs[index] : default;
            vertices[i].Normal = index < mesh.Normals.Length ? mesh.Normals[index] : default;
            vertices[i].Color = index < mesh.Colors.Length ? mesh.Colors[index].Packed : uint.MaxValue;
        }
        gpuMesh.VertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(gpuMesh.VertexArray);
        fixed (MeshVertex* data = vertices)
            gpuMesh.VertexBuffer = Rlgl.LoadVertexBuffer(data, vertices.Length * sizeof(MeshVertex), false);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(MeshVertex), 0);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(MeshVertex), 12);
        Rlgl.SetVertexAttribute(2, 3, Rlgl.FLOAT, false, sizeof(MeshVertex), 20);
        Rlgl.SetVertexAttribute(3, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(MeshVertex), 32);
        for (var i = 0u; i < 4; i++)
            Rlgl.EnableVertexAttribute(i);
    }

    public void Sweep() => _resources.Sweep();

    public void Dispose() => _resources.Dispose();
}
