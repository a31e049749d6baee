using Silk.NET.OpenGL;

namespace Desktop;

static class VertexAttributes
{
    /// <summary>Describes an input of the vertex shader within the vertices of the bound buffer.</summary>
    public static void SetAttribute(
        this GL gl,
        uint location,
        int count,
        VertexAttribPointerType type,
        int vertexSize,
        nint offset
    )
    {
        gl.VertexAttribPointer(
            location,
            count,
            type,
            normalized: type == VertexAttribPointerType.UnsignedByte,
            (uint)vertexSize,
            offset
        );
        gl.EnableVertexAttribArray(location);
    }
}
