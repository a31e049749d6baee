namespace Bake.Sounds;

/// <summary>How loud a sound is among the others, in decibels as <see cref="Loudness"/> measures them.</summary>
enum Level
{
    /// <summary>Again and again, below everything else: steps, engines, wind.</summary>
    Under = -26,

    /// <summary>What a finger does.</summary>
    Touch = -21,

    /// <summary>What happens in the game.</summary>
    Play = -18,

    /// <summary>Rare moments.</summary>
    Big = -15,
}

/// <summary>How one effect is made.</summary>
/// <param name="Path">Its folder and name below "Audio".</param>
/// <param name="Loops">Its end leads into its start, so both are left as they are.</param>
sealed record Recipe(string Path, Level Level, Func<Wave> Make, bool Loops = false)
{
    /// <summary>What is quieter than this part of the loudest is not heard as a start or an end.</summary>
    const double Start = 0.01;
    const double End = 0.0012;

    public string Name => Path[(Path.LastIndexOf('/') + 1)..];

    public double[] Render()
    {
        var values = Loops ? Center(Make()) : Trim(Make().High(30));
        var loudness = Math.Pow(10, ((int)Level - Loudness.Peak(values)) / 20);
        for (var i = 0; i < values.Length; i++)
            values[i] *= loudness;
        Limiter.Apply(values);
        return values;
    }

    static double[] Center(Wave wave)
    {
        var middle = wave.Values.Average();
        return Array.ConvertAll(wave.Values, value => value - middle);
    }

    /// <summary>Begins with the first moment that can be heard and fades out after the last.</summary>
    static double[] Trim(Wave wave)
    {
        var loudest = wave.Values.Max(Math.Abs);
        var first = Math.Max(
            0,
            Array.FindIndex(wave.Values, value => Math.Abs(value) > loudest * Start) - Wave.Frames(0.001)
        );
        var last = Array.FindLastIndex(wave.Values, value => Math.Abs(value) > loudest * End);
        var values = wave.Values[first..(last + 1)];
        Fade(values, Wave.Frames(0.001), i => i);
        Fade(values, Math.Min(values.Length / 2, Wave.Frames(0.03)), i => values.Length - 1 - i);
        return values;
    }

    static void Fade(double[] values, int frames, Func<int, int> place)
    {
        for (var i = 0; i < frames; i++)
            values[place(i)] *= 0.5 - 0.5 * Math.Cos(Math.PI * i / frames);
    }
}
