using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Draws a sprite that faces the camera, just behind its object.</summary>
sealed class Halo : Drawable
{
    public Sprite? Sprite { get; set; }

    /// <summary>The diameter in local units.</summary>
    public float Size { get; set; } = 1;

    protected override void Draw(DrawContext context)
    {
        var (camera, size) = (context.Camera.Object, Size * Object.WorldScale.Y);
        if (Sprite is null || !context.Frustum.Intersects(new BoundingSphere(Object.Position, size)))
            return;
        var fromCamera = Object.Position - camera.Position;
        var distance = MathF.Max(fromCamera.Length(), 0.01f);
        var center = Object.Position + fromCamera * (size * 0.12f / distance);
        // It fades before it would fill the view.
        var color = Color.WithAlpha(Color.A * Math.Clamp(distance / size - 1, 0, 1));
        var toWorld = Space.ComposeMatrix(center, camera.Rotation, new Vector3(size));
        context.DrawQuad(toWorld, new Rect(-0.5f, -0.5f, 1, 1), Sprite.UvRect, color, Sprite.Texture, Material);
    }
}
