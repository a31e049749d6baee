namespace Bake.Sounds;

/// <summary>A value that changes while a sound lasts: a pitch, a filter's place, a loudness. A number is one that stays.</summary>
public readonly record struct Curve(Func<double, double> At)
{
    public static implicit operator Curve(double value) => new(_ => value);

    public static Curve operator *(Curve a, Curve b) => new(time => a.At(time) * b.At(time));

    /// <summary>Glides through points in time. Between positive values it keeps the ratio even, as the ear does.</summary>
    public static Curve Through(params (double Time, double Value)[] points) =>
        new(time =>
        {
            var next = Array.FindIndex(points, point => point.Time > time);
            if (next <= 0)
                return next < 0 ? points[^1].Value : points[0].Value;
            var (from, to) = (points[next - 1], points[next]);
            var share = (time - from.Time) / (to.Time - from.Time);
            return from.Value > 0 && to.Value > 0
                ? from.Value * Math.Pow(to.Value / from.Value, share)
                : from.Value + (to.Value - from.Value) * share * share * (3 - 2 * share);
        });

    public static Curve Slide(double from, double to, double seconds) => Through((0, from), (seconds, to));

    /// <summary>Swings around 1.</summary>
    public static Curve Wobble(double hertz, double depth, double turn = 0) =>
        new(time => 1 + depth * Math.Sin(2 * Math.PI * (hertz * time + turn)));

    /// <summary>A quick start, then dying away; a thousandth is left after the given time.</summary>
    public static Curve Ring(double seconds, double attack = 0.002) =>
        new(time => Rise(time / attack) * Math.Exp(-6.9 * Math.Max(0, time - attack) / seconds));

    /// <summary>Grows, stays and goes without a corner.</summary>
    public static Curve Swell(double rise, double stay, double fall) =>
        new(time => Rise(time / rise) * Rise((rise + stay + fall - time) / fall));

    static double Rise(double share) => 0.5 - 0.5 * Math.Cos(Math.PI * Math.Clamp(share, 0, 1));
}
