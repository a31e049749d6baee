namespace Zorvane;

// Lines that follow each other, and how sounds are stopped.
public sealed partial class AudioChannel
{
    /// <summary>Seconds from a request to the first line, in which others can still join the queue or go first.</summary>
    const float QueueTime = 0.1f;

    readonly List<AudioVO> _queuedAudio = [];
    Routine? _processingQueue;

    /// <summary>After all that was asked for before it; at once on a channel with several sources.</summary>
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

    /// <summary>The same without waiting for a bundle that isn't on this device yet.</summary>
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
            Begin(sound);
            return;
        }
        _queuedAudio.Add(sound);
        if (_processingQueue is not { IsRunning: true })
            _processingQueue = Run(UpdateAudioQueue());
    }

    /// <summary>
    /// Looks for itself whether the speaker is free, so that the queue goes on however the line before has ended.
    /// </summary>
    IEnumerator<Wait> UpdateAudioQueue()
    {
        yield return Wait.RealSeconds(QueueTime);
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
            Begin(next);
        }
    }

    /// <summary>The line that is spoken goes on.</summary>
    public void ClearQueue() => _queuedAudio.Clear();

    public void RemoveFromQueue(string name) => _queuedAudio.RemoveAll(sound => sound.ClipName == name);

    /// <summary>Ends the line that is spoken or about to be; the queue goes on. Only on a channel with a single source.</summary>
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
        _waitingAudio.RemoveAll(static sound => !sound.IsLive);
    }

    /// <summary>True while a sound waits to start: for its clip, its delay or the end of the game's pause.</summary>
    internal bool HasWaitingSound => _waitingAudio.Exists(static sound => sound.IsLive);

    /// <summary>True while the named sound is playing, paused or waiting to start; false while it is queued.</summary>
    public bool IsPlaying(string name)
    {
        foreach (var sound in _waitingAudio)
            if (sound.IsLive && sound.ClipName == name)
                return true;
        return PlayingSource(name) is not null;
    }

    // Asked for in every frame, so it leaves no garbage.
    AudioSource? PlayingSource(string name)
    {
        foreach (var source in _audioSources)
            if (source.IsPlaying && source.Sound?.ClipName == name)
                return source;
        return null;
    }

    /// <summary>Also one that is over, until its source has another.</summary>
    public AudioVO? GetAudioForClip(string name) => SourcesOf(name).FirstOrDefault()?.Sound;

    public AudioVO? GetFirstPlayingVO() => _audioSources.Find(static source => source.Sound is not null)?.Sound;

    IEnumerable<AudioSource> SourcesOf(string name) => _audioSources.Where(source => source.Sound?.ClipName == name);
}
