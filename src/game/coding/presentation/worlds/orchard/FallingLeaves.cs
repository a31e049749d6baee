using System.Numerics;

namespace Zorvane;

/// <summary>Draws a few leaves that drift from the canopy to the ground. Their motion is computed while drawing.</summary>
public sealed class FallingLeaves : Drawable
{
    const int Count = 7;
    const float Spacing = 92;

    // Local Y at which a leaf starts behind the canopy, and at which it has gone behind the ground.
    const float Top = 215;
    const float Bottom = -30;

    public Sprite? Leaf;

    protected override void Draw(DrawContext context)
    {
        if (!Leaf.Exists())
            return;
        var area = Rect.FromMinMax(-Leaf.Size / 2, Leaf.Size / 2);
        for (var i = 0; i < Count; i++)
        {
            var fallen = (float)((World.Time.Now / (11 + i % 3 * 2) + i * 0.38) % 1);
            var swing = MathF.Sin(fallen * 18 + i);
            var transform =
                Matrix4x4.CreateRotationZ(0.7f * swing)
                * Matrix4x4.CreateTranslation(
                    (i - Count / 2) * Spacing + 16 * swing,
                    float.Lerp(Top, Bottom, fallen),
                    0
                )
                * Object.LocalToWorld;
            context.DrawQuad(transform, area, Leaf.UvRect, EffectiveColor, Leaf.Texture);
        }
    }
}
