/*
 * Renders the shipped clips through the mixer and checks the samples for level, clean starts,
 * seams and likeness. Play returns a fixed length of sound, padded with silence, so that
 * Fingerprint can compare clips of different lengths. The loop test drives a voice itself, because
 * it has to start just before the clip's end.
 */
namespace Zorvane.Tests;

/// <summary>Checks the shipped sound clips, as the mixer plays them.</summary>
public sealed class SoundContentTests : IDisposable
{
    readonly TestWorld _test = new();

    public SoundContentTests() => _test.World.Files = new GameFiles(TestPaths.Baked, TestPaths.Baked);

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Every_sound_starts_at_once_is_clean_and_none_is_like_another()
    {
        var prints = new Dictionary<string, double[]>();
        foreach (var (name, path) in SoundPaths.Paths)
        {
            var heard = Play(path, 2);
            var peak = heard.Max(MathF.Abs);
            Assert.True(peak is > 0.03f and < 0.95f, $"{name} has a peak of {peak}");
            // The first 480 samples, 10 ms, must reach a hundredth of the peak.
            Assert.True(heard.Take(480).Max(MathF.Abs) > peak / 100, $"{name} begins with silence");
            Assert.True(Math.Abs(heard.Average()) < peak / 50, $"{name} has a DC offset");
            prints.Add(name, Fingerprint(heard));
        }
        foreach (var (name, print) in prints)
        foreach (var (other, otherPrint) in prints.TakeWhile(earlier => earlier.Key != name))
        {
            var similarity = print.Zip(otherPrint, (a, b) => a * b).Sum();
            Assert.True(similarity < 0.98, $"{name} sounds like {other}: {similarity}");
        }
    }

    /// <summary>
    /// Returns the level of each semitone in each of the first three quarter-seconds, as a unit vector. The dot product
    /// of two identical sounds is 1.
    /// </summary>
    static double[] Fingerprint(float[] heard)
    {
        const int Slice = Mixer.SampleRate / 4;
        var print = new List<double>();
        // Covers 90 semitones, from 440 / 8 = 55 Hz up to about 9400 Hz. With three slices that
        // makes 270 values.
        for (var key = -36; key < 54; key++)
        {
            var coefficient = 2 * Math.Cos(2 * Math.PI * 440 * Math.Pow(2, key / 12.0) / Mixer.SampleRate);
            for (var start = 0; start < 3 * Slice; start += Slice)
            {
                var (last, before) = (0.0, 0.0);
                // This is the Goertzel algorithm, which measures a single frequency without a full
                // Fourier transform. Its two state values start from zero for each slice.
                for (var i = start; i < start + Slice; i++)
                    (last, before) = (heard[i] + coefficient * last - before, last);
                // The expression in the maximum is the squared magnitude; rounding can push it
                // just below zero, where a fractional power would give NaN. The fourth root of it
                // is the square root of the amplitude, which keeps a few strong tones from
                // outweighing the rest.
                print.Add(Math.Pow(Math.Max(0, last * last + before * before - coefficient * last * before), 0.25));
            }
        }
        var length = Math.Sqrt(print.Sum(value => value * value));
        return [.. print.Select(value => value / length)];
    }

    [Theory]
    [InlineData("mainMusicLoop")]
    [InlineData("musicSoft")]
    [InlineData("GameplayGeneric")]
    [InlineData("GenericEngine")]
    [InlineData("engineFX2")]
    [InlineData("TavishMobile")]
    [InlineData("TavishSwimming")]
    [InlineData("SorvelGlider")]
    [InlineData("SndMirelHoverLoop1")]
    [InlineData("SndWindLoop1")]
    [InlineData("machinery_01")]
    [InlineData("Rewind")]
    public void A_loop_has_no_seam(string name)
    {
        var clip = _test.World.Resource<SoundClip>(SoundPaths.Paths[name])!;
        var voice = _test.World.Sound.AddVoice();
        (voice.Clip, voice.Loop) = (clip, true);
        // Starting 0.1 s before the end puts the seam at sample 4800 of the 9600 rendered.
        voice.Play(from: clip.Length - 0.1);
        var heard = _test.World.Sound.RenderLeftChannel(0.2);
        // A click shows as a sharp bend in the wave, so the five samples around the seam are
        // compared with the median of the 192 pieces of 50 samples. The median keeps the piece
        // with the seam from raising its own limit.
        var seam = heard[4798..4803].MaxCurvature();
        var usual = heard.Chunk(50).Select(piece => piece.MaxCurvature()).Order().ElementAt(heard.Length / 100);
        Assert.True(seam < 0.001 + 6 * usual, $"{seam} at the seam, {usual} elsewhere");
    }

    [Fact]
    public void The_music_intro_ends_quietly_so_that_the_loop_can_start_slightly_late()
    {
        var heard = Play(SoundPaths.Paths[Zorvane.Sounds.mainMusicIntro], 16.55);
        // The last tenth of a second must be quiet but not empty. An intro that is too short would
        // be padded with zeros there and fall below -90 dB.
        Assert.InRange(heard[^4800..].PeakDecibels(), -90, -40);
        // From two seconds to one second before the end, the music is still at full strength.
        Assert.InRange(heard[^96000..^48000].PeakDecibels(), -15, 0);
    }

    float[] Play(string path, double seconds)
    {
        var voice = _test.World.Sound.AddVoice();
        voice.Clip = _test.World.Resource<SoundClip>(path);
        Assert.True(voice.Clip?.Length > 0.05, $"{path} is missing");
        voice.Play();
        var heard = _test.World.Sound.RenderLeftChannel(Math.Min(seconds, voice.Clip!.Length));
        // A voice left behind would sound in the next clip's mix.
        voice.Destroy();
        return [.. heard, .. new float[(int)(seconds * Mixer.SampleRate) - heard.Length]];
    }
}
