namespace Engine;

/// <summary>Draws a mesh with its object's transform.</summary>
public sealed class MeshRenderer : Drawable
{
    public Mesh? Mesh { get; set; }

    protected internal override void Draw(DrawContext context)
    {
        if (Mesh.Exists())
            context.DrawMesh(Mesh, Object.LocalToWorld, EffectiveColor, Material);
    }
}
