namespace Engine;

/// <summary>
/// Plays one clip at a time. It hangs on the mixer that made it, until it is destroyed. The game changes it while the
/// sound card's thread plays it; what moves is changed under the mixer's lock.
/// </summary>
public sealed class Voice : Thing
{
    /// <summary>What a volume may change by in a frame, so that nothing clicks: silence to full in 5 ms.</summary>
    const float MostChange = 1f / FadeFrames;
    internal const int FadeFrames = 240;

    /// <summary>A clip has ended when less of it is left, so that sums of frame times can't miss it.</summary>
    const double Tolerance = 1e-6;

    const float FastestPitch = 100;

    readonly Mixer _mixer;
    SoundClip? _clip;
    SoundReader? _reader;
    float _volume = 1;
    float _pitch = 1;

    // In frames of the clip: the place in it, and what it has played in earlier rounds of a loop.
    double _at;
    long _rounds;

    // In frames of the mix.
    double _delay;

    /// <summary>The volume that was last heard.</summary>
    float _heard;

    internal Voice(Mixer mixer, MixerGroup? group)
    {
        _mixer = mixer;
        Group = group;
    }

    /// <summary>Another clip ends the one that plays.</summary>
    public SoundClip? Clip
    {
        get => _clip;
        set
        {
            if (value == _clip)
                return;
            Stop();
            _clip = value;
        }
    }

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get => _volume;
        set => _volume = value > 0 ? MathF.Min(value, 1) : 0;
    }

    /// <summary>A speed; twice as fast is an octave higher.</summary>
    public float Pitch
    {
        get => _pitch;
        set
        {
            // A piece is read and passed at one speed, or it would click.
            lock (_mixer.Lock)
                _pitch = value > 0 ? MathF.Min(value, FastestPitch) : 0;
        }
    }

    public bool Loop { get; set; }

    public bool Mute { get; set; }

    public MixerGroup? Group { get; set; }

    /// <summary>Also while a delay runs; not while paused.</summary>
    public bool Playing { get; private set; }

    /// <summary>The place in the clip, in seconds. Back at 0 after the end.</summary>
    public double Position
    {
        get => _clip is null ? 0 : _at / _clip.Rate;
        set
        {
            if (_clip is null)
                return;
            lock (_mixer.Lock)
            {
                FadeOut();
                (_at, _rounds) = (value > 0 ? Math.Min(value * _clip.Rate, _clip.Frames) : 0, 0);
            }
        }
    }

    /// <summary>Goes on where it was paused or set to; begins anew when it is playing already.</summary>
    /// <param name="delay">In real seconds. A negative one is how far into the clip to begin.</param>
    public void Play(double delay = 0)
    {
        if (IsDestroyed)
            return;
        if (Playing)
            Stop();
        if (delay < 0)
            Position = -delay;
        lock (_mixer.Lock)
        {
            if (_reader is null && _clip.Exists())
                _reader = _clip.Take();
            Playing = _reader is not null;
            if (delay > 0)
                _delay = delay * Mixer.Rate;
        }
        if (_mixer.HasOutput)
            Prepare();
    }

    /// <summary>Has the sound ready for when it is heard.</summary>
    internal void Prepare() => _reader?.Prepare();

    /// <summary>Back to the start.</summary>
    public void Stop()
    {
        lock (_mixer.Lock)
        {
            FadeOut();
            End();
        }
    }

    /// <summary>Keeps its place, and what is left of a delay.</summary>
    public void Pause()
    {
        lock (_mixer.Lock)
        {
            FadeOut();
            Playing = false;
        }
    }

    public void Destroy()
    {
        Stop();
        IsDestroyed = true;
        _mixer.Remove(this);
    }

    /// <summary>Adds the next frames to a mix.</summary>
    internal void Mix(Span<float> stereo)
    {
        if (!Playing)
            return;
        var frames = stereo.Length / 2;
        if (_delay < frames)
        {
            var volume = Mute ? 0 : _volume * (Group?.Amplitude ?? 1);
            // A clip begins as loud as it is; only what starts in the middle has to be faded in.
            if (_at + _rounds == 0)
                _heard = volume;
            if ((_heard > 0 || volume > 0) && _clip!.Frames > 0)
                Add(stereo, volume);
        }
        Move(frames);
    }

    /// <summary>Moves on without being heard.</summary>
    internal void Advance(double frames)
    {
        if (!Playing)
            return;
        _heard = 0;
        Move(frames);
    }

    /// <summary>Leaves a quick fade in the mix where the sound is about to break off.</summary>
    internal void FadeOut()
    {
        if (Playing && _heard > 0)
            Add(_mixer.Fades, 0);
        _heard = 0;
    }

    void Move(double frames)
    {
        var waited = Math.Min(_delay, frames);
        _delay -= waited;
        _at += (frames - waited) * Step;
        var length = _clip!.Frames;
        if (_at < length - Tolerance)
            return;
        if (!Loop || length == 0)
        {
            End();
            return;
        }
        var rounds = (long)(_at / length) * length;
        _at -= rounds;
        _rounds += rounds;
    }

    void End()
    {
        Playing = false;
        (_at, _rounds, _delay, _heard) = (0, 0, 0, 0);
        if (_reader is null)
            return;
        _reader = null;
        _clip!.HandBack();
    }

    /// <summary>Frames of the clip for one of the mix.</summary>
    double Step => (double)_pitch * _clip!.Rate / Mixer.Rate;

    void Add(Span<float> stereo, float volume)
    {
        var clip = _mixer.Clip;
        var step = Step;
        var most = Math.Max(1, (int)((clip.Length / 2 - 4) / Math.Max(step, 0.01)));
        var frames = stereo.Length / 2;
        for (var done = (int)Math.Ceiling(_delay); done < frames; )
        {
            var count = Math.Min(frames - done, most);
            var at = _at + (done - _delay) * step;
            // The curve through four frames needs one before and two after.
            var first = (long)at - 1;
            at -= first;
            var needed = (int)(at + (count - 1) * step) + 3;
            Read(first, clip[..(needed * 2)]);
            var part = stereo.Slice(done * 2, count * 2);
            for (var i = 0; i < part.Length; i += 2)
            {
                _heard += Math.Clamp(volume - _heard, -MostChange, MostChange);
                var place = (int)at;
                var between = (float)(at - place);
                var near = clip.Slice((place - 1) * 2, 8);
                part[i] += _heard * Curve(near[0], near[2], near[4], near[6], between);
                part[i + 1] += _heard * Curve(near[1], near[3], near[5], near[7], between);
                at += step;
            }
            done += count;
        }
    }

    /// <summary>Reads frames around the present place: silence before the first and, unless it loops, after the last.</summary>
    void Read(long first, Span<float> stereo)
    {
        var before = (int)Math.Clamp(-first - _rounds, 0, stereo.Length / 2);
        var after = Loop ? 0 : (int)Math.Clamp(first + stereo.Length / 2 - _clip!.Frames, 0, stereo.Length / 2);
        stereo[..(before * 2)].Clear();
        stereo[^(after * 2)..].Clear();
        if (before * 2 < stereo.Length - after * 2)
            _reader!.Read(_rounds + first + before, stereo[(before * 2)..^(after * 2)]);
    }

    /// <summary>A smooth curve through b and c, with the slopes that their neighbours give it.</summary>
    static float Curve(float a, float b, float c, float d, float t)
    {
        var slope = 0.5f * (c - a);
        var bend = a - 2.5f * b + 2 * c - 0.5f * d;
        var twist = 0.5f * (d - a) + 1.5f * (b - c);
        return ((twist * t + bend) * t + slope) * t + b;
    }
}
