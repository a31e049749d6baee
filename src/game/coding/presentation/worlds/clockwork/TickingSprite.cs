using System.Numerics;

namespace Zorvane;

/// <summary>A wheel or a hand that jerks on once a second. Like <see cref="SwayingSprite"/>, it moves only when drawn.</summary>
sealed class TickingSprite : Drawable
{
    /// <summary>The part of each second in which the sprite turns.</summary>
    const float MovingShare = 0.3f;

    public Sprite? Sprite;

    /// <summary>Degrees for each tick; positive is anticlockwise.</summary>
    public float Step;

    protected override void Draw(DrawContext context)
    {
        if (!Sprite.Exists())
            return;
        var ticks = Math.Floor(World.Time.Now);
        var progress = Math.Min(1, (World.Time.Now - ticks) / MovingShare);
        var degrees = (float)((ticks + progress * progress * (3 - 2 * progress)) * Step % 360);
        var turn = Matrix4x4.CreateRotationZ(float.DegreesToRadians(degrees));
        context.DrawSprite(turn * Object.LocalToWorld, Sprite, EffectiveColor, Material);
    }
}
