using System.Numerics;

namespace Zorvane;

/// <summary>
/// Draws the dark foreground plants: low under the grid, tall at its sides, and never covering a cell. Their sway is
/// computed while drawing, so they cost nothing when no frame is rendered.
/// </summary>
public sealed class ForegroundPlants : Drawable
{
    /// <summary>Local Y of the plants' roots, which is below the bottom edge of all but the tallest windows.</summary>
    const float RootY = -290;

    /// <summary>Distance from the centre beyond which plants can be tall without covering the grid.</summary>
    const float TallFromX = 318;
    const float HalfWidth = 720;
    const float Spacing = 29;

    public Sprite? Blade;
    public Sprite? Leaf;
    public Sprite? Fern;

    protected override void Draw(DrawContext context)
    {
        // Two passes: the second pass's plants go between and in front of the first's.
        for (var pass = 0; pass < 2; pass++)
        for (var number = pass; number * Spacing < 2 * HalfWidth; number += 2)
        {
            var x = number * Spacing - HalfWidth + 14 * Noise(number, 1);
            var isTall = pass == 0 && MathF.Abs(x) > TallFromX;
            var plant =
                isTall ? Blade
                : pass == 0 ? Leaf
                : Noise(number, 2) > 0.62f ? Fern
                : Blade;
            var height = isTall ? 215 + 40 * Noise(number, 3) : 168 - 26 * pass + 26 * Noise(number, 3);
            var lean = isTall ? MathF.Sign(x) * (1 - 9 * Noise(number, 4)) : 24 * (Noise(number, 4) - 0.5f);
            var sway = 1.1f * MathF.Sin((float)World.Time.Now * 0.9f + x * 0.012f + 2 * Noise(number, 5));
            var isMirrored = isTall ? x > 0 : Noise(number, 6) > 0.5f;
            Draw(context, plant, x, height, lean + sway, isMirrored);
        }
    }

    void Draw(DrawContext context, Sprite? plant, float x, float height, float angle, bool isMirrored)
    {
        if (!plant.Exists())
            return;
        var scale = height / plant.Size.Y;
        var transform =
            Matrix4x4.CreateScale(isMirrored ? -scale : scale, scale, 1)
            * Matrix4x4.CreateRotationZ(float.DegreesToRadians(angle))
            * Matrix4x4.CreateTranslation(x, RootY, 0)
            * Object.LocalToWorld;
        var area = Rect.FromMinMax(-plant.Pivot * plant.Size, (Vector2.One - plant.Pivot) * plant.Size);
        context.DrawQuad(transform, area, plant.UvRect, EffectiveColor, plant.Texture);
    }

    /// <summary>Returns a repeatable pseudo-random value in [0, 1) for one trait of one plant.</summary>
    static float Noise(int number, int trait) =>
        (uint)((number * 31 + trait * 17) * (number + 7) * 2654435761u) % 997 / 997f;
}
