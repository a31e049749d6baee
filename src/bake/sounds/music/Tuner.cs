using System.Numerics;
using MeltySynth;

namespace Bake.Sounds;

/// <summary>
/// Measures the tuning and loudness of single keys, so that they can be corrected. Neighbouring keys of a sound font
/// come from different samples, which can be a third of a semitone apart and twice as loud.
/// </summary>
sealed class Tuner(SoundFont font)
{
    const double Seconds = 0.5;
    const int MaxCents = 50;

    /// <summary>Returns how many cents sharp a key is, and its loudness in decibels.</summary>
    public (double Cents, double Loudness) Measure(Instrument instrument, int key)
    {
        var synthesizer = new Synthesizer(font, new SynthesizerSettings(Wave.Rate) { EnableReverbAndChorus = false });
        synthesizer.ProcessMidiMessage(0, 0xB0, 0, instrument.Bank);
        synthesizer.ProcessMidiMessage(0, 0xC0, instrument.Program, 0);
        synthesizer.NoteOn(0, key, 82);
        var left = new float[Wave.SampleCount(Seconds)];
        var right = new float[left.Length];
        synthesizer.Render(left, right);
        var heard = left.Zip(right, (one, other) => (double)(one + other)).ToArray();
        var cents = Enumerable
            .Range(-MaxCents / 2, MaxCents + 1)
            .Select(step => step * 2)
            .MaxBy(cents => Magnitude(heard, Note.Hertz(key + cents / 100.0)));
        return (cents, Loudness.Peak(heard));
    }

    /// <summary>Returns the magnitude of one frequency in the samples, skipping the note's attack.</summary>
    static double Magnitude(double[] heard, double hertz)
    {
        var start = heard.Length / 10;
        var step = Complex.FromPolarCoordinates(1, -2 * Math.PI * hertz / Wave.Rate);
        var (phase, sum) = (Complex.One, Complex.Zero);
        for (var i = start; i < heard.Length; i++)
        {
            var fraction = (double)(i - start) / (heard.Length - start);
            sum += heard[i] * (1 - Math.Cos(2 * Math.PI * fraction)) * phase;
            phase *= step;
        }
        return sum.Magnitude;
    }
}
