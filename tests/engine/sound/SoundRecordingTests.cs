/*
 * Records a mixer to files and reads them back to check both the sound and the list of events. Two
 * voices in separate groups play tones of different pitch, so each can be recognised in a file by
 * its amplitude at that pitch. Frames of 1/60 s drive the recording, and the files are read after
 * it is disposed.
 */
using System.Runtime.InteropServices;

namespace Engine.Tests;

public sealed class SoundRecordingTests : IDisposable
{
    readonly TestWorld _test = new();
    readonly TemporaryFolder _folder = new();

    [Fact]
    public void The_mix_and_each_group_are_saved_with_a_list_of_what_started_when()
    {
        var mixer = _test.World.Sound;
        var (music, speech) = (Voice("Master/Music", 400), Voice("Master/Speech", 1000));
        using (new SoundRecording(mixer, _folder.Path))
        {
            music.Loop = true;
            music.Play();
            speech.Play(delay: 0.5);
            _test.Frames(60);
            // While recording, rendering by hand yields silence and adds nothing to the files,
            // which still hold exactly 2 s.
            Assert.All(mixer.RenderLeftChannel(0.1), static value => Assert.Equal(0, value));
            music.Stop();
            _test.Frames(60);
        }

        var (mix, tune, words) = (Heard("Mix"), Heard("Music"), Heard("Speech"));
        Assert.Equal(2 * Mixer.SampleRate, mix.Length);
        // The music stops at sample 48000. The check resumes 500 samples later, about 10 ms, to
        // leave out the transition.
        Assert.Equal((0.5, 0), (Level(tune[..48000], 400), Level(tune[48500..], 400)));
        Assert.Equal((0, 0.5), (Level(words[..24000], 1000), Level(words[24000..72000], 1000)));
        // The tolerance is about three 16-bit steps of 1/32767.
        Assert.All(mix.Index(), each => Assert.Equal(tune[each.Index] + words[each.Index], each.Item, 0.0001f));
        var sounds = File.ReadLines(_folder["Sounds.tsv"]).Skip(1).Select(static line => line.Split('\t'));
        Assert.Equal(
            ["0.000 starts Music 400", "0.500 starts Speech 1000", "1.000 ends Music 400", "1.499 ends Speech 1000"],
            sounds.Select(static sound => string.Join(' ', sound[..4]))
        );

        Voice Voice(string group, int pitch)
        {
            var voice = mixer.AddVoice(mixer.AddGroup(group));
            // The clip is named after its pitch, which then shows up in the list's fourth column.
            voice.Clip = new SoundClip($"{pitch}", TestSounds.Wav(1, pitch), "");
            return voice;
        }

        static double Level(float[] sound, int pitch) => Math.Round(sound.AmplitudeAt(pitch), 2);
    }

    /// <summary>Returns the left channel of a recorded file.</summary>
    float[] Heard(string name)
    {
        const int Header = 44;
        var samples = MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(_folder[name + ".wav"]).AsSpan(Header));
        return [.. samples.ToArray().Where(static (_, i) => i % 2 == 0).Select(static value => value / 32767f)];
    }

    public void Dispose()
    {
        _test.Dispose();
        _folder.Dispose();
    }
}
