using System.Buffers;
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using Mesh = Engine.Mesh;

namespace Desktop;

/// <summary>Draws meshes. A mesh is uploaded when it is first drawn, and again after it has changed.</summary>
sealed unsafe class Meshes(GL gl) : IDisposable
{
    readonly GpuResources<Mesh, GpuMesh> _resources = new(gl);

    sealed class GpuMesh : IGpuResource
    {
        public uint VertexArray;
        public uint VertexBuffer;
        public uint IndexBuffer;
        public int Count;
        public int Version;

        public void Free(GL gl)
        {
            gl.DeleteVertexArray(VertexArray);
            gl.DeleteBuffer(VertexBuffer);
            gl.DeleteBuffer(IndexBuffer);
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    struct MeshVertex
    {
        public Vector3 Position;
        public Vector2 Uv;
        public Vector3 Normal;
        public uint Color;
    }

    public int Count => _resources.Count;

    public void Draw(Mesh mesh)
    {
        if (mesh.BackendHandle is not GpuMesh gpuMesh)
            mesh.BackendHandle = gpuMesh = _resources.Add(mesh, Create(mesh));
        gl.BindVertexArray(gpuMesh.VertexArray);
        if (gpuMesh.Version != mesh.Version)
            Upload(mesh, gpuMesh);
        gl.DrawElements(PrimitiveType.Triangles, (uint)gpuMesh.Count, DrawElementsType.UnsignedInt, null);
    }

    GpuMesh Create(Mesh mesh)
    {
        var gpuMesh = new GpuMesh
        {
            VertexArray = gl.GenVertexArray(),
            VertexBuffer = gl.GenBuffer(),
            IndexBuffer = gl.GenBuffer(),
            Version = mesh.Version - 1,
        };
        gl.BindVertexArray(gpuMesh.VertexArray);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, gpuMesh.IndexBuffer);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, gpuMesh.VertexBuffer);
        gl.SetAttribute(0, 3, VertexAttribPointerType.Float, sizeof(MeshVertex), 0);
        gl.SetAttribute(1, 2, VertexAttribPointerType.Float, sizeof(MeshVertex), 12);
        gl.SetAttribute(2, 3, VertexAttribPointerType.Float, sizeof(MeshVertex), 20);
        gl.SetAttribute(3, 4, VertexAttribPointerType.UnsignedByte, sizeof(MeshVertex), 32);
        return gpuMesh;
    }

    void Upload(Mesh mesh, GpuMesh gpuMesh)
    {
        (gpuMesh.Version, gpuMesh.Count) = (mesh.Version, mesh.Triangles.Length);
        // Pooled, because a level of detail may be uploaded in the middle of a race.
        var vertices = ArrayPool<MeshVertex>.Shared.Rent(mesh.Vertices.Length);
        for (var i = 0; i < mesh.Vertices.Length; i++)
            vertices[i] = new MeshVertex
            {
                Position = mesh.Vertices[i],
                Uv = i < mesh.Uvs.Length ? mesh.Uvs[i] : default,
                Normal = i < mesh.Normals.Length ? mesh.Normals[i] : default,
                Color = i < mesh.Colors.Length ? mesh.Colors[i].Packed : uint.MaxValue,
            };
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, gpuMesh.VertexBuffer);
        gl.BufferData<MeshVertex>(
            BufferTargetARB.ArrayBuffer,
            vertices.AsSpan(0, mesh.Vertices.Length),
            BufferUsageARB.StaticDraw
        );
        ArrayPool<MeshVertex>.Shared.Return(vertices);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Triangles, BufferUsageARB.StaticDraw);
    }

    public void Sweep() => _resources.Sweep();

    public void Dispose() => _resources.Dispose();
}
