namespace Zorvane;

/// <summary>
/// Plays the sounds of one kind on a fixed number of sources. A channel with a single source is a speaker: lines can queue
/// up for it, and a new one takes the place of the one before.
/// </summary>
public sealed partial class AudioChannel : Component
{
    /// <summary>Seconds in which a line fades when another one interrupts it.</summary>
    const float InterruptionTime = 0.15f;

    /// <summary>Seconds after which a sound is announced.</summary>
    const float StartTime = 0.1f;

    /// <summary>Seconds of silence before and after a sound is announced that has no clip.</summary>
    const float MissingTime = 0.3f;

    /// <summary>Seconds after which a sound that is still being loaded counts as missing, so that nobody waits for it.</summary>
    const float LoadingTime = 1;

    /// <summary>Spoken where a language has no clip.</summary>
    const string English = ".en";

    readonly List<AudioSource> _audioSources = [];

    /// <summary>Asked for, but not begun: their clips are being loaded, or the game is paused.</summary>
    readonly List<AudioVO> _waitingAudio = [];

    MixerGroup _audioMixer = null!;

    /// <summary>Raised with the sound's name when it has come to its end, not when it was stopped or interrupted.</summary>
    public Signal<string> OnAudioComplete { get; } = new();

    /// <summary>Raised with the sound's name.</summary>
    public Signal<string> OnAudioStarted { get; } = new();

    public int AmountOfSources { get; init; } = 1;

    /// <summary>The voice of the game itself: no line begins while the game is paused, and none is cut off hard.</summary>
    public bool IsVoice { get; init; }

    bool IsHeldBack => IsVoice && Services.State is { } state && state.IsPaused();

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

    /// <summary>Null, after a line in the log, when the game has no sound of that name.</summary>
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
        return FindClip(sound) ? Begin(sound) : null;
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
        return Begin(new AudioVO(name, volume, loop, delay, pitch, onPlay) { Clip = clip });
    }

    /// <param name="variant">The ending of the bundle's name, such as a language; "" for none.</param>
    /// <param name="onComplete">Gets the sound as soon as it has a source: in this call, unless it has to wait.</param>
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
        Begin(sound, onComplete is null ? null : [onComplete]);
    }

    /// <summary>The same without waiting for a bundle that isn't on this device yet.</summary>
    public AudioVO PlayFromLocalAssetBundle(
        string clip,
        string bundle,
        string variant,
        float volume = 1,
        bool loop = false,
        float delay = 0,
        float pitch = 1,
        Action? onPlay = null
    ) => Begin(new AudioVO(clip, volume, loop, delay, pitch, onPlay) { Clip = FindClip(clip, bundle, variant) });

    /// <summary>Plays the sound unless a source still has it, even if it is over there.</summary>
    public void PlayOnce(string name, float volume = 1, bool loop = false, float delay = 0, float pitch = 1)
    {
        if (GetAudioForClip(name) is null)
            Play(name, volume, loop, delay, pitch);
    }

    public void PlayRandom(float volume, bool loop, float delay, params string[] names)
    {
        if (names.Length > 0)
            Play(names[World.Random.Next(names.Length)], volume, loop, delay);
    }

    /// <summary>A free one, else the one whose sound is nearest to its end; loops go on as long as possible.</summary>
    public AudioSource GetNextAvailableAudioSource()
    {
        AudioSource? furthest = null;
        var most = 0.0;
        for (var i = 0; i < _audioSources.Count; i++)
        {
            if (!_audioSources[i].Exists())
                _audioSources[i] = AddSource(i + 1);
            var source = _audioSources[i];
            if (source.IsFree)
                return source;
            var part = source.Voice is { Loop: false, Clip: { } clip } voice ? voice.Position / clip.Length : 0;
            if (part > most)
                (furthest, most) = (source, part);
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

    static string[] VariantsFor(string variant) => variant is "" or English ? [variant] : [variant, English];

    AudioVO Begin(AudioVO sound, Signal<AudioVO>? onBegun = null)
    {
        if (AmountOfSources == 1)
            CancelWaiting();
        _waitingAudio.Add(sound);
        sound.AudioTimer = Run(Perform(sound, onBegun));
        return sound;
    }

    /// <summary>At once, unless the bundle is still on its way to this device.</summary>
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
            var latest = World.Time.RealNow + LoadingTime;
            if (!isLoaded)
                yield return Wait.Until(() => isLoaded || World.Time.RealNow >= latest);
            if (!clip.Exists())
                continue;
            sound.Clip = clip;
            yield break;
        }
    }

    /// <summary>All that happens with a sound, from the request to its end.</summary>
    IEnumerator<Wait> Perform(AudioVO sound, Signal<AudioVO>? onBegun)
    {
        var loading = Run(Load(sound));
        if (loading.IsRunning)
            yield return loading;

        var delay = Math.Max(0, sound.Delay);
        if (IsVoice)
        {
            var isInterrupting = GetNextAvailableAudioSource().IsPlaying;
            // Not FadeOutAndStop, which would cancel this waiting line too.
            if (isInterrupting)
                FadeAll(static _ => true, InterruptionTime, volume: 0, delay: 0, stop: true);
            yield return Wait.Seconds(delay + (isInterrupting ? InterruptionTime : 0));
            while (IsHeldBack)
                yield return Wait.Frame;
            delay = 0;
        }

        _waitingAudio.Remove(sound);
        var source = GetNextAvailableAudioSource();
        Stop(source);
        PlayAudio(source, sound, delay);
        onBegun?.Raise(sound);
        // Whoever was told may have stopped it.
        if (source.Sound != sound)
            yield break;

        var isMissing = !sound.Clip.Exists();
        if (isMissing)
            World.Log.Warning($"The sound \"{sound.ClipName}\" is missing");
        yield return Wait.RealSeconds(isMissing ? MissingTime : StartTime + delay);
        OnAudioStarted.Raise(sound.ClipName);
        sound.OnPlayEvent.Raise();
        if (isMissing)
            yield return Wait.RealSeconds(MissingTime);
        do
        {
            sound.UpdateSource();
            yield return Wait.Frame;
        } while (source.IsPlaying);
        while (IsHeldBack)
            yield return Wait.Frame;
        OnAudioComplete.Raise(sound.ClipName);
    }

    void PlayAudio(AudioSource source, AudioVO sound, float delay)
    {
        source.Object.LocalPosition = default;
        (source.Sound, sound.Source) = (sound, source);
        var voice = source.Voice;
        (voice.Clip, voice.Loop, voice.Pitch) = (sound.Clip, sound.Loop, sound.Pitch);
        voice.Volume = sound.FadeTime > 0 ? 0 : sound.Volume;
        voice.Play(sound.Delay < 0 ? sound.Delay : delay);
        if (sound.FadeTime > 0)
            Fade(source, sound.Volume, sound.FadeTime, delay);
    }
}
