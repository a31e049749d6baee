namespace Bake.Sounds;

/// <summary>Trims spoken lines. Screens wait for the end of a line, so silence counts.</summary>
public static class Speech
{
    /// <summary>What is quieter is silence. Amplitudes are fractions of the line's peak.</summary>
    const double Silence = 0.005;

    /// <summary>A sound that stands alone is noise of the speech program if it is quieter than this.</summary>
    const double MinAmplitude = 0.02;

    /// <summary>It is a click of that program if it is shorter than this.</summary>
    const double MinSeconds = 0.1;

    /// <summary>The longest silence within a word, as before the "f" of a German "Knopf".</summary>
    const double MaxGap = 0.15;

    const double MaxPause = 0.3;

    /// <summary>The seconds that are faded in and out at the ends.</summary>
    const double Margin = 0.02;

    /// <summary>
    /// Cuts silence and noise off both ends, and shortens the pauses between sentences. Nothing is left of a recording
    /// without speech.
    /// </summary>
    /// <param name="samples">A recording with <see cref="Wave.Rate"/> samples a second; may be empty.</param>
    public static double[] Trim(double[] samples)
    {
        var phrases = FindPhrases(samples);
        if (phrases.Count == 0)
            return [];
        var (margin, maxPause) = (Wave.SampleCount(Margin), Wave.SampleCount(MaxPause));
        var trimmed = new List<double>();
        var from = Math.Max(0, phrases[0].Start - margin);
        foreach (var ((_, end), (next, _)) in phrases.Zip(phrases.Skip(1)))
        {
            var pause = Math.Min(next - end, maxPause);
            trimmed.AddRange(samples[from..(end + pause / 2)]);
            from = next - (pause - pause / 2);
        }
        trimmed.AddRange(samples[from..Math.Min(samples.Length, phrases[^1].End + margin)]);
        for (var i = 0; i < margin; i++)
        {
            trimmed[i] *= (double)i / margin;
            trimmed[^(i + 1)] *= (double)i / margin;
        }
        return [.. trimmed];
    }

    /// <summary>Returns the parts between silences that are longer than a word's.</summary>
    static List<(int Start, int End)> FindPhrases(double[] samples)
    {
        var peak = samples.Select(Math.Abs).DefaultIfEmpty().Max();
        var phrases = new List<(int Start, int End)>();
        for (var i = 0; i < samples.Length; i++)
        {
            if (Math.Abs(samples[i]) <= peak * Silence)
                continue;
            if (phrases.Count > 0 && i - phrases[^1].End < Wave.SampleCount(MaxGap))
                phrases[^1] = (phrases[^1].Start, i + 1);
            else
                phrases.Add((i, i + 1));
        }
        phrases.RemoveAll(phrase =>
            phrase.End - phrase.Start < Wave.SampleCount(MinSeconds)
            || samples[phrase.Start..phrase.End].Max(Math.Abs) < peak * MinAmplitude
        );
        return phrases;
    }
}
