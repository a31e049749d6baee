using System.Numerics;

namespace Zorvane;

/// <summary>
/// Draws the dark foreground plants: low under the grid, tall at its sides, and never covering a cell. Their sway is
/// computed while drawing, so they cost nothing when no frame is rendered.
/// </summary>
public sealed class NearPlants : Drawable
{
    /// <summary>Local Y of the plants' roots, which is below the bottom edge of all but the tallest windows.</summary>
    const float Roots = -290;

    /// <summary>Distance from the centre beyond which plants can be tall without covering the grid.</summary>
    const float Rim = 318;
    const float Reach = 720;
    const float Apart = 29;

    public Sprite? Blade;
    public Sprite? Leaf;
    public Sprite? Fern;

    protected override void Draw(Painter painter)
    {
        // Two passes: the second pass's plants go between and in front of the first's.
        for (var round = 0; round < 2; round++)
        for (var number = round; number * Apart < 2 * Reach; number += 2)
        {
            var x = number * Apart - Reach + 14 * Chance(number, 1);
            var isTall = round == 0 && MathF.Abs(x) > Rim;
            var plant =
                isTall ? Blade
                : round == 0 ? Leaf
                : Chance(number, 2) > 0.62f ? Fern
                : Blade;
            var height = isTall ? 215 + 40 * Chance(number, 3) : 168 - 26 * round + 26 * Chance(number, 3);
            var lean = isTall ? MathF.Sign(x) * (1 - 9 * Chance(number, 4)) : 24 * (Chance(number, 4) - 0.5f);
            var sway = 1.1f * MathF.Sin((float)World.Time.Now * 0.9f + x * 0.012f + 2 * Chance(number, 5));
            var isMirrored = isTall ? x > 0 : Chance(number, 6) > 0.5f;
            Draw(painter, plant, x, height, lean + sway, isMirrored);
        }
    }

    void Draw(Painter painter, Sprite? plant, float x, float height, float turn, bool isMirrored)
    {
        if (!plant.Exists())
            return;
        var scale = height / plant.Size.Y;
        var place =
            Matrix4x4.CreateScale(isMirrored ? -scale : scale, scale, 1)
            * Matrix4x4.CreateRotationZ(float.DegreesToRadians(turn))
            * Matrix4x4.CreateTranslation(x, Roots, 0)
            * Object.ToWorld;
        var area = Rect.Between(-plant.Pivot * plant.Size, (Vector2.One - plant.Pivot) * plant.Size);
        painter.Quad(place, area, plant.TexturePlace, ShownColor, plant.Texture);
    }

    /// <summary>Returns a repeatable pseudo-random value in [0, 1) for one trait of one plant.</summary>
    static float Chance(int number, int trait) =>
        (uint)((number * 31 + trait * 17) * (number + 7) * 2654435761u) % 997 / 997f;
}
