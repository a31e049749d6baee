namespace Tarnwick;

/// <summary>A pack on its way from the store to the device.</summary>
public sealed class AssetPackRequest
{
    readonly string? _from;
    readonly string? _to;
    byte[]? _bytes;
    int _fetched;
    Task? _writing;

    /// <param name="from">In the store; none when a pack can't have such a name.</param>
    /// <param name="to">On the device.</param>
    internal AssetPackRequest(string? from, string? to)
    {
        _from = from;
        _to = to;
    }

    public bool IsDone { get; private set; }

    /// <summary>The share that has come, from 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>A word for what went wrong; null while nothing has.</summary>
    public string? Error { get; private set; }

    /// <summary>
    /// Opened when it is first asked for, and from then on in the hands of whoever asked; null until the pack is there.
    /// </summary>
    public Bundle? Bundle => field ??= IsDone && Error is null ? Bundle.Open(_to!) : null;

    /// <summary>Takes what the line carries in one frame. The last step writes the pack, whole, without holding the frame up.</summary>
    internal void Advance(int bytes)
    {
        if (_from is null || _to is null)
            End("PackUnavailable");
        else if (_writing is { IsCompleted: true })
            End(_writing.IsFaulted ? "InsufficientStorage" : null);
        else if (_writing is null && World.Current.Files.Has(_to))
            End(null);
        else if (_writing is null)
            Fetch(_from, _to, bytes);
    }

    void Fetch(string from, string to, int bytes)
    {
        if (bytes <= 0)
        {
            End("NetworkError");
            return;
        }
        try
        {
            using var file = File.OpenHandle(from);
            _bytes ??= new byte[RandomAccess.GetLength(file)];
            var step = _bytes.AsSpan(_fetched, Math.Min(bytes, _bytes.Length - _fetched));
            var read = RandomAccess.Read(file, step, _fetched);
            if (read == 0)
                throw new EndOfStreamException();
            _fetched += read;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            End("PackUnavailable");
            return;
        }
        Progress = (float)_fetched / _bytes.Length;
        if (_fetched < _bytes.Length)
            return;
        var files = World.Current.Files;
        _writing = Task.Run(() => files.Write(to, _bytes));
    }

    void End(string? error)
    {
        IsDone = true;
        Error = error;
        if (error is null)
            Progress = 1;
        _bytes = null;
    }
}
