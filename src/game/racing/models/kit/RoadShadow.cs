using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Draws an elliptical shadow on the road below its object, smaller the higher that is. Where there is no road, as in
/// a show room, the shadow lies at the object itself.
/// </summary>
sealed class RoadShadow : Drawable
{
    const float RayStart = 0.6f;
    const float MaxHeight = 6;
    const float MaxViewDistance = 45;

    /// <summary>Clears the road's markings, and planks where they differ from a ramp's colliders.</summary>
    const float Lift = 0.05f;

    static readonly Color _tone = Color.Hex("#DCC6D0");

    public Sprite? Sprite { get; set; }

    /// <summary>The half extents along the object's x and z.</summary>
    public Vector2 Radii { get; set; }

    protected override void Draw(DrawContext context)
    {
        var origin = Object.Position;
        if (Sprite is null || context.Frustum.DistanceTo(origin) > MaxViewDistance)
            return;
        if (!context.Frustum.Intersects(new BoundingSphere(origin, MaxHeight)))
            return;
        var hit = World.Layers.TryGetValue("Road", out var road)
            ? World.Physics.Raycast(origin + Vector3.UnitY * RayStart, -Vector3.UnitY, MaxHeight, 1u << road)
            : null;
        var (point, normal) = (hit?.Point ?? origin, hit?.Normal ?? Vector3.UnitY);
        var size = Radii * Object.WorldScale.Y * Math.Clamp(1 - (origin.Y - point.Y) / MaxHeight, 0, 1);
        var right = Vector3.Normalize(Vector3.Cross(normal, Vector3.Transform(Vector3.UnitZ, Object.Rotation)));
        var toWorld = Matrix4x4.Identity with { Translation = point + normal * Lift };
        (toWorld.X, toWorld.Y) = (
            new Vector4(right * size.X, 0),
            new Vector4(Vector3.Cross(right, normal) * size.Y, 0)
        );
        context.DrawQuad(toWorld, new Rect(-1, -1, 2, 2), Sprite.UvRect, _tone, Sprite.Texture, Material);
    }
}
