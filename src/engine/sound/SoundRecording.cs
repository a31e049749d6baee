using System.Globalization;

namespace Engine;

/// <summary>
/// Saves everything that a mixer plays until it is disposed. "Mix.wav" is what an audio device would get, each group of
/// voices has a file of its own, such as "Music.wav", and "Sounds.tsv" lists when each sound starts and ends.
/// </summary>
/// <remarks>
/// The recording advances with the world's frames, so it is complete however slowly the machine runs. Meanwhile an
/// audio device gets silence.
/// </remarks>
public sealed class SoundRecording : IDisposable
{
    readonly Mixer _mixer;
    readonly WavWriter _mix;
    readonly Dictionary<MixerGroup, WavWriter> _groups;
    readonly StreamWriter _log;
    readonly float[] _block = new float[Mixer.BlockFrames * 2];
    double _seconds;
    long _frames;

    /// <param name="folder">Where the files go. It is created if necessary.</param>
    public SoundRecording(Mixer mixer, string folder)
    {
        Directory.CreateDirectory(folder);
        _mixer = mixer;
        _mix = Create("Mix");
        _groups = mixer.GroupsWithVoices.ToDictionary(static group => group, group => Create(group.Name));
        _log = new StreamWriter(Path.Combine(folder, "Sounds.tsv"));
        _log.WriteLine("Seconds\tEvent\tGroup\tClip\tPosition\tLength\tVolume\tPitch\tLoops");
        mixer.Recording = this;

        WavWriter Create(string name) => new(Path.Combine(folder, name + ".wav"));
    }

    /// <summary>Mixes and saves the next seconds.</summary>
    internal void Advance(double seconds)
    {
        _seconds += seconds;
        for (var end = (long)Math.Round(_seconds * Mixer.SampleRate); _frames < end; )
        {
            var block = _block.AsSpan(0, (int)Math.Min(Mixer.BlockFrames, end - _frames) * 2);
            _mixer.RenderBlock(block);
            _mix.Write(block);
            _frames += block.Length / 2;
        }
    }

    /// <summary>Saves the next samples of one group. Called under the mixer's lock.</summary>
    internal void Write(MixerGroup group, ReadOnlySpan<float> stereo)
    {
        if (_groups.TryGetValue(group, out var file))
            file.Write(stereo);
    }

    /// <summary>Adds a line to the list of sounds. Called under the mixer's lock.</summary>
    internal void Log(Voice voice, string what) =>
        _log.WriteLine(
            string.Create(
                CultureInfo.InvariantCulture,
                $"{(double)_frames / Mixer.SampleRate:0.000}\t{what}\t{voice.Group?.Name}\t{voice.Clip?.Name}\t{Math.Min(voice.Position, voice.Clip!.Length):0.00}\t{voice.Clip.Length:0.00}\t{voice.Volume:0.00}\t{voice.Pitch:0.00}\t{voice.Loop}"
            )
        );

    public void Dispose()
    {
        _mixer.Recording = null;
        _mix.Dispose();
        foreach (var file in _groups.Values)
            file.Dispose();
        _log.Dispose();
    }
}
