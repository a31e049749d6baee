using System.Buffers;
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
        public uint IndexBuffer;
        public int Count;
        public int Version;

        public void Free()
        {
            Rlgl.UnloadVertexArray(VertexArray);
            Rlgl.UnloadVertexBuffer(VertexBuffer);
            if (IndexBuffer != 0)
                Rlgl.UnloadVertexBuffer(IndexBuffer);
            IndexBuffer = 0;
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

    public int Count => _resources.Count;

    public void Draw(Mesh mesh)
    {
        if (mesh.BackendHandle is not GpuMesh gpuMesh)
            mesh.BackendHandle = gpuMesh = _resources.Add(mesh, new GpuMesh { Version = mesh.Version - 1 });
        if (gpuMesh.Version != mesh.Version)
            Upload(mesh, gpuMesh);
        Rlgl.EnableVertexArray(gpuMesh.VertexArray);
        if (gpuMesh.IndexBuffer != 0)
            Rlgl.DrawVertexArrayElements(0, gpuMesh.Count, null);
        else
            Rlgl.DrawVertexArray(0, gpuMesh.Count);
    }

    static void Upload(Mesh mesh, GpuMesh gpuMesh)
    {
        if (gpuMesh.VertexArray != 0)
            gpuMesh.Free();
        gpuMesh.Version = mesh.Version;
        gpuMesh.Count = mesh.Triangles.Length;
        // The library's indices have 16 bits. A mesh with more vertices repeats them for each triangle instead.
        var isIndexed = mesh.Vertices.Length <= ushort.MaxValue + 1;
        var vertexCount = isIndexed ? mesh.Vertices.Length : gpuMesh.Count;
        // Pooled, because a level of detail may be uploaded in the middle of a race.
        var vertices = ArrayPool<MeshVertex>.Shared.Rent(vertexCount);
        for (var i = 0; i < vertexCount; i++)
        {
            var index = isIndexed ? i : mesh.Triangles[i];
            vertices[i].Position = mesh.Vertices[index];
            vertices[i].Uv = index < mesh.Uvs.Length ? mesh.Uvs[index] : default;
            vertices[i].Normal = index < mesh.Normals.Length ? mesh.Normals[index] : default;
            vertices[i].Color = index < mesh.Colors.Length ? mesh.Colors[index].Packed : uint.MaxValue;
        }
        gpuMesh.VertexArray = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(gpuMesh.VertexArray);
        fixed (MeshVertex* data = vertices)
            gpuMesh.VertexBuffer = Rlgl.LoadVertexBuffer(data, vertexCount * sizeof(MeshVertex), false);
        ArrayPool<MeshVertex>.Shared.Return(vertices);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(MeshVertex), 0);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(MeshVertex), 12);
        Rlgl.SetVertexAttribute(2, 3, Rlgl.FLOAT, false, sizeof(MeshVertex), 20);
        Rlgl.SetVertexAttribute(3, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(MeshVertex), 32);
        for (var i = 0u; i < 4; i++)
            Rlgl.EnableVertexAttribute(i);
        if (isIndexed)
            gpuMesh.IndexBuffer = UploadIndices(mesh.Triangles);
    }

    static uint UploadIndices(int[] triangles)
    {
        var indices = ArrayPool<ushort>.Shared.Rent(triangles.Length);
        for (var i = 0; i < triangles.Length; i++)
            indices[i] = (ushort)triangles[i];
        uint buffer;
        fixed (ushort* data = indices)
            buffer = Rlgl.LoadVertexBufferElement(data, triangles.Length * sizeof(ushort), false);
        ArrayPool<ushort>.Shared.Return(indices);
        return buffer;
    }

    public void Sweep() => _resources.Sweep();

    public void Dispose() => _resources.Dispose();
}
