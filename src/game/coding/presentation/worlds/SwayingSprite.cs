using System.Numerics;

namespace Zorvane;

/// <summary>
/// A sprite that drifts, rocks and swells for ever, each copy in its own time. The motion is computed while drawing, so
/// the object stays in place and costs nothing when no frame is rendered.
/// </summary>
public sealed class SwayingSprite : Drawable
{
    public Sprite? Sprite;

    /// <summary>Seconds for one swing there and back.</summary>
    public float Period = 2.6f;

    /// <summary>Largest offset, in local units.</summary>
    public Vector2 Drift;

    /// <summary>Largest rotation about the sprite's pivot, in degrees.</summary>
    public float Rock;

    /// <summary>Largest change of size, as a fraction.</summary>
    public float Swell;

    /// <summary>If true, a sprite that faces right turns round while it drifts to the left.</summary>
    public bool FacesDrift;

    protected override void Draw(DrawContext context)
    {
        if (!Sprite.Exists())
            return;
        var phase = World.Time.Now / Period * Math.Tau + Object.Position.X * 0.037 + Object.Position.Y * 0.061;
        var (swing, speed) = MathF.SinCos((float)(phase % Math.Tau));
        var size = 1 + Swell * swing;
        var facing = FacesDrift ? Math.Clamp(8 * speed, -1, 1) : 1;
        var transform =
            Matrix4x4.CreateScale(size * facing, size, 1)
            * Matrix4x4.CreateRotationZ(float.DegreesToRadians(Rock * speed))
            * Matrix4x4.CreateTranslation(new Vector3(Drift * swing, 0))
            * Object.LocalToWorld;
        context.DrawSprite(transform, Sprite, EffectiveColor, Material);
    }
}
