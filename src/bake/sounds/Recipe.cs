namespace Bake.Sounds;

/// <summary>Target loudness of a sound effect, in decibels as measured by <see cref="Loudness.Peak"/>.</summary>
enum Level
{
    /// <summary>Repeating background sounds: footsteps, engines, wind.</summary>
    Under = -26,

    /// <summary>UI feedback.</summary>
    Touch = -21,

    /// <summary>Gameplay events.</summary>
    Play = -18,

    /// <summary>Rare highlights, such as a celebration or an explosion.</summary>
    Big = -15,
}

/// <summary>Describes how one sound effect is synthesized.</summary>
/// <param name="Path">The effect's path in the "Audio" folder, without extension.</param>
/// <param name="Loops">True for a seamless loop, which is neither trimmed nor faded.</param>
sealed record Recipe(string Path, Level Level, Func<Wave> Make, bool Loops = false)
{
    /// <summary>Silence threshold for trimming the start, as a fraction of the peak amplitude.</summary>
    const double Start = 0.01;

    /// <summary>Silence threshold for trimming the end, as a fraction of the peak amplitude.</summary>
    const double End = 0.0012;

    /// <summary>
    /// The folder of a bundle in the assets, such as "store/harbour", for a sound that isn't among the shared ones. The
    /// path is then its name in that bundle.
    /// </summary>
    public string? Bundle { get; init; }

    public string Name => Path[(Path.LastIndexOf('/') + 1)..];

    public double[] Render()
    {
        var samples = Loops ? RemoveDcOffset(Make()) : Trim(Make().HighPass(30));
        Limiter.Amplify((int)Level - Loudness.Peak(samples), samples);
        return samples;
    }

    static double[] RemoveDcOffset(Wave wave)
    {
        var middle = wave.Samples.Average();
        return Array.ConvertAll(wave.Samples, value => value - middle);
    }

    /// <summary>Cuts off leading and trailing silence, and fades both ends to avoid clicks.</summary>
    double[] Trim(Wave wave)
    {
        var peak = wave.Samples.Max(Math.Abs);
        var first = Math.Max(
            0,
            Array.FindIndex(wave.Samples, value => Math.Abs(value) > peak * Start) - Wave.SampleCount(0.001)
        );
        var last = Array.FindLastIndex(wave.Samples, value => Math.Abs(value) > peak * End);
        var samples = wave.Samples[first..(last + 1)];
        Fade(samples, Wave.SampleCount(0.001), i => i);
        Fade(samples, Math.Min(samples.Length / 2, Wave.SampleCount(0.03)), i => samples.Length - 1 - i);
        return samples;
    }

    static void Fade(double[] samples, int length, Func<int, int> index)
    {
        for (var i = 0; i < length; i++)
            samples[index(i)] *= 0.5 - 0.5 * Math.Cos(Math.PI * i / length);
    }
}
