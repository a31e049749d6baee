/*
 * Feeds synthetic 400 Hz tones to Speech.Trim and judges the result by its length and its peaks.
 * Tone produces the samples at Rate, so the assertions can turn seconds into sample indexes.
 */
using Bake.Sounds;

namespace Bake.Tests;

public sealed class SpeechTests
{
    const int Rate = 48000;

    [Fact]
    public void Soft_consonants_stay_and_silence_goes()
    {
        // Each part has an amplitude and a length in seconds.
        (double Amplitude, double Seconds)[] line =
        [
            (0.001, 0.5),
            (0.01, 0.1), // "F" of a first word
            (0.8, 0.5),
            (0.001, 0.1),
            (0.01, 0.2), // "pf" at its end
            (0.001, 0.6),
            (0.006, 0.02), // a click of the speech program
            (0.001, 0.6),
            (0.5, 0.3),
            (0.001, 1),
            (0.1, 0.03), // another one
            (0.001, 1),
        ];
        var speech = Speech.Trim([.. line.SelectMany(part => Tone(part.Amplitude, part.Seconds))]);
        // The first word with its soft ends and inner gap makes 0.9 s, the last one 0.3 s, and the
        // other 0.3 s is what stays of the 1.22 s pause between them.
        Assert.Equal(0.1 + 0.5 + 0.1 + 0.2 + 0.3 + 0.3, speech.Length / (double)Rate, 0.05);
        Assert.Equal(0.01, speech[..(int)(0.1 * Rate)].Max(), 0.001);
        Assert.Equal(0.01, speech[(int)(0.75 * Rate)..(int)(0.9 * Rate)].Max(), 0.001);
        Assert.Equal((0, 0), (speech[0], speech[^1]));
    }

    [Fact]
    public void Nothing_is_left_of_a_recording_without_speech()
    {
        Assert.Empty(Speech.Trim([]));
        // Half a second's loudness isn't the test: 0.03 s at 0.5 is too short to count as speech.
        Assert.Empty(Speech.Trim([.. Tone(0, 1), .. Tone(0.5, 0.03), .. Tone(0, 1)]));
    }

    static IEnumerable<double> Tone(double amplitude, double seconds) =>
        Enumerable.Range(0, (int)(seconds * Rate)).Select(i => amplitude * Math.Sin(Math.Tau * 400 * i / Rate));
}
