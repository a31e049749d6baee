/*
 * Maps a tween's linear time to eased progress through an extension method on the enum. Evaluate
 * has a direct formula for one direction of most families and derives the others by calling itself
 * through Out and InOut with a partner ease. No state is kept, and an undefined enum value eases
 * linearly.
 */
namespace Engine;

/// <summary>The easing function that maps a tween's time to its progress.</summary>
public enum Ease
{
    /// <summary>The default: fast at first, then slowing down.</summary>
    OutQuad,
    Linear,
    InQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InSine,
    OutSine,
    InOutSine,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InBounce,
    OutBounce,
}

public static class Eases
{
    /// <summary>
    /// Sets how far the Back eases leave the 0 to 1 range: InBack dips to about -0.1 near t = 0.42,
    /// and OutBack peaks at about 1.1.
    /// </summary>
    const float Overshoot = 1.70158f;

    /// <summary>Returns the eased progress (0 at the start, 1 at the end) for a time from 0 to 1.</summary>
    public static float Evaluate(this Ease ease, float t) =>
        ease switch
        {
            Ease.Linear => t,
            Ease.InQuad => t * t,
            Ease.OutQuad => 1 - (1 - t) * (1 - t),
            Ease.InOutQuad => InOut(Ease.InQuad, t),
            Ease.InCubic => t * t * t,
            Ease.OutCubic => Out(Ease.InCubic, t),
            Ease.InOutCubic => InOut(Ease.InCubic, t),
            Ease.InQuart => t * t * t * t,
            Ease.OutQuart => Out(Ease.InQuart, t),
            Ease.InOutQuart => InOut(Ease.InQuart, t),
            Ease.InQuint => t * t * t * t * t,
            Ease.OutQuint => Out(Ease.InQuint, t),
            Ease.InOutQuint => InOut(Ease.InQuint, t),
            Ease.InSine => 1 - MathF.Cos(t * MathF.PI / 2),
            Ease.OutSine => MathF.Sin(t * MathF.PI / 2),
            Ease.InOutSine => (1 - MathF.Cos(t * MathF.PI)) / 2,
            Ease.InExpo => t <= 0 ? 0 : MathF.Pow(2, 10 * t - 10),
            Ease.OutExpo => Out(Ease.InExpo, t),
            Ease.InOutExpo => InOut(Ease.InExpo, t),
            Ease.InCirc => 1 - MathF.Sqrt(1 - t * t),
            Ease.OutCirc => Out(Ease.InCirc, t),
            Ease.InOutCirc => InOut(Ease.InCirc, t),
            Ease.InBack => t * t * ((Overshoot + 1) * t - Overshoot),
            Ease.OutBack => Out(Ease.InBack, t),
            Ease.InOutBack => InOut(Ease.InBack, t),
            Ease.InElastic => Out(Ease.OutElastic, t),
            Ease.OutElastic => t <= 0 ? 0
            : t >= 1 ? 1
            : MathF.Pow(2, -10 * t) * MathF.Sin((t * 10 - 0.75f) * MathF.Tau / 3) + 1,
            Ease.InBounce => Out(Ease.OutBounce, t),
            Ease.OutBounce => Bounce(t),
            _ => t,
        };

    /// <summary>
    /// Turns a curve around by reversing both time and progress, so it also derives InElastic and
    /// InBounce from their Out forms. OutCubic at 0.25 is 1 - 0.75³ = 0.578.
    /// </summary>
    static float Out(Ease mirrored, float t) => 1 - mirrored.Evaluate(1 - t);

    /// <summary>
    /// Both halves meet at 0.5 because the partner ease returns 1 at t = 1. InOutQuad at 0.75 is 1
    /// - 0.5² / 2 = 0.875.
    /// </summary>
    static float InOut(Ease half, float t) => t < 0.5f ? half.Evaluate(2 * t) / 2 : 1 - half.Evaluate(2 - 2 * t) / 2;

    static float Bounce(float t)
    {
        // Equals 2.75², so the first arc reaches exactly 1 at t = 1 / 2.75.
        const float height = 7.5625f;
        // Each later arm shifts t to its arc's lowest point before the second factor reads it, so
        // the shifted value is squared. For t = 0.5, the shift gives -0.0455 and the result is
        // 0.7656.
        return t switch
        {
            < 1 / 2.75f => height * t * t,
            < 2 / 2.75f => height * (t -= 1.5f / 2.75f) * t + 0.75f,
            < 2.5f / 2.75f => height * (t -= 2.25f / 2.75f) * t + 0.9375f,
            _ => height * (t -= 2.625f / 2.75f) * t + 0.984375f,
        };
    }
}
