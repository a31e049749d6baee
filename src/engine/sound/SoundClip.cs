namespace Engine;

/// <summary>
/// A sound that voices play, from the bytes of an .ogg or .wav file. Damaged ones leave a line in the log and are silent.
/// </summary>
public sealed class SoundClip : Thing
{
    /// <summary>Seconds up to which a clip is kept in memory whole once it has been heard; longer ones are music.</summary>
    const int Short = 10;

    readonly Log _log = World.Current.Log;
    readonly Lock _lock = new();
    readonly string _path;
    byte[] _bytes;
    SoundReader? _whole;
    int _users;
    bool _isReleased;

    /// <summary>A silent one without any length.</summary>
    public SoundClip(string name)
    {
        Name = _path = name;
        _bytes = [];
    }

    /// <param name="path">What the log calls it.</param>
    public SoundClip(string name, byte[] bytes, string path)
    {
        Name = name;
        _bytes = bytes;
        _path = path;
        try
        {
            var file = SoundFile.Open(bytes);
            Rate = file.Rate;
            Frames = file.Frames;
        }
        catch (InvalidDataException failure)
        {
            Complain(failure);
        }
    }

    /// <summary>In seconds; 0 when it is damaged.</summary>
    public double Length => (double)Frames / Rate;

    internal int Rate { get; } = Mixer.Rate;

    internal long Frames { get; }

    /// <summary>Frees the sound, as soon as the voices that play it have come to its end.</summary>
    public void Release()
    {
        lock (_lock)
        {
            _isReleased = true;
            FreeUnused();
        }
    }

    /// <summary>Gives a voice what it plays, until it hands it back.</summary>
    internal SoundReader Take()
    {
        lock (_lock)
        {
            _users++;
            return Length > Short ? Read(isWhole: false) : _whole ??= Read(isWhole: true);
        }
    }

    internal void HandBack()
    {
        lock (_lock)
        {
            _users--;
            FreeUnused();
        }
    }

    SoundReader Read(bool isWhole) => new(_bytes, Frames, isWhole, Complain);

    void Complain(Exception failure) => _log.Error($"{_path} is damaged: {failure.Message}");

    void FreeUnused()
    {
        if (!_isReleased || _users > 0)
            return;
        IsDestroyed = true;
        _bytes = [];
        _whole = null;
    }
}
