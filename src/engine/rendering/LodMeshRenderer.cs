namespace Engine;

/// <summary>Draws the level of a <see cref="LodMesh"/> that suits its size on screen, if it is in view.</summary>
public sealed class LodMeshRenderer : Drawable
{
    /// <summary>A software rasterizer pays for every triangle, so it gets meshes this much coarser.</summary>
    const float SoftwareCoarseness = 2;

    public LodMesh? Mesh { get; set; }

    /// <summary>How far the drawn mesh may deviate from the true shape, as a fraction of the view's height.</summary>
    public float ScreenTolerance { get; set; } = 1 / 400f;

    /// <summary>The distance at which the screen tolerance has doubled, for things that matter less far away.</summary>
    public float CoarseningDistance { get; set; } = float.PositiveInfinity;

    protected internal override void Draw(DrawContext context)
    {
        if (Mesh is null)
            return;
        var local = Mesh.Bounds;
        var bounds = local.Transformed(Object.LocalToWorld);
        if (bounds.Radius == 0 || !context.Frustum.Intersects(bounds))
            return;
        // Even a camera inside the bounds is some way from most of the surface.
        var distance = MathF.Max(bounds.Radius / 3, context.Frustum.DistanceTo(bounds.Center) - bounds.Radius / 2);
        var tolerance = context.Frustum.HeightAt(distance) * ScreenTolerance * local.Radius / bounds.Radius;
        tolerance *= 1 + distance / CoarseningDistance;
        var mesh = Mesh.Select(World.Rendering.IsSoftware ? tolerance * SoftwareCoarseness : tolerance);
        if (mesh.Triangles.Length > 0)
            context.DrawMesh(mesh, Object.LocalToWorld, EffectiveColor, Material);
    }
}
