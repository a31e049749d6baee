namespace Bake.Sounds;

/// <summary>Steady tones of a moving pitch.</summary>
static class Tone
{
    public static Wave Sine(Curve hertz, double seconds) => Of(hertz, seconds, 1);

    /// <summary>Hollow and round, like a small flute or a toy motor far away.</summary>
    public static Wave Flute(Curve hertz, double seconds) => Of(hertz, seconds, 1, 0.12, 0.16, 0.03, 0.04);

    /// <summary>Full of overtones; the higher the softness, the fewer.</summary>
    public static Wave Reed(Curve hertz, double seconds, double softness = 1) =>
        Of(hertz, seconds, [.. Enumerable.Range(1, 40).Select(number => 1 / Math.Pow(number, softness))]);

    /// <param name="overtones">How loud the first, second, third are; none that would be too high to be heard.</param>
    public static Wave Of(Curve hertz, double seconds, params double[] overtones)
    {
        var turn = 0.0;
        return Wave.Of(
            seconds,
            time =>
            {
                var pitch = hertz.At(time);
                turn += pitch / Wave.Rate;
                turn -= Math.Floor(turn);
                var value = 0.0;
                for (var i = 0; i < overtones.Length && pitch * (i + 1) < 16000; i++)
                    value += overtones[i] * Math.Sin(2 * Math.PI * turn * (i + 1));
                return value;
            }
        );
    }

    /// <summary>A tone whose pitch is shaken by another: bells, springs and toy voices.</summary>
    public static Wave Shaken(Curve hertz, double ratio, Curve depth, double seconds)
    {
        var (turn, shaker) = (0.0, 0.0);
        return Wave.Of(
            seconds,
            time =>
            {
                var pitch = hertz.At(time);
                turn += pitch / Wave.Rate;
                shaker += pitch * ratio / Wave.Rate;
                return Math.Sin(2 * Math.PI * turn + depth.At(time) * Math.Sin(2 * Math.PI * shaker));
            }
        );
    }
}
