namespace Bake.Sounds;

/// <summary>
/// A function of time in seconds, used for pitch, filter cutoff or gain. A number converts to a constant curve.
/// </summary>
public readonly record struct Curve(Func<double, double> At)
{
    public static implicit operator Curve(double value) => new(_ => value);

    public static Curve operator *(Curve a, Curve b) => new(time => a.At(time) * b.At(time));

    /// <summary>
    /// Interpolates through the points: exponentially between positive values, which sounds even, and with smoothstep
    /// otherwise.
    /// </summary>
    public static Curve Through(params (double Time, double Value)[] points) =>
        new(time =>
        {
            var next = Array.FindIndex(points, point => point.Time > time);
            if (next <= 0)
                return next < 0 ? points[^1].Value : points[0].Value;
            var (from, to) = (points[next - 1], points[next]);
            var fraction = (time - from.Time) / (to.Time - from.Time);
            return from.Value > 0 && to.Value > 0
                ? from.Value * Math.Pow(to.Value / from.Value, fraction)
                : from.Value + (to.Value - from.Value) * fraction * fraction * (3 - 2 * fraction);
        });

    public static Curve Slide(double from, double to, double seconds) => Through((0, from), (seconds, to));

    /// <summary>Returns a sine that oscillates around 1, for vibrato or tremolo. The phase is in cycles.</summary>
    public static Curve Wobble(double hertz, double depth, double phase = 0) =>
        new(time => 1 + depth * Math.Sin(2 * Math.PI * (hertz * time + phase)));

    /// <summary>
    /// Returns an envelope with a short attack that then decays by 60 dB in <paramref name="seconds"/>.
    /// </summary>
    public static Curve Decay(double seconds, double attack = 0.002) =>
        new(time => Rise(time / attack) * Math.Exp(-6.9 * Math.Max(0, time - attack) / seconds));

    /// <summary>Returns an envelope that smoothly rises, holds and falls. All three times are in seconds.</summary>
    public static Curve Swell(double rise, double stay, double fall) =>
        new(time => Rise(time / rise) * Rise((rise + stay + fall - time) / fall));

    static double Rise(double fraction) => 0.5 - 0.5 * Math.Cos(Math.PI * Math.Clamp(fraction, 0, 1));
}
