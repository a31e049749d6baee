namespace Engine;

/// <summary>Draws a mesh with its object's transform, if its bounds are in view.</summary>
public sealed class MeshRenderer : Drawable
{
    public Mesh? Mesh { get; set; }

    protected internal override void Draw(DrawContext context)
    {
        if (Mesh.Exists() && context.Frustum.Intersects(Mesh.Bounds.Transformed(Object.LocalToWorld)))
            context.DrawMesh(Mesh, Object.LocalToWorld, EffectiveColor, Material);
    }
}
