namespace Engine;

/// <summary>Shows a mesh at its object's place in the world.</summary>
public sealed class MeshRenderer : Drawable
{
    public Mesh? Mesh { get; set; }

    protected internal override void Draw(Painter painter)
    {
        if (Mesh.Exists())
            painter.Mesh(Mesh, Object.ToWorld, ShownColor, Material);
    }
}
