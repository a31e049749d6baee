using System.Reflection;

namespace Engine;

/// <summary>
/// Plays one clip at a time on an object and leads softly from one to the next. Belongs to an animator or a clip player.
/// </summary>
sealed class Playback(Component owner)
{
    readonly Dictionary<AnimationClip, Bound> _bound = new(ReferenceEqualityComparer.Instance);
    readonly Dictionary<string, (Component Receiver, Action<string> Call)> _calls = [];

    // Found when the first clip plays.
    Rig _rig = null!;
    Bound _playing = new([], []);

    // Where the new clip's channels stood when it began, and those that only older clips held: they go back to rest.
    float[] _from = [];
    readonly List<Line> _leaving = [];
    float _blend;
    double _sinceBlend;

    public AnimationClip? Clip { get; private set; }

    /// <summary>Seconds into the clip.</summary>
    public double Time { get; private set; }

    /// <summary>For a clip that runs round and round: it has just come round.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>Told of each clip event: its call and its text.</summary>
    public Signal<string, string> Called { get; } = new();

    public void Play(AnimationClip clip, float blend = 0)
    {
        Begin(clip, blend);
        Raise(clip, -1, 0);
    }

    /// <summary>Shows a clip as it is at a time, without its events.</summary>
    public void Show(AnimationClip clip, double time)
    {
        if (Clip != clip)
            Begin(clip, 0);
        Time = time;
        Pose(clip);
    }

    /// <summary>Lets go of all parts and leaves them where they are.</summary>
    public void Stop() => (Clip, HasEnded) = (null, true);

    /// <summary>Moves on by so many seconds.</summary>
    public void Advance(double seconds)
    {
        if (Clip is not { } clip)
            return;
        var (from, to) = (Time, Time + seconds);
        HasEnded = to > clip.Length - Clock.Tolerance;
        if (HasEnded && !clip.Loop)
            to = clip.Length;
        Time = HasEnded && clip.Loop ? Math.Max(0, (to + Clock.Tolerance) % clip.Length - Clock.Tolerance) : to;
        _sinceBlend += seconds;
        Pose(clip);
        Raise(clip, from, to);
    }

    void Begin(AnimationClip clip, float blend)
    {
        _rig ??= owner.Object.GetOrAdd<Rig>();
        var before = _playing;
        _playing = Bind(clip);
        (Clip, Time, HasEnded) = (clip, 0, false);
        (_blend, _sinceBlend) = (blend, 0);

        if (_from.Length < _playing.Lines.Length)
            _from = new float[_playing.Lines.Length];
        for (var i = 0; i < _playing.Lines.Length; i++)
            _from[i] = _rig.Read(_playing.Lines[i].Part, _playing.Lines[i].Channel);

        _leaving.AddRange(before.Lines);
        _leaving.RemoveAll(line => Array.Exists(_playing.Lines, line.Moves));
        for (var i = 0; i < _leaving.Count; i++)
            _leaving[i] = _leaving[i] with { From = _rig.Read(_leaving[i].Part, _leaving[i].Channel) };
        foreach (var (part, _) in before.Shown)
            if (!Array.Exists(_playing.Shown, shown => shown.Part == part))
                _rig.ShowAtRest(part);
        Pose(clip);
    }

    void Pose(AnimationClip clip)
    {
        var time = (float)Time;
        var round = clip.Loop ? clip.Length : 0;
        var share = _blend > _sinceBlend ? Ease.InOutSine.At((float)(_sinceBlend / _blend)) : 1;
        for (var i = 0; i < _playing.Lines.Length; i++)
        {
            var line = _playing.Lines[i];
            var value = line.Keys.At(time, round);
            _rig.Write(line.Part, line.Channel, _from[i] + (value - _from[i]) * share);
        }
        foreach (var line in _leaving)
            _rig.Write(line.Part, line.Channel, line.From + (line.Rest - line.From) * share);
        if (share >= 1)
            _leaving.Clear();
        foreach (var (part, keys) in _playing.Shown)
            _rig.Show(part, keys.At(time, clip.Loop));
    }

    Bound Bind(AnimationClip clip)
    {
        if (_bound.TryGetValue(clip, out var known))
            return known;
        var lines = new List<Line>();
        var shown = new List<(int, ShownKey[])>();
        foreach (var (path, track) in clip.Tracks)
        {
            var part = _rig.Find(path);
            if (part < 0)
                continue;
            Add(Channel.X, track.X);
            Add(Channel.Y, track.Y);
            Add(Channel.Turn, track.Turn);
            Add(Channel.Scale, track.Scale);
            Add(Channel.Stretch, track.Stretch);
            Add(Channel.Alpha, track.Alpha);
            if (track.Shown is { Length: > 0 } children)
                shown.Add((part, children));

            void Add(Channel channel, ClipKey[]? keys)
            {
                if (keys is { Length: > 0 })
                    lines.Add(new Line(part, channel, keys));
            }
        }
        return _bound[clip] = new Bound([.. lines], [.. shown]);
    }

    /// <summary>Raises the events after one time and up to another, which lies further on by each round since.</summary>
    void Raise(AnimationClip clip, double after, double until)
    {
        if (clip.Events.Length == 0)
            return;
        var rounds = clip.Loop ? (int)((until + Clock.Tolerance) / clip.Length) : 0;
        for (var round = 0; round <= rounds; round++)
            foreach (var called in clip.Events)
            {
                var time = called.Time + round * (double)clip.Length;
                if (time > after + Clock.Tolerance && time <= until + Clock.Tolerance)
                    Raise(called);
            }
    }

    void Raise(ClipEvent called)
    {
        try
        {
            Receiver(called.Call)?.Invoke(called.Text);
        }
        catch (Exception failure)
        {
            owner.World.Log.Error($"{owner} (clip event {called.Call})", failure);
        }
        Called.Raise(called.Call, called.Text);
    }

    Action<string>? Receiver(string name)
    {
        if (_calls.TryGetValue(name, out var known) && known.Receiver.Exists())
            return known.Call;
        foreach (var component in owner.Object.Components)
            if (!component.IsDestroyed && Method(component, name) is { } call)
            {
                _calls[name] = (component, call);
                return call;
            }
        return null;
    }

    static Action<string>? Method(Component component, string name)
    {
        const BindingFlags open = BindingFlags.Instance | BindingFlags.Public;
        if (component.GetType().GetMethod(name, open, [typeof(string)]) is { } taking)
            return taking.CreateDelegate<Action<string>>(component);
        if (component.GetType().GetMethod(name, open, []) is not { } plain)
            return null;
        var call = plain.CreateDelegate<Action>(component);
        return _ => call();
    }

    /// <summary>A clip's keys with the parts of this object that they move.</summary>
    sealed record Bound(Line[] Lines, (int Part, ShownKey[] Keys)[] Shown);

    readonly record struct Line(int Part, Channel Channel, ClipKey[] Keys, float From = 0)
    {
        public float Rest => Channel is Channel.Scale or Channel.Stretch or Channel.Alpha ? 1 : 0;

        public bool Moves(Line other) => other.Part == Part && other.Channel == Channel;
    }
}
