namespace Engine;

/// <summary>
/// Audio data from an .ogg or .wav file, played by a <see cref="Voice"/>. A damaged file logs an error and plays as
/// silence.
/// </summary>
public sealed class SoundClip : EngineObject
{
    /// <summary>Clips up to this many seconds stay fully decoded once played; longer clips are streamed.</summary>
    const int MaxCachedSeconds = 10;

    readonly Log _log = World.Current.Log;
    readonly Lock _lock = new();
    readonly string _path;
    byte[] _bytes;
    SoundReader? _sharedReader;
    int _users;
    bool _isReleased;

    /// <summary>Creates a silent clip of zero length.</summary>
    public SoundClip(string name)
    {
        Name = _path = name;
        _bytes = [];
    }

    /// <param name="path">The name used in error messages.</param>
    public SoundClip(string name, byte[] bytes, string path)
    {
        Name = name;
        _bytes = bytes;
        _path = path;
        try
        {
            var file = SoundFile.Open(bytes);
            SampleRate = file.SampleRate;
            Frames = file.Frames;
        }
        catch (InvalidDataException exception)
        {
            LogDamage(exception);
        }
    }

    /// <summary>Duration in seconds; 0 if the file couldn't be opened.</summary>
    public double Length => (double)Frames / SampleRate;

    internal int SampleRate { get; } = Mixer.SampleRate;

    internal long Frames { get; }

    /// <summary>Frees the audio data as soon as no voice is using the clip.</summary>
    public void Release()
    {
        lock (_lock)
        {
            _isReleased = true;
            FreeIfUnused();
        }
    }

    /// <summary>
    /// Returns a reader for a voice, which must call <see cref="ReleaseReader"/> when it has finished.
    /// </summary>
    internal SoundReader AcquireReader()
    {
        lock (_lock)
        {
            _users++;
            return Length > MaxCachedSeconds
                ? CreateReader(keepAll: false)
                : _sharedReader ??= CreateReader(keepAll: true);
        }
    }

    internal void ReleaseReader()
    {
        lock (_lock)
        {
            _users--;
            FreeIfUnused();
        }
    }

    SoundReader CreateReader(bool keepAll) => new(_bytes, Frames, keepAll, LogDamage);

    void LogDamage(Exception exception) => _log.Error($"{_path} is damaged: {exception.Message}");

    void FreeIfUnused()
    {
        if (!_isReleased || _users > 0)
            return;
        IsDestroyed = true;
        _bytes = [];
        _sharedReader = null;
    }
}
