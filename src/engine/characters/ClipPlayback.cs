using System.Reflection;

namespace Engine;

/// <summary>
/// Applies one clip at a time to an object, cross-fades between clips and raises their events. Used by
/// <see cref="Animator"/> and <see cref="ClipPlayer"/>.
/// </summary>
sealed class ClipPlayback(Component owner)
{
    readonly Dictionary<AnimationClip, BoundClip> _bound = new(ReferenceEqualityComparer.Instance);
    readonly Dictionary<string, (Component Receiver, Action<string> Call)> _calls = [];

    // Set when the first clip starts.
    Rig _rig = null!;
    BoundClip _playing = new([], []);

    // Cross-fade state: the start values of the new clip's channels, and the channels that only earlier clips animated,
    // which fade back to rest.
    float[] _from = [];
    readonly List<BoundCurve> _fadingOut = [];
    float _blend;
    double _sinceBlend;

    public AnimationClip? Clip { get; private set; }

    /// <summary>The playback position in the clip, in seconds.</summary>
    public double Time { get; private set; }

    /// <summary>True once the clip has ended or, for a looping clip, if the last advance completed a loop.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>Raised for each clip event, with its method name and argument.</summary>
    public Signal<string, string> EventReached { get; } = new();

    public void Play(AnimationClip clip, float blend = 0)
    {
        Begin(clip, blend);
        Raise(clip, -1, 0);
    }

    /// <summary>Applies a clip's pose at a time, without raising its events.</summary>
    public void Sample(AnimationClip clip, double time)
    {
        if (Clip != clip)
            Begin(clip, 0);
        Time = time;
        ApplyPose(clip);
    }

    /// <summary>Stops animating and keeps the current pose.</summary>
    public void Stop() => (Clip, HasEnded) = (null, true);

    /// <summary>Advances the clip, applies the new pose and raises the events that were passed.</summary>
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
        ApplyPose(clip);
        Raise(clip, from, to);
    }

    void Begin(AnimationClip clip, float blend)
    {
        _rig ??= owner.Object.GetOrAdd<Rig>();
        var previous = _playing;
        _playing = Bind(clip);
        (Clip, Time, HasEnded) = (clip, 0, false);
        (_blend, _sinceBlend) = (blend, 0);

        if (_from.Length < _playing.Curves.Length)
            _from = new float[_playing.Curves.Length];
        for (var i = 0; i < _playing.Curves.Length; i++)
            _from[i] = _rig.Read(_playing.Curves[i].Part, _playing.Curves[i].Channel);

        _fadingOut.AddRange(previous.Curves);
        _fadingOut.RemoveAll(curve => Array.Exists(_playing.Curves, curve.HasSameTarget));
        for (var i = 0; i < _fadingOut.Count; i++)
            _fadingOut[i] = _fadingOut[i] with { From = _rig.Read(_fadingOut[i].Part, _fadingOut[i].Channel) };
        foreach (var (part, _) in previous.ChildKeys)
            if (!Array.Exists(_playing.ChildKeys, other => other.Part == part))
                _rig.ResetActiveChildren(part);
        ApplyPose(clip);
    }

    void ApplyPose(AnimationClip clip)
    {
        var time = (float)Time;
        var loopLength = clip.Loop ? clip.Length : 0;
        var weight = _blend > _sinceBlend ? Ease.InOutSine.Evaluate((float)(_sinceBlend / _blend)) : 1;
        for (var i = 0; i < _playing.Curves.Length; i++)
        {
            var curve = _playing.Curves[i];
            var value = curve.Keys.At(time, loopLength);
            _rig.Write(curve.Part, curve.Channel, _from[i] + (value - _from[i]) * weight);
        }
        foreach (var curve in _fadingOut)
            _rig.Write(curve.Part, curve.Channel, curve.From + (curve.Rest - curve.From) * weight);
        if (weight >= 1)
            _fadingOut.Clear();
        foreach (var (part, keys) in _playing.ChildKeys)
            _rig.SetActiveChild(part, keys.At(time, clip.Loop));
    }

    BoundClip Bind(AnimationClip clip)
    {
        if (_bound.TryGetValue(clip, out var cached))
            return cached;
        var curves = new List<BoundCurve>();
        var childKeys = new List<(int, ActiveChildKey[])>();
        foreach (var (path, track) in clip.Tracks)
        {
            var part = _rig.Find(path);
            if (part < 0)
                continue;
            Add(ClipChannel.X, track.X);
            Add(ClipChannel.Y, track.Y);
            Add(ClipChannel.Rotation, track.Rotation);
            Add(ClipChannel.Scale, track.Scale);
            Add(ClipChannel.Stretch, track.Stretch);
            Add(ClipChannel.Alpha, track.Alpha);
            if (track.ActiveChild is { Length: > 0 } children)
                childKeys.Add((part, children));

            void Add(ClipChannel channel, ClipKey[]? keys)
            {
                if (keys is { Length: > 0 })
                    curves.Add(new BoundCurve(part, channel, keys));
            }
        }
        return _bound[clip] = new BoundClip([.. curves], [.. childKeys]);
    }

    /// <summary>
    /// Raises the events in the interval (after, until]. For a looping clip, <paramref name="until"/> may exceed the
    /// clip's length by any number of loops.
    /// </summary>
    void Raise(AnimationClip clip, double after, double until)
    {
        if (clip.Events.Length == 0)
            return;
        var loops = clip.Loop ? (int)((until + Clock.Tolerance) / clip.Length) : 0;
        for (var loop = 0; loop <= loops; loop++)
            foreach (var clipEvent in clip.Events)
            {
                var time = clipEvent.Time + loop * (double)clip.Length;
                if (time > after + Clock.Tolerance && time <= until + Clock.Tolerance)
                    Raise(clipEvent);
            }
    }

    void Raise(ClipEvent clipEvent)
    {
        try
        {
            FindHandler(clipEvent.Method)?.Invoke(clipEvent.Argument);
        }
        catch (Exception exception)
        {
            owner.World.Log.Error($"{owner} (clip event {clipEvent.Method})", exception);
        }
        EventReached.Raise(clipEvent.Method, clipEvent.Argument);
    }

    Action<string>? FindHandler(string name)
    {
        if (_calls.TryGetValue(name, out var cached) && cached.Receiver.Exists())
            return cached.Call;
        foreach (var component in owner.Object.Components)
            if (!component.IsDestroyed && BindMethod(component, name) is { } call)
            {
                _calls[name] = (component, call);
                return call;
            }
        return null;
    }

    static Action<string>? BindMethod(Component component, string name)
    {
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public;
        if (component.GetType().GetMethod(name, flags, [typeof(string)]) is { } withArgument)
            return withArgument.CreateDelegate<Action<string>>(component);
        if (component.GetType().GetMethod(name, flags, []) is not { } withoutArgument)
            return null;
        var call = withoutArgument.CreateDelegate<Action>(component);
        return _ => call();
    }

    /// <summary>A clip's keys, resolved to the part indices of this object's rig.</summary>
    sealed record BoundClip(BoundCurve[] Curves, (int Part, ActiveChildKey[] Keys)[] ChildKeys);

    readonly record struct BoundCurve(int Part, ClipChannel Channel, ClipKey[] Keys, float From = 0)
    {
        public float Rest => Channel is ClipChannel.Scale or ClipChannel.Stretch or ClipChannel.Alpha ? 1 : 0;

        public bool HasSameTarget(BoundCurve other) => other.Part == Part && other.Channel == Channel;
    }
}
