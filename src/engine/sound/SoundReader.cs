namespace Engine;

/// <summary>
/// Decodes a clip on demand, with a worker thread decoding ahead. A short clip is kept fully decoded and shared by its
/// voices; for a long clip, each voice has a reader with a ring buffer. Frame positions keep increasing across loops.
/// </summary>
sealed class SoundReader(byte[] bytes, long frames, bool keepAll, Action<Exception> onError) : IThreadPoolWorkItem
{
    const int RingFrames = 1 << 15;
    const int BlockFrames = 1024;

    readonly Lock _lock = new();
    readonly int _capacity = keepAll ? (int)frames : RingFrames;
    SoundFile? _file;
    float[] _block = [];
    short[] _decoded = [];
    int _channels = 1;
    bool _isDamaged;

    // Frames before this position are decoded and may be read without the lock.
    long _end;
    long _prefetchEnd;
    volatile bool _isWorking;
    volatile bool _isReaderWaiting;

    /// <summary>
    /// Reads interleaved stereo samples. The clip must not be empty, and <paramref name="from"/> must not be negative.
    /// </summary>
    public void Read(long from, Span<float> stereo)
    {
        while (stereo.Length > 0)
        {
            if (keepAll)
                from %= frames;
            var offset = (int)(from % _capacity);
            var count = Math.Min(stereo.Length / 2, _capacity - offset);
            var end = Volatile.Read(ref _end);
            if (from + count > end || from < end - _capacity)
                DecodeNow(from, from + count);
            Copy(offset, stereo[..(count * 2)]);
            from += count;
            stereo = stereo[(count * 2)..];
        }
        Prefetch(keepAll ? frames : from + RingFrames / 2);
    }

    /// <summary>Starts decoding on a worker thread, so that playback begins without a delay.</summary>
    public void Prepare()
    {
        if (_prefetchEnd == 0)
            Prefetch(Math.Min(frames, RingFrames / 2));
    }

    void Prefetch(long end)
    {
        _prefetchEnd = end;
        if (_isWorking || Volatile.Read(ref _end) >= Math.Min(frames, end - BlockFrames))
            return;
        _isWorking = true;
        ThreadPool.UnsafeQueueUserWorkItem(this, preferLocal: false);
    }

    void IThreadPoolWorkItem.Execute()
    {
        while (true)
        {
            lock (_lock)
            {
                _isWorking = _end < _prefetchEnd && !_isReaderWaiting;
                if (!_isWorking)
                    return;
                DecodeBlock();
            }
        }
    }

    void Copy(int offset, Span<float> stereo)
    {
        const float Scale = 1 / 32768f;
        var decoded = _decoded.AsSpan(offset * _channels, stereo.Length / 2 * _channels);
        if (_channels == 2)
        {
            for (var i = 0; i < stereo.Length; i++)
                stereo[i] = decoded[i] * Scale;
            return;
        }
        for (var i = 0; i < decoded.Length; i++)
            stereo[i * 2] = stereo[i * 2 + 1] = decoded[i] * Scale;
    }

    /// <summary>
    /// Decodes a range that the worker hasn't reached, on the calling thread. The worker is asked to stop first,
    /// because the lock isn't fair.
    /// </summary>
    void DecodeNow(long from, long to)
    {
        _isReaderWaiting = true;
        lock (_lock)
        {
            _isReaderWaiting = false;
            if (!keepAll && (from < _end - RingFrames || from > _end + RingFrames))
            {
                _end = from;
                Seek(from % frames);
            }
            while (_end < to)
                DecodeBlock();
        }
    }

    void DecodeBlock()
    {
        Open();
        var offset = (int)(_end % _capacity);
        var inClip = _end % frames;
        var count = (int)Math.Min(BlockFrames, Math.Min(_capacity - offset, frames - inClip));
        if (inClip == 0 && _end > 0)
            Seek(0);
        var samples = _block.AsSpan(0, count * _channels);
        samples[Fill(samples)..].Clear();
        var decoded = _decoded.AsSpan(offset * _channels, samples.Length);
        for (var i = 0; i < decoded.Length; i++)
            decoded[i] = (short)Math.Clamp(MathF.Round(samples[i] * 32768), short.MinValue, short.MaxValue);
        Volatile.Write(ref _end, _end + count);
        if (keepAll && _end == frames)
            (_file, _block) = (null, []);
    }

    void Open()
    {
        if (_decoded.Length > 0)
            return;
        _file = SoundFile.Open(bytes);
        _channels = _file.Channels;
        _decoded = new short[_capacity * _channels];
        _block = new float[BlockFrames * _channels];
    }

    void Seek(long frame)
    {
        Open();
        if (_isDamaged)
            return;
        try
        {
            _file!.Seek(frame);
        }
        catch (Exception exception)
        {
            MarkDamaged(exception);
        }
    }

    /// <summary>
    /// Decodes into a buffer and returns the number of samples written, which is short at the end or on damage.
    /// </summary>
    int Fill(Span<float> samples)
    {
        var filled = 0;
        try
        {
            while (!_isDamaged && filled < samples.Length && _file!.Read(samples[filled..]) is > 0 and var read)
                filled += read * _channels;
        }
        catch (Exception exception)
        {
            MarkDamaged(exception);
        }
        return filled;
    }

    void MarkDamaged(Exception exception)
    {
        _isDamaged = true;
        onError(exception);
    }
}
