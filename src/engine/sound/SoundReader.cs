namespace Engine;

/// <summary>
/// Decodes a clip as far as its voices have come, and a worker thread goes ahead of them. A short clip is kept whole and
/// shared by its voices; of a long one each voice has a window that moves along.
/// Frames are counted on through the rounds of a loop.
/// </summary>
sealed class SoundReader(byte[] bytes, long frames, bool isWhole, Action<Exception> complain) : IThreadPoolWorkItem
{
    const int Window = 1 << 15;
    const int Piece = 1024;

    readonly Lock _lock = new();
    readonly int _room = isWhole ? (int)frames : Window;
    SoundFile? _file;
    float[] _piece = [];
    short[] _kept = [];
    int _channels = 1;
    bool _isDamaged;

    // Frames up to here are decoded, and may be read without the lock.
    long _end;
    long _wanted;
    volatile bool _isWorking;
    volatile bool _isAwaited;

    /// <summary>Left and right in turns. Only for clips that have frames, and from the first one on.</summary>
    public void Read(long from, Span<float> stereo)
    {
        while (stereo.Length > 0)
        {
            if (isWhole)
                from %= frames;
            var place = (int)(from % _room);
            var count = Math.Min(stereo.Length / 2, _room - place);
            var end = Volatile.Read(ref _end);
            if (from + count > end || from < end - _room)
                Reach(from, from + count);
            Copy(place, stereo[..(count * 2)]);
            from += count;
            stereo = stereo[(count * 2)..];
        }
        GoAhead(isWhole ? frames : from + Window / 2);
    }

    /// <summary>Has a worker begin, so that the first sound isn't late.</summary>
    public void Prepare()
    {
        if (_wanted == 0)
            GoAhead(Math.Min(frames, Window / 2));
    }

    void GoAhead(long wanted)
    {
        _wanted = wanted;
        if (_isWorking || Volatile.Read(ref _end) >= Math.Min(frames, wanted - Piece))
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
                _isWorking = _end < _wanted && !_isAwaited;
                if (!_isWorking)
                    return;
                Decode();
            }
        }
    }

    void Copy(int place, Span<float> stereo)
    {
        const float Scale = 1 / 32768f;
        var kept = _kept.AsSpan(place * _channels, stereo.Length / 2 * _channels);
        if (_channels == 2)
        {
            for (var i = 0; i < stereo.Length; i++)
                stereo[i] = kept[i] * Scale;
            return;
        }
        for (var i = 0; i < kept.Length; i++)
            stereo[i * 2] = stereo[i * 2 + 1] = kept[i] * Scale;
    }

    /// <summary>Decodes at once what the worker hasn't come to. Sends it away first: locks aren't fair.</summary>
    void Reach(long from, long to)
    {
        _isAwaited = true;
        lock (_lock)
        {
            _isAwaited = false;
            if (!isWhole && (from < _end - Window || from > _end + Window))
            {
                _end = from;
                Seek(from % frames);
            }
            while (_end < to)
                Decode();
        }
    }

    void Decode()
    {
        Open();
        var place = (int)(_end % _room);
        var inClip = _end % frames;
        var count = (int)Math.Min(Piece, Math.Min(_room - place, frames - inClip));
        if (inClip == 0 && _end > 0)
            Seek(0);
        var values = _piece.AsSpan(0, count * _channels);
        values[Fill(values)..].Clear();
        var kept = _kept.AsSpan(place * _channels, values.Length);
        for (var i = 0; i < kept.Length; i++)
            kept[i] = (short)Math.Clamp(MathF.Round(values[i] * 32768), short.MinValue, short.MaxValue);
        Volatile.Write(ref _end, _end + count);
        if (isWhole && _end == frames)
            (_file, _piece) = (null, []);
    }

    void Open()
    {
        if (_kept.Length > 0)
            return;
        _file = SoundFile.Open(bytes);
        _channels = _file.Channels;
        _kept = new short[_room * _channels];
        _piece = new float[Piece * _channels];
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
        catch (Exception failure)
        {
            GiveUp(failure);
        }
    }

    /// <summary>Returns how many values there were; the rest is silence.</summary>
    int Fill(Span<float> values)
    {
        var filled = 0;
        try
        {
            while (!_isDamaged && filled < values.Length && _file!.Read(values[filled..]) is > 0 and var read)
                filled += read * _channels;
        }
        catch (Exception failure)
        {
            GiveUp(failure);
        }
        return filled;
    }

    void GiveUp(Exception failure)
    {
        _isDamaged = true;
        complain(failure);
    }
}
