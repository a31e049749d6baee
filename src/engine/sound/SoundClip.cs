namespace Engine;

/// <summary>
/// A sound as the game ships it, made from the bytes of an .ogg or .wav file; voices play it. Damaged bytes are
/// logged once and give silence.
/// </summary>
public sealed class SoundClip : Thing
{
    /// <summary>Clips up to this length stay decoded; longer ones are decoded anew by each voice that plays them.</summary>
    const double ShortSeconds = 5;

    const int MaxSampleRate = 192_000;

    readonly Log _log = World.Current.Log;
    byte[] _bytes;
    SoundReader? _shared;
    bool _damaged;
    bool _released;
    int _holders;

    public SoundClip(string name, byte[] bytes)
    {
        Name = name;
        _bytes = bytes;
        try
        {
            if (bytes.AsSpan().StartsWith("OggS"u8))
                (SampleRate, Channels, FrameCount) = OggReader.Measure(bytes);
            else
            {
                var wav = new WavReader(bytes);
                (SampleRate, Channels, FrameCount) = (wav.SampleRate, wav.Channels, wav.FrameCount);
                _shared = wav;
            }
            if (SampleRate is < 1 or > MaxSampleRate || Channels is < 1 or > 2)
                throw new InvalidDataException($"{Channels} channels at {SampleRate} Hz can't be played");
        }
        catch (Exception failure)
            when (failure is InvalidDataException or ArgumentException or IndexOutOfRangeException)
        {
            (SampleRate, Channels, FrameCount) = (Mixer.SampleRate, 1, 0);
            ReportDamage(failure.Message);
        }
    }

    /// <summary>In seconds; 0 when the bytes are damaged.</summary>
    public double Length => (double)FrameCount / SampleRate;

    internal int SampleRate { get; }
    internal int Channels { get; }
    internal int FrameCount { get; }

    /// <summary>Unloads the clip. One that sounds stays until the last of its voices has ended.</summary>
    public void Release()
    {
        _released = true;
        if (Volatile.Read(ref _holders) == 0)
            Free();
    }

    internal void Hold() => Interlocked.Increment(ref _holders);

    internal void LetGo()
    {
        if (Interlocked.Decrement(ref _holders) == 0 && _released)
            Free();
    }

    void Free()
    {
        IsDestroyed = true;
        _bytes = [];
        _shared = null;
    }

    /// <summary>The reader for one voice, which reads it from start to end most of the time.</summary>
    internal SoundReader Open()
    {
        if (_shared is not null)
            return _shared;
        var ogg = new OggReader(this, _bytes);
        return Length > ShortSeconds ? ogg : _shared = new DecodedReader(this, ogg);
    }

    /// <summary>May come from the sound thread, which belongs to no world.</summary>
    internal void ReportDamage(string reason)
    {
        if (_damaged)
            return;
        _damaged = true;
        _log.Error($"The sound {Name} is damaged and stays silent: {reason}");
    }
}
