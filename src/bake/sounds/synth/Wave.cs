namespace Bake.Sounds;

/// <summary>
/// One channel of sound in the making. Each operation gives a new wave, so that a recipe reads from what sounds to what
/// happens to it.
/// </summary>
sealed class Wave(double[] values)
{
    /// <summary>Frames a second, the same as in the game's mix, where nothing has to be converted then.</summary>
    public const int Rate = 48000;

    public double[] Values => values;

    public static int Frames(double seconds) => (int)Math.Round(seconds * Rate);

    /// <summary>Asks for each value by its time.</summary>
    public static Wave Of(double seconds, Func<double, double> at)
    {
        var values = new double[Frames(seconds)];
        for (var i = 0; i < values.Length; i++)
            values[i] = at((double)i / Rate);
        return new Wave(values);
    }

    /// <summary>Both at once.</summary>
    public static Wave operator +(Wave a, Wave b)
    {
        var (longer, shorter) = a.Values.Length >= b.Values.Length ? (a, b) : (b, a);
        var values = (double[])longer.Values.Clone();
        for (var i = 0; i < shorter.Values.Length; i++)
            values[i] += shorter.Values[i];
        return new Wave(values);
    }

    public static Wave operator *(double amount, Wave wave) => wave.Map((value, _) => value * amount);

    public static Wave Sum(IEnumerable<Wave> waves) => waves.Aggregate((all, next) => all + next);

    /// <summary>Starts that much later.</summary>
    public Wave At(double seconds) => new([.. new double[Frames(seconds)], .. values]);

    public Wave Take(double seconds, double from = 0)
    {
        var taken = new double[Frames(seconds)];
        var start = Frames(from);
        Array.Copy(values, start, taken, 0, Math.Clamp(values.Length - start, 0, taken.Length));
        return new Wave(taken);
    }

    public Wave Shape(Curve loudness) => Map((value, time) => value * loudness.At(time));

    /// <summary>Rounds off what is loud, which makes a sound thicker and warmer.</summary>
    public Wave Warm(double amount) => Map((value, _) => Math.Tanh(value * amount) / Math.Tanh(amount));

    public Wave Low(Curve hertz, double edge = 0.7) => Filter(hertz, edge, (low, _, _, _) => low);

    public Wave High(Curve hertz, double edge = 0.7) => Filter(hertz, edge, (_, _, high, _) => high);

    /// <summary>Lets through what is around the given pitch, as loud as it was.</summary>
    public Wave Band(Curve hertz, double edge) => Filter(hertz, edge, (_, band, _, damping) => band * damping);

    /// <summary>The same as if it had always been going on: for sounds that repeat after the given time.</summary>
    public Wave Loop(double seconds) => Take(seconds, from: seconds);

    /// <summary>Puts it into a room of soft walls.</summary>
    public Wave Room(double amount, double seconds = 0.5) => this + amount * Bake.Sounds.Room.Answer(this, seconds);

    Wave Map(Func<double, double, double> map)
    {
        var mapped = new double[values.Length];
        for (var i = 0; i < mapped.Length; i++)
            mapped[i] = map(values[i], (double)i / Rate);
        return new Wave(mapped);
    }

    /// <summary>A filter whose place may move quickly without a click.</summary>
    Wave Filter(Curve hertz, double edge, Func<double, double, double, double, double> output)
    {
        var (low, band, place, step) = (0.0, 0.0, 0.0, 0.0);
        var damping = 1 / edge;
        return Map(
            (value, time) =>
            {
                var now = hertz.At(time);
                if (now != place)
                    (place, step) = (now, Math.Tan(Math.PI * Math.Clamp(now, 10, Rate * 0.45) / Rate));
                var high = (value - (damping + step) * band - low) / (1 + step * (damping + step));
                var nowBand = band + step * high;
                var nowLow = low + step * nowBand;
                band = nowBand + step * high;
                low = nowLow + step * nowBand;
                return output(nowLow, nowBand, high, damping);
            }
        );
    }
}
