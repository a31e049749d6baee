using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// Joins all voices of a world into one stereo stream. A sound thread draws the stream with <see cref="Render"/>;
/// where nothing listens, <see cref="Advance"/> lets the same time pass.
/// </summary>
public sealed class Mixer
{
    public const int SampleRate = 48_000;

    /// <summary>The lock is given free after each piece, so that the game never waits long for it.</summary>
    const int PieceFrames = 256;

    const float TailFading = 0.98f;

    /// <summary>Half a second to twice the loudness: faster would be heard as trembling.</summary>
    static readonly float _limitRecovery = MathF.Pow(2, 1 / (0.5f * SampleRate));

    readonly List<Voice> _voices = [];
    readonly Dictionary<string, MixerGroup> _groups = [];
    readonly Dictionary<string, MixerGroup> _parameters = [];
    Vector2 _tail;
    float _limit = 1;
    double _owed;

    /// <param name="groups">Paths such as "Master/Music"; the groups above them come by themselves.</param>
    /// <param name="parameters">Names under which the level of a group can be set, each with the group's path.</param>
    public Mixer(IEnumerable<string> groups, IReadOnlyDictionary<string, string> parameters)
    {
        foreach (var path in groups)
            AddGroup(path);
        foreach (var (name, path) in parameters)
            _parameters[name] = AddGroup(path);
    }

    internal Lock Lock { get; } = new();

    /// <summary>Room for the source frames of one piece, used by one voice after the other.</summary>
    internal Vector2[] Scratch { get; } = new Vector2[PieceFrames * Voice.MaxStep + Voice.Around + 1];

    /// <summary>A sound thread renders the mix; else the world advances it.</summary>
    public bool HasListener { get; set; }

    /// <summary>Everything stands still and nothing sounds.</summary>
    public bool Paused
    {
        get;
        set
        {
            lock (Lock)
            {
                field = value;
                foreach (var voice in _voices)
                    voice.Cut();
            }
        }
    }

    MixerGroup AddGroup(string path)
    {
        if (_groups.TryGetValue(path, out var group))
            return group;
        var parent = path.LastIndexOf('/') is > 0 and var end ? AddGroup(path[..end]) : null;
        return _groups[path] = new MixerGroup(path, parent);
    }

    public MixerGroup? FindGroup(string path) => _groups.GetValueOrDefault(path);

    /// <summary>The group whose level goes by this name.</summary>
    public MixerGroup? FindParameter(string name) => _parameters.GetValueOrDefault(name);

    public Voice AddVoice(MixerGroup? group = null, string name = "")
    {
        var voice = new Voice(this) { Group = group, Name = name };
        lock (Lock)
            _voices.Add(voice);
        return voice;
    }

    internal void Remove(Voice voice) => _voices.Remove(voice);

    /// <summary>Lets what was just heard of a voice fade within milliseconds, since a sudden end would click.</summary>
    internal void FadeOut(Vector2 last) => _tail += last;

    /// <summary>Fills the span with the next part of the stream, left and right by turns.</summary>
    public void Render(Span<float> interleavedStereo)
    {
        var frames = MemoryMarshal.Cast<float, Vector2>(interleavedStereo);
        while (frames.Length > 0)
        {
            var piece = frames[..Math.Min(frames.Length, PieceFrames)];
            lock (Lock)
                RenderPiece(piece);
            frames = frames[piece.Length..];
        }
    }

    void RenderPiece(Span<Vector2> piece)
    {
        piece.Clear();
        if (!Paused)
            foreach (var voice in _voices)
                voice.Run(piece.Length, piece);
        if (_tail.LengthSquared() < 1e-12f)
            _tail = default;
        foreach (ref var frame in piece)
        {
            frame += _tail;
            _tail *= TailFading;
            var peak = Math.Max(Math.Abs(frame.X), Math.Abs(frame.Y));
            _limit = Math.Min(_limit * _limitRecovery, 1 / Math.Max(peak, 1));
            frame *= _limit;
        }
    }

    /// <summary>Moves every voice as rendering that many seconds would.</summary>
    public void Advance(double seconds)
    {
        lock (Lock)
        {
            if (Paused)
                return;
            _owed += seconds * SampleRate;
            var frames = (long)Math.Round(_owed);
            _owed -= frames;
            foreach (var voice in _voices)
                voice.Run(frames, []);
        }
    }
}
