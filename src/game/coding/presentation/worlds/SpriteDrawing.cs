using System.Numerics;

namespace Zorvane;

static class SpriteDrawing
{
    /// <summary>Draws a sprite at its native size, with its pivot at the origin of a transform.</summary>
    public static void DrawSprite(
        this DrawContext context,
        Matrix4x4 transform,
        Sprite sprite,
        Color color,
        Material? material = null
    )
    {
        var area = Rect.FromMinMax(-sprite.Pivot * sprite.Size, (Vector2.One - sprite.Pivot) * sprite.Size);
        context.DrawQuad(transform, area, sprite.UvRect, color, sprite.Texture, material);
    }
}
