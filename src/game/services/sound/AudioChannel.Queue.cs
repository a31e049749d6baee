namespace Zorvane;

// Queueing, stopping and looking up sounds.
public sealed partial class AudioChannel
{
    /// <summary>
    /// Seconds before the first queued sound starts, so that others can join the queue or play first.
    /// </summary>
    const float QueueStartDelay = 0.1f;

    readonly List<AudioVO> _queuedAudio = [];
    Routine? _processingQueue;

    /// <summary>
    /// Queues the named sound after all earlier requests. A channel with several sources plays it at once.
    /// </summary>
    public AudioVO PlayQueued(string name, float volume = 1, bool loop = false, float delay = 0)
    {
        var sound = new AudioVO(name, volume, loop, delay);
        if (FindClip(sound))
            Queue(sound);
        return sound;
    }

    public AudioVO PlayQueuedFromAssetBundle(
        string clip,
        string bundle,
        string variant,
        float volume = 1,
        bool loop = false,
        float delay = 0
    )
    {
        World.Log.Info($"Playing VO {clip}");
        var sound = new AudioVO(clip, volume, loop, delay) { AssetBundle = bundle, Variant = variant };
        Queue(sound);
        return sound;
    }

    /// <summary>Queues a clip from a bundle, without waiting for a bundle that is still downloading.</summary>
    public AudioVO PlayQueuedFromLocalAssetBundle(
        string clip,
        string bundle,
        string variant,
        float volume = 1,
        bool loop = false,
        float delay = 0
    )
    {
        World.Log.Info($"Playing VO {clip}");
        var sound = new AudioVO(clip, volume, loop, delay) { Clip = FindClip(clip, bundle, variant) };
        Queue(sound);
        return sound;
    }

    void Queue(AudioVO sound)
    {
        if (AmountOfSources > 1)
        {
            StartSound(sound);
            return;
        }
        _queuedAudio.Add(sound);
        if (_processingQueue is not { IsRunning: true })
            _processingQueue = Run(UpdateAudioQueue());
    }

    /// <summary>
    /// Starts the queued sounds in order. Polls for a free source, so that the queue continues however the previous
    /// sound ended.
    /// </summary>
    IEnumerator<Wait> UpdateAudioQueue()
    {
        yield return Wait.RealSeconds(QueueStartDelay);
        while (_queuedAudio.Count > 0)
        {
            if (HasWaitingSound || !GetNextAvailableAudioSource().IsFree)
            {
                yield return Wait.Frame;
                continue;
            }
            var next = _queuedAudio[0];
            _queuedAudio.RemoveAt(0);
            if (next.AssetBundle is { } bundle)
                World.Log.Info($"Playing audio from asset bundle ::{next.ClipName} {bundle}");
            StartSound(next);
        }
    }

    /// <summary>Drops all queued sounds. The current sound keeps playing.</summary>
    public void ClearQueue() => _queuedAudio.Clear();

    /// <summary>Drops the named sound if it hasn't begun: if it is queued, or due but waiting out its delay.</summary>
    public void RemoveFromQueue(string name)
    {
        _queuedAudio.RemoveAll(sound => sound.ClipName == name);
        CancelWaiting(sound => sound.ClipName == name);
    }

    /// <summary>Drops all queued sounds and those that wait to start. The current sound keeps playing.</summary>
    internal void DropPending()
    {
        ClearQueue();
        CancelWaiting();
    }

    /// <summary>
    /// Stops the sound that is playing or waiting to start; the queue continues. Does nothing on a channel with several
    /// sources.
    /// </summary>
    public void Stop()
    {
        World.Log.Info("Stopping audio!");
        if (AmountOfSources > 1)
            return;
        CancelWaiting();
        Stop(_audioSources[0]);
    }

    public void Stop(string name)
    {
        CancelWaiting(sound => sound.ClipName == name);
        foreach (var source in SourcesOf(name))
            Stop(source);
    }

    /// <summary>Stops every playing or waiting sound and clears the queue.</summary>
    public void StopAll()
    {
        World.Log.Info("Stopping all audio!");
        ClearQueue();
        CancelWaiting();
        foreach (var source in _audioSources)
            Stop(source);
    }

    public void StopAllExcept(string name)
    {
        CancelWaiting(sound => sound.ClipName != name);
        foreach (var source in _audioSources)
            if (source.Sound?.ClipName != name)
                Stop(source);
    }

    void Stop(AudioSource source)
    {
        if (source.Sound is { } sound)
        {
            if (ResumesLoops && sound.Loop)
                _stoppedAt[sound.ClipName] = source.Voice.Position;
            sound.AudioTimer?.Stop();
            (source.Sound, sound.Source) = (null, null);
        }
        World.Tweens.Stop(source.Voice);
        source.Voice.Stop();
    }

    void CancelWaiting(Predicate<AudioVO>? filter = null)
    {
        foreach (var sound in _waitingAudio)
            if (filter is null || filter(sound))
                sound.AudioTimer?.Stop();
        _waitingAudio.RemoveAll(static sound => !sound.IsActive);
    }

    internal bool HasQueuedSound => _queuedAudio.Count > 0;

    /// <summary>True while a sound waits to start: for its clip, its delay or the end of the game's pause.</summary>
    internal bool HasWaitingSound => _waitingAudio.Exists(static sound => sound.IsActive);

    /// <summary>True while the named sound is playing, paused or waiting to start; false while it is queued.</summary>
    public bool IsPlaying(string name)
    {
        foreach (var sound in _waitingAudio)
            if (sound.IsActive && sound.ClipName == name)
                return true;
        return PlayingSource(name) is not null;
    }

    // Called every frame, so it must not allocate.
    AudioSource? PlayingSource(string name)
    {
        foreach (var source in _audioSources)
            if (source.IsPlaying && source.Sound?.ClipName == name)
                return source;
        return null;
    }

    /// <summary>Returns the named sound if a source holds it, even if it has finished; otherwise null.</summary>
    public AudioVO? GetAudioForClip(string name) => SourcesOf(name).FirstOrDefault()?.Sound;

    public AudioVO? GetFirstPlayingVO() => _audioSources.Find(static source => source.Sound is not null)?.Sound;

    IEnumerable<AudioSource> SourcesOf(string name) => _audioSources.Where(source => source.Sound?.ClipName == name);
}
