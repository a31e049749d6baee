using MeltySynth;

namespace Bake.Sounds;

/// <summary>
/// Renders scores with a sound font. Each part is rendered separately and normalized to the level in the score, however
/// loud the instrument's samples are.
/// </summary>
sealed class ScoreRenderer
{
    /// <summary>
    /// The synthesizer's block size in samples. Notes start only at block boundaries, so a loop's length must be a
    /// multiple of it.
    /// </summary>
    const int Block = 64;

    const double ReverbSeconds = 1.3;

    /// <summary>
    /// Samples from the end of a loop that are rendered before its start, so that their tails carry over.
    /// </summary>
    const int PreRoll = 6000 * Block;

    const int DrumChannel = 9;

    readonly SoundFont _font;
    readonly Tuner _tuner;

    /// <param name="soundFont">Path of a General MIDI sound font.</param>
    public ScoreRenderer(string soundFont)
    {
        _font = new SoundFont(soundFont);
        _tuner = new Tuner(_font);
    }

    /// <summary>Renders a seamless stereo loop: the tails of its last notes sound at its start.</summary>
    public double[][] RenderLoop(Score score, double loudness) => Mix(score, loudness, FramesOf(score), loops: true);

    /// <summary>
    /// Renders an intro, cut off where the loop begins. Its score must end as the loop's does, so that the tails at the
    /// loop's start fit.
    /// </summary>
    public double[][] RenderIntro(Score score, double loudness) => Mix(score, loudness, FramesOf(score));

    /// <summary>Renders a piece followed by <paramref name="tail"/> seconds in which it dies away.</summary>
    public double[][] RenderOnce(Score score, double loudness, double tail) =>
        Mix(score, loudness, FramesOf(score) + Wave.SampleCount(tail));

    static int FramesOf(Score score) => (int)Math.Round(score.Seconds * Wave.Rate / Block) * Block;

    double[][] Mix(Score score, double loudness, int length, bool loops = false)
    {
        var from = loops ? PreRoll : 0;
        var frames = from + length;
        double[][] mix = [new double[frames], new double[frames]];
        var reverbSend = new double[frames];
        var parts = score
            .Parts.Where(part => score.NotesOf(part).Count > 0)
            .AsParallel()
            .AsOrdered()
            .WithMergeOptions(ParallelMergeOptions.NotBuffered)
            .Select(part => (part, RenderPart(NoteEvents(score, part, loops), part.Instrument, frames)));
        foreach (var (part, recorded) in parts)
        {
            var own = Loudness.Mean(recorded);
            var gain = Math.Pow(10, (part.Level - 24 - own) / 20);
            for (var channel = 0; channel < 2; channel++)
            {
                // Pan by attenuating the opposite channel, which keeps part of the samples' stereo image.
                var side = Math.Min(1, 1 + (channel == 0 ? -part.Pan : part.Pan));
                for (var i = 0; i < frames; i++)
                {
                    var value = gain * recorded[channel][i];
                    mix[channel][i] += side * value * (1 - 0.3 * part.Reverb);
                    reverbSend[i] += 0.5 * part.Reverb * value;
                }
            }
        }
        for (var channel = 0; channel < 2; channel++)
        {
            var reverb = Reverb.Render(new Wave(reverbSend).HighPass(180), ReverbSeconds, channel).Samples;
            var air = new Wave(mix[channel]).HighPass(3000).Samples;
            for (var i = 0; i < frames; i++)
                mix[channel][i] += 0.35 * reverb[i] + 0.45 * air[i];
        }
        var heard = Array.ConvertAll(mix, channel => channel[from..]);
        Limiter.Amplify(loudness - Loudness.Mean(heard), mix);
        return Array.ConvertAll(mix, channel => channel[from..]);
    }

    double[][] RenderPart(List<(int Frame, int Key, int Velocity)> events, Instrument instrument, int frames)
    {
        var synthesizer = new Synthesizer(
            _font,
            new SynthesizerSettings(Wave.Rate)
            {
                EnableReverbAndChorus = false,
                BlockSize = Block,
                MaximumPolyphony = 256,
            }
        );
        var isDrum = instrument.Drums.Length > 0;
        for (var channel = 0; channel < 16; channel++)
        {
            synthesizer.ProcessMidiMessage(channel, 0xB0, 0, instrument.Bank % 128);
            synthesizer.ProcessMidiMessage(channel, 0xC0, instrument.Program, 0);
        }
        var keys = events.Select(noteEvent => noteEvent.Key).Distinct();
        var tuning = isDrum ? [] : keys.ToDictionary(key => key, key => _tuner.Measure(instrument, key));
        var meanLoudness = isDrum ? 0 : tuning.Values.Average(key => key.Loudness);

        var left = new float[frames];
        var right = new float[frames];
        var done = 0;
        foreach (var (frame, key, velocity) in events)
        {
            var next = Math.Min(frame / Block * Block, frames);
            synthesizer.Render(left.AsSpan(done, next - done), right.AsSpan(done, next - done));
            done = next;
            // Each pitch class has its own MIDI channel, so that pitch bend can tune it separately.
            var channel =
                isDrum ? DrumChannel
                : key % 12 == DrumChannel ? 12
                : key % 12;
            if (velocity == 0)
            {
                synthesizer.NoteOff(channel, key);
                continue;
            }
            var corrected = (double)velocity;
            if (!isDrum)
            {
                var bend = (int)Math.Round(8192 * (1 - tuning[key].Cents / 200));
                synthesizer.ProcessMidiMessage(channel, 0xE0, bend % 128, bend / 128);
                // Doubling the velocity adds 12 dB.
                corrected *= Math.Pow(2, Math.Clamp(meanLoudness - tuning[key].Loudness, -6, 6) / 12);
            }
            synthesizer.NoteOn(channel, key, Math.Clamp((int)Math.Round(corrected), 10, 127));
        }
        synthesizer.Render(left.AsSpan(done), right.AsSpan(done));
        return Array.ConvertAll(
            [left, right],
            side => new Wave(Array.ConvertAll(side, value => (double)value)).HighPass(instrument.LowCut).Samples
        );
    }

    /// <summary>Returns a part's note-on and note-off events in time order. Velocity 0 is note-off.</summary>
    static List<(int Frame, int Key, int Velocity)> NoteEvents(Score score, Score.Part part, bool loops)
    {
        var events = new List<(int Frame, int Key, int Velocity)>();
        var noteOffs = new Dictionary<int, int>();
        foreach (var start in loops ? [PreRoll - FramesOf(score), PreRoll] : new[] { 0 })
        {
            foreach (var note in score.NotesOf(part))
            {
                var time = score.TimeOf(note.Bar) + note.Jitter - part.Instrument.LeadTime;
                var end = score.TimeOf(note.Bar + note.Length);
                var length =
                    note.IsShort ? 0.45 * (end - time)
                    : part.Instrument.Rings ? end - time + 0.25
                    : 0.94 * (end - time);
                for (var i = 0; i < note.Keys.Count; i++)
                {
                    var key = note.Keys[i];
                    // No note starts before the first beat, because a loop is cut there.
                    var down = start + Wave.SampleCount(Math.Max(0, time + i * note.Strum));
                    if (down < 0)
                        continue;
                    // Release a key that is still held before striking it again.
                    if (noteOffs.TryGetValue(key, out var noteOff) && events[noteOff].Frame > down)
                        events[noteOff] = (down, key, 0);
                    events.Add((down, key, Math.Clamp((int)(82 * note.Loudness), 20, 120)));
                    noteOffs[key] = events.Count;
                    events.Add((down + Wave.SampleCount(Math.Max(0.05, length)), key, 0));
                }
            }
        }
        return [.. events.OrderBy(noteEvent => noteEvent.Frame / Block).ThenBy(noteEvent => noteEvent.Velocity > 0)];
    }
}
