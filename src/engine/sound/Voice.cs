namespace Engine;

/// <summary>
/// Plays one sound clip at a time through the mixer that created it, until it is destroyed. The game thread controls a
/// voice while the audio thread mixes it, so playback state changes under the mixer's lock.
/// </summary>
public sealed class Voice : EngineObject
{
    /// <summary>The largest gain change per sample frame, to avoid clicks: silence to full volume in 5 ms.</summary>
    const float MaxGainStep = 1f / FadeFrames;
    internal const int FadeFrames = 240;

    /// <summary>
    /// A clip has ended when fewer sample frames than this remain; it absorbs rounding errors in frame times.
    /// </summary>
    const double Tolerance = 1e-6;

    const float MaxPitch = 100;

    readonly Mixer _mixer;
    SoundClip? _clip;
    SoundReader? _reader;
    float _volume = 1;
    float _pitch = 1;

    // In sample frames of the clip: the current position, and the total played in earlier loops.
    double _position;
    long _loopedFrames;

    // The remaining start delay, in sample frames of the output.
    double _delay;

    /// <summary>The gain applied to the last mixed sample, which ramps towards the target volume.</summary>
    float _gain;
    float _level;

    /// <summary>True from a call to <see cref="Play"/> until the first sample is mixed.</summary>
    bool _isStarting;

    internal Voice(Mixer mixer, MixerGroup? group)
    {
        _mixer = mixer;
        Group = group;
    }

    /// <summary>The clip to play. Assigning a different clip stops playback.</summary>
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

    /// <summary>Linear volume, from 0 to 1.</summary>
    public float Volume
    {
        get => _volume;
        set => _volume = value > 0 ? MathF.Min(value, 1) : 0;
    }

    /// <summary>Playback speed multiplier; 2 is an octave higher.</summary>
    public float Pitch
    {
        get => _pitch;
        set
        {
            // A block must be mixed and advanced at the same pitch, or it would click.
            lock (_mixer.Lock)
                _pitch = value > 0 ? MathF.Min(value, MaxPitch) : 0;
        }
    }

    public bool Loop { get; set; }

    public bool Mute { get; set; }

    public MixerGroup? Group { get; set; }

    /// <summary>
    /// True while the voice is playing or waiting out its start delay; false after <see cref="Pause"/>.
    /// </summary>
    public bool IsPlaying { get; private set; }

    /// <summary>False while the voice is muted, turned down or still waiting out its start delay.</summary>
    internal bool IsHeard => IsPlaying && !Mute && _volume > 0 && _delay <= 0;

    /// <summary>
    /// The clip's peak amplitude in the block that was mixed last. Null while the voice isn't heard, because the clip
    /// is not decoded then.
    /// </summary>
    public float? Level => _gain > 0 ? _level : null;

    /// <summary>The playback position in the clip, in seconds. It returns to 0 when the clip ends.</summary>
    public double Position
    {
        get => _clip is null ? 0 : _position / _clip.SampleRate;
        set
        {
            if (_clip is null)
                return;
            lock (_mixer.Lock)
            {
                FadeOut();
                (_position, _loopedFrames) = (value > 0 ? Math.Min(value * _clip.SampleRate, _clip.Frames) : 0, 0);
            }
        }
    }

    /// <summary>Plays from the current position, or restarts the clip if it is already playing.</summary>
    /// <param name="delay">Real-time seconds before the start.</param>
    /// <param name="from">The position in seconds from which to play instead.</param>
    public void Play(double delay = 0, double? from = null)
    {
        if (IsDestroyed)
            return;
        if (IsPlaying)
            Stop();
        if (from is { } position)
            Position = position;
        lock (_mixer.Lock)
        {
            if (_reader is null && _clip.Exists())
                _reader = _clip.AcquireReader();
            IsPlaying = _isStarting = _reader is not null;
            if (delay > 0)
                _delay = delay * Mixer.SampleRate;
        }
        if (_mixer.HasOutput)
            Prepare();
    }

    /// <summary>Starts decoding ahead, so that playback begins without a delay.</summary>
    internal void Prepare() => _reader?.Prepare();

    /// <summary>Stops playback and resets the position to the start.</summary>
    public void Stop()
    {
        lock (_mixer.Lock)
        {
            FadeOut();
            End();
        }
    }

    /// <summary>Pauses playback, keeping the position and any remaining start delay.</summary>
    public void Pause()
    {
        lock (_mixer.Lock)
        {
            FadeOut();
            _mixer.Recording?.Log(this, "pauses");
            IsPlaying = false;
        }
    }

    public void Destroy()
    {
        Stop();
        IsDestroyed = true;
        _mixer.Remove(this);
    }

    /// <summary>Adds the voice's next samples to an interleaved stereo buffer.</summary>
    internal void Mix(Span<float> stereo)
    {
        if (!IsPlaying)
            return;
        var frames = stereo.Length / 2;
        if (_delay < frames)
        {
            if (_isStarting)
                _mixer.Recording?.Log(this, "starts");
            _isStarting = false;
            var volume = Mute ? 0 : _volume * (Group?.Amplitude ?? 1);
            // Start at full gain at the beginning of a clip; only a start in the middle needs a fade-in.
            if (_position + _loopedFrames == 0)
                _gain = volume;
            if ((_gain > 0 || volume > 0) && _clip!.Frames > 0)
                Resample(stereo, volume);
        }
        MovePosition(frames);
    }

    /// <summary>Advances playback by a number of output sample frames without producing sound.</summary>
    internal void Advance(double frames)
    {
        if (!IsPlaying)
            return;
        _gain = 0;
        MovePosition(frames);
    }

    /// <summary>Queues a short fade-out in the mixer, so that the interruption that follows doesn't click.</summary>
    internal void FadeOut()
    {
        if (IsPlaying && _gain > 0)
            Resample(_mixer.SamplesOf(this)[..(FadeFrames * 2)], 0);
        _gain = 0;
    }

    void MovePosition(double frames)
    {
        var waited = Math.Min(_delay, frames);
        _delay -= waited;
        _position += (frames - waited) * Step;
        var length = _clip!.Frames;
        if (_position < length - Tolerance)
            return;
        if (!Loop || length == 0)
        {
            End();
            return;
        }
        var looped = (long)(_position / length) * length;
        _position -= looped;
        _loopedFrames += looped;
    }

    void End()
    {
        if (IsPlaying && !_isStarting)
            _mixer.Recording?.Log(this, "ends");
        IsPlaying = false;
        (_position, _loopedFrames, _delay, _gain) = (0, 0, 0, 0);
        if (_reader is null)
            return;
        _reader = null;
        _clip!.ReleaseReader();
    }

    /// <summary>Clip sample frames per output sample frame.</summary>
    double Step => (double)_pitch * _clip!.SampleRate / Mixer.SampleRate;

    void Resample(Span<float> stereo, float volume)
    {
        const int Before = SincFilter.Length / 2 - 1;
        var clip = _mixer.SourceBuffer;
        var step = Step;
        var maxCount = Math.Max(1, (int)((clip.Length / 2 - SincFilter.Length) / Math.Max(step, 0.01)));
        var frames = stereo.Length / 2;
        for (var done = (int)Math.Ceiling(_delay); done < frames; )
        {
            var count = Math.Min(frames - done, maxCount);
            var position = _position + (done - _delay) * step;
            var first = (long)position - Before;
            position -= first + Before;
            var needed = (int)(position + (count - 1) * step) + SincFilter.Length;
            Read(first, clip[..(needed * 2)]);
            _level = Peak(clip[..(needed * 2)]);
            var part = stereo.Slice(done * 2, count * 2);
            for (var i = 0; i < part.Length; i += 2)
            {
                _gain += Math.Clamp(volume - _gain, -MaxGainStep, MaxGainStep);
                var index = (int)position;
                var frame = SincFilter.At(clip[(index * 2)..], (float)(position - index));
                part[i] += _gain * frame.X;
                part[i + 1] += _gain * frame.Y;
                position += step;
            }
            done += count;
        }
    }

    static float Peak(ReadOnlySpan<float> stereo)
    {
        // A few left samples are enough for a level.
        const int Stride = 14;
        var peak = 0f;
        for (var i = 0; i < stereo.Length; i += Stride)
            peak = MathF.Max(peak, MathF.Abs(stereo[i]));
        return peak;
    }

    /// <summary>Reads clip frames, padding with silence before the start and, unless looping, after the end.</summary>
    void Read(long first, Span<float> stereo)
    {
        var before = (int)Math.Clamp(-first - _loopedFrames, 0, stereo.Length / 2);
        var after = Loop ? 0 : (int)Math.Clamp(first + stereo.Length / 2 - _clip!.Frames, 0, stereo.Length / 2);
        stereo[..(before * 2)].Clear();
        stereo[^(after * 2)..].Clear();
        if (before * 2 < stereo.Length - after * 2)
            _reader!.Read(_loopedFrames + first + before, stereo[(before * 2)..^(after * 2)]);
    }
}
