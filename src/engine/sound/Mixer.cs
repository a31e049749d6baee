namespace Engine;

/// <summary>
/// Mixes a world's voices to stereo. The audio thread pulls samples with <see cref="Render"/>; without an audio device,
/// the world's frames advance the voices instead.
/// </summary>
public sealed class Mixer
{
    /// <summary>Output sample frames per second. A sample frame is one left and one right sample.</summary>
    public const int SampleRate = 48000;

    /// <summary>Sample frames mixed per lock, so that the game thread never waits long.</summary>
    internal const int BlockFrames = 256;

    /// <summary>
    /// Seconds without a call to <see cref="Render"/> after which the audio device counts as unplugged.
    /// </summary>
    const double OutputTimeout = 0.5;

    readonly List<Voice> _voices = [];
    readonly Dictionary<string, MixerGroup> _groups = [];
    readonly Dictionary<string, MixerGroup> _parameters = [];
    readonly List<MixerGroup> _duckedGroups = [];
    readonly float[] _sourceBuffer = new float[4096 * 2];

    /// <summary>All groups, beginning with the one for voices that have none.</summary>
    readonly List<MixerGroup> _mixedGroups = [new("Ungrouped", parent: null)];
    float _limiterGain = 1;
    bool _hasOutput;
    bool _paused;
    double _secondsSinceRender;

    internal Lock Lock { get; } = new();

    /// <summary>Scratch buffer into which a voice reads clip samples before resampling them.</summary>
    internal Span<float> SourceBuffer => _sourceBuffer;

    /// <summary>
    /// Set this while an audio device calls <see cref="Render"/>. The world's frames then don't advance the voices,
    /// unless the device stalls.
    /// </summary>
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

    /// <summary>The recording that takes the mix at present, in place of the audio device.</summary>
    internal SoundRecording? Recording
    {
        get;
        set
        {
            lock (Lock)
                field = value;
        }
    }

    internal IEnumerable<MixerGroup> GroupsWithVoices =>
        _voices.Select(static voice => voice.Group).OfType<MixerGroup>().Distinct();

    /// <summary>If true, all voices are silent and keep their positions. They still count as playing.</summary>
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

    /// <summary>Returns the group at a path such as "Master/Music", creating it and its ancestors if needed.</summary>
    /// <param name="parameter">An optional name by which the indexer gets and sets the group's level.</param>
    public MixerGroup AddGroup(string path, string? parameter = null)
    {
        if (!_groups.TryGetValue(path, out var group))
        {
            var slash = path.LastIndexOf('/');
            group = new MixerGroup(path[(slash + 1)..], slash < 0 ? null : AddGroup(path[..slash]));
            _groups.Add(path, group);
            lock (Lock)
                _mixedGroups.Add(group);
        }
        if (parameter is not null)
            _parameters[parameter] = group;
        return group;
    }

    public MixerGroup? FindGroup(string path) => _groups.GetValueOrDefault(path);

    /// <summary>
    /// Turns a group down by some decibels while a voice of another group, such as speech, is heard.
    /// </summary>
    public void Duck(MixerGroup group, MixerGroup under, float by)
    {
        lock (Lock)
        {
            group.DuckUnder(under, by);
            if (!_duckedGroups.Contains(group))
                _duckedGroups.Add(group);
        }
    }

    /// <summary>The level of the group registered under a parameter name, in decibels.</summary>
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

    /// <summary>Fills an audio device's buffer with the next interleaved stereo samples.</summary>
    public void Render(Span<float> stereo)
    {
        if (Recording is not null)
        {
            stereo.Clear();
            return;
        }
        while (stereo.Length > 0)
        {
            var block = stereo[..Math.Min(stereo.Length, BlockFrames * 2)];
            RenderBlock(block);
            stereo = stereo[block.Length..];
        }
    }

    internal void RenderBlock(Span<float> block)
    {
        lock (Lock)
            Mix(block);
        Limit(block);
    }

    /// <summary>Advances all voices by a duration without producing output.</summary>
    public void Advance(double seconds)
    {
        lock (Lock)
        {
            if (_paused)
                return;
            foreach (var voice in _voices)
                voice.Advance(seconds * SampleRate);
        }
    }

    /// <summary>Called once per world frame. Advances the voices if no audio device is doing so.</summary>
    internal void OnWorldFrame(double seconds)
    {
        if (Recording is { } recording)
        {
            recording.Advance(seconds);
            return;
        }
        _secondsSinceRender += seconds;
        if (!HasOutput || _secondsSinceRender > OutputTimeout)
            Advance(seconds);
    }

    void Mix(Span<float> block)
    {
        _secondsSinceRender = 0;
        if (!_paused)
        {
            foreach (var group in _duckedGroups)
                group.UpdateDucking(IsHeard(group.DuckedUnder), block.Length / 2f / SampleRate);
            foreach (var voice in _voices)
                voice.Mix(SamplesOf(voice)[..block.Length]);
        }
        block.Clear();
        foreach (var group in _mixedGroups)
        {
            Recording?.Write(group, group.Samples[..block.Length]);
            group.MoveSamples(block);
        }
    }

    /// <summary>The next samples of a voice's group, to which the voice adds its own.</summary>
    internal Span<float> SamplesOf(Voice voice) => (voice.Group ?? _mixedGroups[0]).Samples;

    bool IsHeard(MixerGroup? group)
    {
        foreach (var voice in _voices)
            if (voice.Group == group && voice.IsHeard)
                return true;
        return false;
    }

    /// <summary>A peak limiter: lowers the gain at once if the mix would clip, then lets it recover slowly.</summary>
    void Limit(Span<float> block)
    {
        // About 12 decibels per second.
        const float Recovery = 1.00003f;
        for (var i = 0; i < block.Length; i += 2)
        {
            var peak = MathF.Max(MathF.Abs(block[i]), MathF.Abs(block[i + 1]));
            _limiterGain = MathF.Min(_limiterGain * Recovery, 1 / MathF.Max(peak, 1));
            block[i] *= _limiterGain;
            block[i + 1] *= _limiterGain;
        }
    }
}
