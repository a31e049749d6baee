using MeltySynth;

namespace Bake.Sounds;

/// <summary>
/// Plays scores on sampled instruments. Each part is recorded by itself and brought to the loudness that the score asks
/// for, whatever the instrument's own is.
/// </summary>
sealed class Band
{
    /// <summary>The players begin only at such frames, so a loop has to be a multiple of it long.</summary>
    const int Block = 64;

    const double RoomSeconds = 1.3;

    /// <summary>Frames at the end of a loop that can still be heard after it.</summary>
    const int RingingOn = 6000 * Block;

    const int DrumChannel = 9;

    readonly SoundFont _font;
    readonly Tuner _tuner;

    /// <param name="soundFont">A file with all instruments.</param>
    public Band(string soundFont)
    {
        _font = new SoundFont(soundFont);
        _tuner = new Tuner(_font);
    }

    /// <summary>A piece that leads into itself: what rings on at its end is heard at its start.</summary>
    public double[][] PlayLoop(Score score, double loudness) => Mix(score, loudness, FramesOf(score), loops: true);

    /// <summary>An introduction, cut off where the loop begins. It ends as the loop does, so the same rings on there.</summary>
    public double[][] PlayInto(Score score, double loudness) => Mix(score, loudness, FramesOf(score));

    /// <summary>A piece that ends and dies away.</summary>
    public double[][] PlayOnce(Score score, double loudness, double tail) =>
        Mix(score, loudness, FramesOf(score) + Wave.Frames(tail));

    static int FramesOf(Score score) => (int)Math.Round(score.Seconds * Wave.Rate / Block) * Block;

    double[][] Mix(Score score, double loudness, int length, bool loops = false)
    {
        var from = loops ? RingingOn : 0;
        var frames = from + length;
        double[][] mix = [new double[frames], new double[frames]];
        var room = new double[frames];
        var parts = score
            .Parts.Where(part => score.Play(part).Count > 0)
            .AsParallel()
            .AsOrdered()
            .WithMergeOptions(ParallelMergeOptions.NotBuffered)
            .Select(part => (part, Record(Touches(score, part, loops), part.Instrument, frames)));
        foreach (var (part, recorded) in parts)
        {
            var own = Loudness.Mean(recorded);
            var gain = Math.Pow(10, (part.Level - 24 - own) / 20);
            for (var channel = 0; channel < 2; channel++)
            {
                // A player keeps some of the place that the recording gives, and leans to a side.
                var side = Math.Min(1, 1 + (channel == 0 ? -part.Side : part.Side));
                for (var i = 0; i < frames; i++)
                {
                    var value = gain * recorded[channel][i];
                    mix[channel][i] += side * value * (1 - 0.3 * part.Room);
                    room[i] += 0.5 * part.Room * value;
                }
            }
        }
        for (var channel = 0; channel < 2; channel++)
        {
            var answer = Room.Answer(new Wave(room).High(180), RoomSeconds, channel).Values;
            var air = new Wave(mix[channel]).High(3000).Values;
            for (var i = 0; i < frames; i++)
                mix[channel][i] += 0.35 * answer[i] + 0.45 * air[i];
        }
        var heard = Array.ConvertAll(mix, channel => channel[from..]);
        var level = Math.Pow(10, (loudness - Loudness.Mean(heard)) / 20);
        foreach (var channel in mix)
            for (var i = 0; i < frames; i++)
                channel[i] *= level;
        Limiter.Apply(mix);
        return Array.ConvertAll(mix, channel => channel[from..]);
    }

    double[][] Record(List<(int Frame, int Key, int Velocity)> touches, Instrument instrument, int frames)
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
        var keys = touches.Select(touch => touch.Key).Distinct();
        var tuning = isDrum ? [] : keys.ToDictionary(key => key, key => _tuner.Listen(instrument, key));
        var usual = isDrum ? 0 : tuning.Values.Average(key => key.Loudness);

        var left = new float[frames];
        var right = new float[frames];
        var done = 0;
        foreach (var (frame, key, velocity) in touches)
        {
            var next = Math.Min(frame / Block * Block, frames);
            synthesizer.Render(left.AsSpan(done, next - done), right.AsSpan(done, next - done));
            done = next;
            // Notes of one name share a channel, so that each can be tuned by itself.
            var channel =
                isDrum ? DrumChannel
                : key % 12 == DrumChannel ? 12
                : key % 12;
            if (velocity == 0)
            {
                synthesizer.NoteOff(channel, key);
                continue;
            }
            var touch = (double)velocity;
            if (!isDrum)
            {
                var bend = (int)Math.Round(8192 * (1 - tuning[key].Cents / 200));
                synthesizer.ProcessMidiMessage(channel, 0xE0, bend % 128, bend / 128);
                // Twice the velocity is 12 decibels.
                touch *= Math.Pow(2, Math.Clamp(usual - tuning[key].Loudness, -6, 6) / 12);
            }
            synthesizer.NoteOn(channel, key, Math.Clamp((int)Math.Round(touch), 10, 127));
        }
        synthesizer.Render(left.AsSpan(done), right.AsSpan(done));
        return Array.ConvertAll(
            [left, right],
            side => new Wave(Array.ConvertAll(side, value => (double)value)).High(instrument.Lowest).Values
        );
    }

    /// <summary>Keys that go down and, with a velocity of 0, up again.</summary>
    static List<(int Frame, int Key, int Velocity)> Touches(Score score, Score.Part part, bool loops)
    {
        var touches = new List<(int Frame, int Key, int Velocity)>();
        var lifts = new Dictionary<int, int>();
        foreach (var start in loops ? [RingingOn - FramesOf(score), RingingOn] : new[] { 0 })
        {
            foreach (var note in score.Play(part))
            {
                var time = score.TimeOf(note.Bar) + note.Late - part.Instrument.Early;
                var end = score.TimeOf(note.Bar + note.Length);
                var length =
                    note.IsShort ? 0.45 * (end - time)
                    : part.Instrument.Rings ? end - time + 0.25
                    : 0.94 * (end - time);
                for (var i = 0; i < note.Keys.Count; i++)
                {
                    var key = note.Keys[i];
                    // Nothing before the first beat: a loop is cut there, in the quiet before what comes.
                    var down = start + Wave.Frames(Math.Max(0, time + i * note.Strum));
                    if (down < 0)
                        continue;
                    // A key has to come up before it can go down again.
                    if (lifts.TryGetValue(key, out var lift) && touches[lift].Frame > down)
                        touches[lift] = (down, key, 0);
                    touches.Add((down, key, Math.Clamp((int)(82 * note.Loudness), 20, 120)));
                    lifts[key] = touches.Count;
                    touches.Add((down + Wave.Frames(Math.Max(0.05, length)), key, 0));
                }
            }
        }
        return [.. touches.OrderBy(touch => touch.Frame / Block).ThenBy(touch => touch.Velocity > 0)];
    }
}
