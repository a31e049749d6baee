namespace Bake.Sounds;

/// <summary>
/// A small-room reverb: all-pass diffusers followed by a feedback network of eight delay lines, which damps high
/// frequencies on each pass.
/// </summary>
static class Reverb
{
    static readonly int[] _delayLengths = [1153, 1327, 1559, 1787, 2011, 2243, 2467, 2719];
    static readonly int[] _diffuserLengths = [173, 229, 449, 613];

    /// <summary>Returns the reverberation of a wave, without the dry signal.</summary>
    /// <param name="seconds">Time for the reverberation to decay by 60 dB.</param>
    /// <param name="channel">0 or 1. The two stereo channels mix the delay lines with different signs.</param>
    public static Wave Render(Wave wave, double seconds, int channel = 0)
    {
        var delays = Array.ConvertAll(_delayLengths, length => new double[length]);
        var losses = Array.ConvertAll(_delayLengths, length => Math.Pow(0.001, length / (seconds * Wave.Rate)));
        var damped = new double[_delayLengths.Length];
        var output = new double[wave.Samples.Length + Wave.SampleCount(seconds)];
        var diffused = Diffuse(wave, output.Length);
        for (var i = 0; i < output.Length; i++)
        {
            var sum = 0.0;
            for (var line = 0; line < _delayLengths.Length; line++)
            {
                var delayed = delays[line][i % _delayLengths[line]] * losses[line];
                damped[line] += 0.55 * (delayed - damped[line]);
                sum += damped[line];
                output[i] += (line >> channel) % 2 == 0 ? damped[line] : -damped[line];
            }
            for (var line = 0; line < _delayLengths.Length; line++)
                delays[line][i % _delayLengths[line]] = diffused[i] + damped[line] - sum * 2 / _delayLengths.Length;
        }
        return new Wave(output);
    }

    /// <summary>Smears transients with a chain of all-pass filters, which leaves the spectrum unchanged.</summary>
    static double[] Diffuse(Wave wave, int length)
    {
        const double Feedback = 0.65;
        var samples = new double[length];
        wave.Samples.CopyTo(samples, 0);
        foreach (var delayLength in _diffuserLengths)
        {
            var delay = new double[delayLength];
            for (var i = 0; i < length; i++)
            {
                var before = delay[i % delayLength];
                var into = samples[i] - Feedback * before;
                samples[i] = before + Feedback * into;
                delay[i % delayLength] = into;
            }
        }
        return samples;
    }
}
