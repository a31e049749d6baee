using System.Numerics;
using MeltySynth;

namespace Bake.Sounds;

/// <summary>
/// Listens to single keys before a part is played. Neighbouring keys of a sound font come from different recordings, some
/// of them a third of a half tone apart and twice as loud.
/// </summary>
sealed class Tuner(SoundFont font)
{
    const double Seconds = 0.5;
    const int MostCents = 50;

    /// <returns>How many hundredths of a half tone the key is too high, and how loud it is.</returns>
    public (double Cents, double Loudness) Listen(Instrument instrument, int key)
    {
        var synthesizer = new Synthesizer(font, new SynthesizerSettings(Wave.Rate) { EnableReverbAndChorus = false });
        synthesizer.ProcessMidiMessage(0, 0xB0, 0, instrument.Bank);
        synthesizer.ProcessMidiMessage(0, 0xC0, instrument.Program, 0);
        synthesizer.NoteOn(0, key, 82);
        var left = new float[Wave.Frames(Seconds)];
        var right = new float[left.Length];
        synthesizer.Render(left, right);
        var heard = left.Zip(right, (one, other) => (double)(one + other)).ToArray();
        var cents = Enumerable
            .Range(-MostCents / 2, MostCents + 1)
            .Select(step => step * 2)
            .MaxBy(cents => Strength(heard, Note.Hertz(key + cents / 100.0)));
        return (cents, Loudness.Peak(heard));
    }

    /// <summary>How much of a pitch there is, after the first noise of the touch.</summary>
    static double Strength(double[] heard, double hertz)
    {
        var start = heard.Length / 10;
        var step = Complex.FromPolarCoordinates(1, -2 * Math.PI * hertz / Wave.Rate);
        var (turn, sum) = (Complex.One, Complex.Zero);
        for (var i = start; i < heard.Length; i++)
        {
            var share = (double)(i - start) / (heard.Length - start);
            sum += heard[i] * (1 - Math.Cos(2 * Math.PI * share)) * turn;
            turn *= step;
        }
        return sum.Magnitude;
    }
}
