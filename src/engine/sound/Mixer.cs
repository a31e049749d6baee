namespace Engine;

/// <summary>
/// Mixes the voices of a world to one stereo sound. The sound card's thread takes it with <see cref="Render"/>; where
/// nobody listens, the world's frames move the voices on.
/// </summary>
public sealed class Mixer
{
    /// <summary>Frames a second; a frame is a value for the left and one for the right.</summary>
    public const int Rate = 48000;

    /// <summary>Mixed at a time, so that the game never waits long for the lock.</summary>
    const int Piece = 256;

    /// <summary>Seconds after which a sound card that no longer asks counts as pulled out.</summary>
    const double Patience = 0.5;

    readonly List<Voice> _voices = [];
    readonly Dictionary<string, MixerGroup> _groups = [];
    readonly Dictionary<string, MixerGroup> _parameters = [];
    readonly float[] _clip = new float[4096 * 2];
    readonly float[] _fades = new float[Voice.FadeFrames * 2];
    float _limit = 1;
    bool _hasOutput;
    bool _paused;
    double _unasked;

    internal Lock Lock { get; } = new();

    /// <summary>Where voices lay out the piece of a clip that they read.</summary>
    internal Span<float> Clip => _clip;

    /// <summary>Last moments of voices that broke off, for the start of the next piece.</summary>
    internal Span<float> Fades => _fades;

    /// <summary>Set by whoever renders at the pace of a sound card; the world's frames then leave the voices alone.</summary>
    public bool HasOutput
    {
        get => _hasOutput;
        set
        {
            if (value == _hasOutput)
                return;
            lock (Lock)
            {
                _hasOutput = value;
                if (!value)
                    return;
                foreach (var voice in _voices)
                    voice.Prepare();
            }
        }
    }

    /// <summary>Stops every voice where it is; none of them notices.</summary>
    public bool Paused
    {
        get => _paused;
        set
        {
            lock (Lock)
            {
                if (value && !_paused)
                {
                    foreach (var voice in _voices)
                        voice.FadeOut();
                }
                _paused = value;
            }
        }
    }

    /// <summary>Makes a group, and those above it that don't exist yet. They are the game's own.</summary>
    /// <param name="parameter">A name under which the group's level can be changed as well.</param>
    public MixerGroup AddGroup(string path, string? parameter = null)
    {
        if (!_groups.TryGetValue(path, out var group))
        {
            var slash = path.LastIndexOf('/');
            group = new MixerGroup(path, slash < 0 ? null : AddGroup(path[..slash]));
            _groups.Add(path, group);
        }
        if (parameter is not null)
            _parameters[parameter] = group;
        return group;
    }

    public MixerGroup? FindGroup(string path) => _groups.GetValueOrDefault(path);

    /// <summary>The level of the group that has this parameter, in decibels.</summary>
    public float this[string parameter]
    {
        get => _parameters[parameter].Level;
        set => _parameters[parameter].Level = value;
    }

    public Voice AddVoice(MixerGroup? group = null)
    {
        var voice = new Voice(this, group);
        lock (Lock)
            _voices.Add(voice);
        return voice;
    }

    internal void Remove(Voice voice)
    {
        lock (Lock)
            _voices.Remove(voice);
    }

    /// <summary>Fills the span with the next frames, left and right in turns.</summary>
    public void Render(Span<float> stereo)
    {
        while (stereo.Length > 0)
        {
            var piece = stereo[..Math.Min(stereo.Length, Piece * 2)];
            lock (Lock)
                Mix(piece);
            Limit(piece);
            stereo = stereo[piece.Length..];
        }
    }

    /// <summary>Moves every voice on as if that much had been rendered.</summary>
    public void Advance(double seconds)
    {
        lock (Lock)
        {
            if (_paused)
                return;
            foreach (var voice in _voices)
                voice.Advance(seconds * Rate);
        }
    }

    /// <summary>A frame of the world has gone by.</summary>
    internal void Follow(double seconds)
    {
        _unasked += seconds;
        if (!HasOutput || _unasked > Patience)
            Advance(seconds);
    }

    void Mix(Span<float> piece)
    {
        _unasked = 0;
        var faded = Math.Min(piece.Length, _fades.Length);
        _fades.AsSpan(0, faded).CopyTo(piece);
        piece[faded..].Clear();
        _fades.AsSpan(faded).CopyTo(_fades);
        _fades.AsSpan(_fades.Length - faded).Clear();
        if (_paused)
            return;
        foreach (var voice in _voices)
            voice.Mix(piece);
    }

    /// <summary>Turns the whole mix down while it is too loud, and slowly up again, instead of cutting off its peaks.</summary>
    void Limit(Span<float> piece)
    {
        // 12 decibels a second.
        const float Recovery = 1.00003f;
        for (var i = 0; i < piece.Length; i += 2)
        {
            var peak = MathF.Max(MathF.Abs(piece[i]), MathF.Abs(piece[i + 1]));
            _limit = MathF.Min(_limit * Recovery, 1 / MathF.Max(peak, 1));
            piece[i] *= _limit;
            piece[i + 1] *= _limit;
        }
    }
}
