namespace Zorvane;

/// <summary>
/// Plays one category of sounds on a fixed pool of sources. On a channel with a single source, a new sound replaces the
/// previous one, unless it is queued to play after it.
/// </summary>
public sealed partial class AudioChannel : Component
{
    /// <summary>Seconds over which a voice line fades out when another line interrupts it.</summary>
    const float InterruptionFadeSeconds = 0.15f;

    /// <summary>Seconds between a sound's start and <see cref="OnAudioStarted"/>.</summary>
    const float StartEventDelay = 0.1f;

    /// <summary>Seconds before a sound without a clip reports its start, and again before it reports its end.</summary>
    const float MissingClipSeconds = 0.3f;

    /// <summary>Seconds to wait for a clip from one bundle variant before treating the clip as missing.</summary>
    const float LoadTimeoutSeconds = 1;

    /// <summary>The bundle variant that is used when the requested language lacks a clip.</summary>
    const string FallbackVariant = ".en";

    readonly List<AudioSource> _audioSources = [];

    /// <summary>
    /// Requested sounds that have no source yet: they wait for their clip or, on the voice-over channel, for their
    /// delay or the end of the game's pause.
    /// </summary>
    readonly List<AudioVO> _waitingAudio = [];

    /// <summary>Where each looping piece was stopped, in seconds, on a channel that resumes them.</summary>
    readonly Dictionary<string, double> _stoppedAt = [];

    MixerGroup _audioMixer = null!;
    double _lastEnd = double.NegativeInfinity;

    /// <summary>
    /// Raised with a sound's name when it plays to its end, but not when it is stopped or interrupted.
    /// </summary>
    public Signal<string> OnAudioComplete { get; } = new();

    /// <summary>Raised with a sound's name shortly after its delay is over and playback has started.</summary>
    public Signal<string> OnAudioStarted { get; } = new();

    public int AmountOfSources { get; init; } = 1;

    /// <summary>
    /// True for the voice-over channel: no line starts or reports its end while the game is paused, and an interrupted
    /// line fades out.
    /// </summary>
    public bool IsVoice { get; init; }

    /// <summary>
    /// True for the music channel: a looping piece that is faded in goes on where it was stopped, so that players don't
    /// hear its first bars over and over.
    /// </summary>
    public bool ResumesLoops { get; init; }

    /// <summary>Real-time seconds since a sound last played to its end, or 0 while there is one.</summary>
    internal double SecondsSinceEnd =>
        _audioSources.Exists(static source => !source.IsFree) ? 0 : World.Time.RealNow - _lastEnd;

    bool IsBlockedByPause => IsVoice && Services.State is { } state && state.IsPaused();

    public void Setup(MixerGroup group)
    {
        _audioMixer = group;
        while (_audioSources.Count < AmountOfSources)
            _audioSources.Add(AddSource(_audioSources.Count + 1));
    }

    AudioSource AddSource(int number)
    {
        var source = new AudioSource();
        Object.Add(new SceneObject($"AudioSource{number}") { source });
        source.Voice.Group = _audioMixer;
        return source;
    }

    /// <summary>Plays one of <see cref="Sounds"/>. Logs an error and returns null if the name is unknown.</summary>
    public AudioVO? Play(
        string name,
        float volume = 1,
        bool loop = false,
        float delay = 0,
        float pitch = 1,
        Action? onPlay = null
    )
    {
        var sound = new AudioVO(name, volume, loop, delay, pitch, onPlay);
        return FindClip(sound) ? StartSound(sound) : null;
    }

    public AudioVO Play(
        SoundClip clip,
        float volume = 1,
        bool loop = false,
        float delay = 0,
        float pitch = 1,
        Action? onPlay = null
    )
    {
        var name = clip.Name[(clip.Name.LastIndexOf('/') + 1)..];
        return StartSound(new AudioVO(name, volume, loop, delay, pitch, onPlay) { Clip = clip });
    }

    /// <summary>
    /// Plays a clip from a bundle. <paramref name="variant"/> is the bundle name's suffix, such as ".fr", or "".
    /// <paramref name="onComplete"/> is called when the sound gets its source (not when it ends), which is during this
    /// call unless the sound has to wait.
    /// </summary>
    public void PlayFromAssetBundle(
        string clip,
        string bundle,
        string variant,
        float volume = 1,
        bool loop = false,
        float delay = 0,
        float pitch = 1,
        Action? onPlay = null,
        Action<AudioVO>? onComplete = null
    )
    {
        var sound = new AudioVO(clip, volume, loop, delay, pitch, onPlay) { AssetBundle = bundle, Variant = variant };
        StartSound(sound, onComplete is null ? null : [onComplete]);
    }

    /// <summary>Plays a clip from a bundle, without waiting for a bundle that is still downloading.</summary>
    public AudioVO PlayFromLocalAssetBundle(
        string clip,
        string bundle,
        string variant,
        float volume = 1,
        bool loop = false,
        float delay = 0,
        float pitch = 1,
        Action? onPlay = null
    ) => StartSound(new AudioVO(clip, volume, loop, delay, pitch, onPlay) { Clip = FindClip(clip, bundle, variant) });

    /// <summary>Plays the named sound unless a source still holds it, whether playing or finished.</summary>
    public void PlayOnce(string name, float volume = 1, bool loop = false, float delay = 0, float pitch = 1)
    {
        if (GetAudioForClip(name) is null)
            Play(name, volume, loop, delay, pitch);
    }

    /// <summary>Plays a bundle's clip unless a source still holds it, whether playing or finished.</summary>
    public void PlayOnceFromAssetBundle(
        string clip,
        string bundle,
        string variant,
        float volume = 1,
        bool loop = false,
        float delay = 0,
        float pitch = 1,
        Action? onPlay = null
    )
    {
        if (GetAudioForClip(clip) is null)
            PlayFromAssetBundle(clip, bundle, variant, volume, loop, delay, pitch, onPlay);
    }

    public void PlayRandom(float volume, bool loop, float delay, params string[] names)
    {
        if (names.Length > 0)
            Play(names[World.Random.Next(names.Length)], volume, loop, delay);
    }

    /// <summary>
    /// Returns a free source or, if all are busy, the one furthest through its clip. A looping source is taken only as
    /// a last resort. Destroyed sources are replaced.
    /// </summary>
    public AudioSource GetNextAvailableAudioSource()
    {
        AudioSource? furthest = null;
        var furthestProgress = 0.0;
        for (var i = 0; i < _audioSources.Count; i++)
        {
            if (!_audioSources[i].Exists())
                _audioSources[i] = AddSource(i + 1);
            var source = _audioSources[i];
            if (source.IsFree)
                return source;
            var progress = source.Voice is { Loop: false, Clip: { } clip } voice ? voice.Position / clip.Length : 0;
            if (progress > furthestProgress)
                (furthest, furthestProgress) = (source, progress);
        }
        return furthest ?? _audioSources[0];
    }

    bool FindClip(AudioVO sound)
    {
        if (!SoundPaths.Paths.TryGetValue(sound.ClipName, out var path))
        {
            World.Log.Error($"NO AUDIO CLIP CALLED {sound.ClipName} FOUND!");
            return false;
        }
        sound.Clip = World.Resource<SoundClip>(path);
        return true;
    }

    static SoundClip? FindClip(string clip, string bundle, string variant) =>
        VariantsFor(variant)
            .Select(each => GameService.Resources.Load<SoundClip>(bundle, clip, each))
            .FirstOrDefault(EngineObjectExtensions.Exists);

    static string[] VariantsFor(string variant) =>
        variant is "" or FallbackVariant ? [variant] : [variant, FallbackVariant];

    AudioVO StartSound(AudioVO sound, Signal<AudioVO>? onSourceAssigned = null)
    {
        if (AmountOfSources == 1)
            CancelWaiting();
        _waitingAudio.Add(sound);
        sound.AudioTimer = Run(PlayRoutine(sound, onSourceAssigned));
        return sound;
    }

    /// <summary>
    /// Loads a sound's clip from its bundle, falling back to English. Waits only if the bundle is still downloading.
    /// </summary>
    IEnumerator<Wait> Load(AudioVO sound)
    {
        if (sound.AssetBundle is not { } bundle)
            yield break;
        foreach (var variant in VariantsFor(sound.Variant))
        {
            SoundClip? clip = null;
            var isLoaded = false;
            GameService.Resources.LoadAsync<SoundClip>(
                bundle,
                sound.ClipName,
                variant,
                loaded => (clip, isLoaded) = (loaded, true)
            );
            var deadline = World.Time.RealNow + LoadTimeoutSeconds;
            if (!isLoaded)
                yield return Wait.Until(() => isLoaded || World.Time.RealNow >= deadline);
            if (!clip.Exists())
                continue;
            sound.Clip = clip;
            yield break;
        }
    }

    /// <summary>Runs a sound from request to end: loads it, waits, plays it and raises its events.</summary>
    IEnumerator<Wait> PlayRoutine(AudioVO sound, Signal<AudioVO>? onSourceAssigned)
    {
        var loading = Run(Load(sound));
        if (loading.IsRunning)
            yield return loading;

        var delay = sound.Delay;
        if (IsVoice)
        {
            // The running line goes on meanwhile, and often ends by itself.
            if (delay > 0)
                yield return Wait.Seconds(delay);
            var isInterrupting = GetNextAvailableAudioSource().IsPlaying;
            // Not FadeOutAndStop, which would cancel this waiting line too.
            if (isInterrupting)
                FadeAll(static _ => true, InterruptionFadeSeconds, volume: 0, delay: 0, stop: true);
            yield return Wait.Seconds(isInterrupting ? InterruptionFadeSeconds : 0);
            while (IsBlockedByPause)
                yield return Wait.Frame;
            delay = 0;
        }

        _waitingAudio.Remove(sound);
        var source = GetNextAvailableAudioSource();
        Stop(source);
        PlayAudio(source, sound, delay);
        onSourceAssigned?.Raise(sound);
        // The callback may have stopped the sound.
        if (source.Sound != sound)
            yield break;

        var isMissing = !sound.Clip.Exists();
        if (isMissing)
            World.Log.Warning($"The sound \"{sound.ClipName}\" is missing");
        yield return Wait.RealSeconds(isMissing ? MissingClipSeconds : StartEventDelay + delay);
        OnAudioStarted.Raise(sound.ClipName);
        sound.OnPlayEvent.Raise();
        if (isMissing)
            yield return Wait.RealSeconds(MissingClipSeconds);
        do
        {
            sound.UpdateSource();
            yield return Wait.Frame;
        } while (source.IsPlaying);
        while (IsBlockedByPause)
            yield return Wait.Frame;
        _lastEnd = World.Time.RealNow;
        OnAudioComplete.Raise(sound.ClipName);
    }

    void PlayAudio(AudioSource source, AudioVO sound, float delay)
    {
        source.Object.LocalPosition = default;
        (source.Sound, sound.Source) = (sound, source);
        var voice = source.Voice;
        (voice.Clip, voice.Loop, voice.Pitch) = (sound.Clip, sound.Loop, sound.Pitch);
        voice.Volume = sound.FadeTime > 0 ? 0 : sound.Volume;
        voice.Play(delay, sound.From);
        if (sound.FadeTime > 0)
            Fade(source, sound.Volume, sound.FadeTime, delay);
    }
}
