using System.Numerics;

namespace Engine;

/// <summary>
/// Plays one clip at a time, at a place that can be read and set. Made by the mixer, owned by whoever asked for it;
/// the game thread steers it while the sound thread draws from it.
/// </summary>
public sealed class Voice : Thing
{
    const float MaxPitch = 4;

    /// <summary>Most frames of a clip that pass in one of the mix: the highest pitch at the highest sample rate.</summary>
    internal const int MaxStep = 16;

    /// <summary>One frame before and two after the pair's first are looked at to tell what lies between two.</summary>
    internal const int Around = 4;

    /// <summary>Full volume is reached in 5 ms: at once would click.</summary>
    const float GainStep = 1 / (0.005f * Mixer.SampleRate);

    /// <summary>Less than this part of a frame before its end a clip has ended.</summary>
    const double Rounding = 0.001;

    readonly Mixer _mixer;
    readonly Vector2[] _around = new Vector2[Around];
    SoundClip? _clip;
    SoundReader? _reader;
    volatile bool _playing;
    long _delay;
    double _place;
    int _next;
    bool _ready;
    float _gain;
    Vector2 _last;

    internal Voice(Mixer mixer) => _mixer = mixer;

    public MixerGroup? Group { get; set; }

    public bool Loop { get; set; }

    /// <summary>Takes away the sound; the clip runs on.</summary>
    public bool Mute { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Volume
    {
        get;
        set => field = value > 0 ? Math.Min(value, 1) : 0;
    } = 1;

    /// <summary>Speed of the clip, up to 4 times; changes at once.</summary>
    public float Pitch
    {
        get;
        set => field = value > 0 ? Math.Min(value, MaxPitch) : 0;
    } = 1;

    /// <summary>Stays after its end. Another one stops the voice.</summary>
    public SoundClip? Clip
    {
        get => _clip;
        set
        {
            lock (_mixer.Lock)
            {
                if (value == _clip)
                    return;
                Halt();
                _clip = value;
            }
        }
    }

    /// <summary>True from the call of <see cref="Play"/> on, a delay included, until the clip's end.</summary>
    public bool Playing => _playing;

    /// <summary>Seconds from the start of the clip. A voice that doesn't play starts from here.</summary>
    public double Position
    {
        get => _clip is null ? 0 : _place / _clip.SampleRate;
        set
        {
            lock (_mixer.Lock)
            {
                MoveTo(_clip is not null && value > 0 ? Math.Min(value * _clip.SampleRate, _clip.FrameCount) : 0);
            }
        }
    }

    /// <summary>
    /// Starts the clip, or goes on where it was paused. A delay counts in real seconds; a negative one is the position
    /// to start from. Does nothing without a clip or while the voice plays.
    /// </summary>
    public void Play(double delay = 0)
    {
        lock (_mixer.Lock)
        {
            if (IsDestroyed || _playing || !_clip.Exists())
                return;
            if (_reader is null)
            {
                _clip.Hold();
                _reader = _clip.Open();
            }
            if (delay > 0)
                _delay = (long)Math.Round(delay * Mixer.SampleRate);
            else if (delay < 0)
                MoveTo(Math.Min(-delay * _clip.SampleRate, _clip.FrameCount));
            _playing = true;
        }
    }

    public void Pause()
    {
        lock (_mixer.Lock)
        {
            Cut();
            _playing = false;
        }
    }

    public void Stop()
    {
        lock (_mixer.Lock)
            Halt();
    }

    public void Destroy()
    {
        lock (_mixer.Lock)
        {
            Halt();
            _clip = null;
            IsDestroyed = true;
            _mixer.Remove(this);
        }
    }

    void Halt()
    {
        MoveTo(0);
        _delay = 0;
        _playing = false;
        if (_reader is null)
            return;
        _reader = null;
        _clip!.LetGo();
    }

    /// <summary>Breaks the sound off without a click; it comes back from silence.</summary>
    internal void Cut()
    {
        _mixer.FadeOut(_last);
        _last = default;
        _gain = 0;
    }

    /// <summary>What comes next doesn't continue what was heard last.</summary>
    void MoveTo(double place)
    {
        Cut();
        _place = place;
        _ready = false;
    }

    /// <summary>Lets frames of the mix pass and adds the sound to them, or, when the mix is empty, only passes.</summary>
    internal void Run(long frames, Span<Vector2> mix)
    {
        if (!_playing)
            return;
        var waited = Math.Min(_delay, frames);
        _delay -= waited;
        frames -= waited;
        if (frames == 0 || _clip!.FrameCount == 0 && Loop)
            return;

        var step = (double)Pitch * _clip.SampleRate / Mixer.SampleRate;
        var left = Math.Ceiling((_clip.FrameCount - _place) / step - Rounding);
        var ends = !Loop && left <= frames;
        if (ends)
            frames = (long)left;
        var to = _place + frames * step;
        if (mix.IsEmpty)
            _ready = false;
        else if (frames > 0)
            Sound(mix.Slice((int)waited, (int)frames), step, to);
        if (ends)
            Halt();
        else
            _place = Loop ? to % _clip.FrameCount : to;
    }

    void Sound(Span<Vector2> mix, double step, double to)
    {
        var loudness = Mute ? 0 : Volume * (Group?.Gain ?? 1);
        if (!_ready)
        {
            _ready = true;
            _next = (int)_place;
            _around[0] = default;
            ReadOn(_around.AsSpan(1));
            _gain = _place == 0 ? loudness : 0;
        }

        var passed = (int)to - (int)_place;
        var source = _mixer.Scratch.AsSpan(0, Around + passed);
        _around.CopyTo(source);
        ReadOn(source[Around..]);
        source[passed..].CopyTo(_around);

        var start = _place - (int)_place;
        for (var i = 0; i < mix.Length; i++)
        {
            var at = start + i * step;
            var frame = (int)at;
            _gain = Math.Clamp(loudness, _gain - GainStep, _gain + GainStep);
            _last = Between(source.Slice(frame, Around), (float)(at - frame)) * _gain;
            mix[i] += _last;
        }
    }

    /// <summary>The next frames of the clip: over its seam when it loops, silence after its end when it doesn't.</summary>
    void ReadOn(Span<Vector2> frames)
    {
        while (frames.Length > 0)
        {
            if (_next >= _clip!.FrameCount)
            {
                if (!Loop)
                {
                    frames.Clear();
                    return;
                }
                _next = 0;
            }
            var piece = frames[..Math.Min(frames.Length, _clip.FrameCount - _next)];
            _reader!.Read(_next, piece);
            _next += piece.Length;
            frames = frames[piece.Length..];
        }
    }

    /// <summary>The value at a share of the way from the second to the third frame, on a smooth curve through all.</summary>
    static Vector2 Between(ReadOnlySpan<Vector2> near, float share)
    {
        var (a, b, c, d) = (near[0], near[1], near[2], near[3]);
        var slope = c - a;
        var bend = 2 * a - 5 * b + 4 * c - d;
        var twist = 3 * (b - c) + d - a;
        return b + share / 2 * (slope + share * (bend + share * twist));
    }
}
