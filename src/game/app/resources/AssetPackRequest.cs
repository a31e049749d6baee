namespace Tarnwick;

/// <summary>A pack on its way from the store to the device.</summary>
public sealed class AssetPackRequest
{
    readonly string? _from;
    readonly string? _to;
    byte[]? _bytes;
    int _fetched;
    Task? _writing;

    /// <param name="from">Its file in the store; none for a name that no pack can have.</param>
    /// <param name="to">Its file on the device.</param>
    internal AssetPackRequest(string? from, string? to)
    {
        _from = from;
        _to = to;
    }

    public bool IsDone { get; private set; }

    /// <summary>The share that has come, from 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>The code of what went wrong; null when nothing did.</summary>
    public string? Error { get; private set; }

    /// <summary>
    /// Null until the pack is on the device. Opened when it is first asked for, and in the hands of whoever asked. One that
    /// is damaged goes, so that it can be fetched again.
    /// </summary>
    public Bundle? Bundle
    {
        get
        {
            if (field is null && IsDone && Error is null)
            {
                field = Bundle.Open(_to!);
                if (field is null)
                    World.Current.Files.Delete(_to!);
            }
            return field;
        }
    }

    /// <summary>Takes what comes in one frame. When all has come it is written in one go, beside the frames.</summary>
    internal void Advance(int bytes)
    {
        if (_writing is not null)
        {
            if (_writing.IsCompleted)
                End(_writing.IsFaulted ? "InsufficientStorage" : null);
        }
        else if (bytes <= 0)
            End("NetworkError");
        else if (_from is null || _to is null || !Read(_from, bytes))
            End("PackUnavailable");
        else if (_fetched == _bytes!.Length)
        {
            var files = World.Current.Files;
            _writing = World.Current.RunBeside(() => files.Write(_to, _bytes));
        }
    }

    /// <summary>False when the store has no such pack.</summary>
    bool Read(string from, int bytes)
    {
        try
        {
            using var file = File.OpenHandle(from);
            _bytes ??= new byte[RandomAccess.GetLength(file)];
            var step = Math.Min(bytes, _bytes.Length - _fetched);
            var read = RandomAccess.Read(file, _bytes.AsSpan(_fetched, step), _fetched);
            _fetched += read;
            Progress = (float)_fetched / _bytes.Length;
            return read > 0;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    internal void End(string? error)
    {
        IsDone = true;
        Error = error;
        Progress = error is null ? 1 : 0;
        _bytes = null;
    }
}
