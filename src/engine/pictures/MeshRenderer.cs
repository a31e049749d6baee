namespace Engine;

/// <summary>Draws a mesh with its object's transform.</summary>
public sealed class MeshRenderer : Drawable
{
    public Mesh? Mesh { get; set; }

    protected internal override void Draw(Painter context)
    {
        if (Mesh.Exists())
            context.Mesh(Mesh, Object.ToWorld, ShownColor, Material);
    }
}
