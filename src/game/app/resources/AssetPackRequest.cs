namespace Tarnwick;

/// <summary>The download of one asset pack from the store to the data folder.</summary>
public sealed class AssetPackRequest
{
    readonly string? _source;
    readonly string? _destination;
    readonly Action _damaged;
    byte[]? _bytes;
    int _downloadedBytes;
    Task? _writing;

    /// <param name="source">The pack's file in the store; null if there is none, or if it is damaged.</param>
    /// <param name="destination">The file to write in the data folder; null if the pack's name is invalid.</param>
    /// <param name="damaged">Called on any thread when the downloaded bundle holds an asset that can't be read.</param>
    internal AssetPackRequest(string? source, string? destination, Action damaged) =>
        (_source, _destination, _damaged) = (source, destination, damaged);

    public bool IsDone { get; private set; }

    /// <summary>The fraction downloaded, from 0 to 1.</summary>
    public float Progress { get; private set; }

    /// <summary>
    /// "NetworkError", "PackUnavailable" or "InsufficientStorage" if the download failed; otherwise null.
    /// </summary>
    public string? Error { get; private set; }

    /// <summary>For the log: <see cref="Error"/>, followed by the system's reason if writing the file failed.</summary>
    public string? ErrorDetails =>
        _writing?.Exception?.InnerException is { } failure ? $"{Error} ({failure.Message})" : Error;

    /// <summary>
    /// The downloaded bundle, or null until the download has succeeded. It is opened on first access, and the caller
    /// must unload it. A damaged file is deleted, so that it can be downloaded again.
    /// </summary>
    public Bundle? Bundle
    {
        get
        {
            if (field is null && IsDone && Error is null)
            {
                field = Bundle.Open(_destination!, _damaged);
                if (field is null)
                    World.Current.Files.Delete(_destination!);
            }
            return field;
        }
    }

    /// <summary>
    /// Downloads one frame's worth of bytes. Once complete, the file is written on a background thread.
    /// </summary>
    internal void Advance(int bytes)
    {
        if (_writing is not null)
        {
            if (_writing.IsCompleted)
                Complete(_writing.IsFaulted ? "InsufficientStorage" : null);
        }
        else if (bytes <= 0)
            Complete("NetworkError");
        else if (_source is null || _destination is null || !ReadChunk(_source, bytes))
            Complete("PackUnavailable");
        else if (_downloadedBytes == _bytes!.Length)
        {
            var files = World.Current.Files;
            _writing = World.Current.RunInBackground(() => files.Write(_destination, _bytes));
        }
    }

    /// <summary>Reads the next chunk from the store; returns false if the pack is missing or unreadable.</summary>
    bool ReadChunk(string source, int bytes)
    {
        try
        {
            using var file = File.OpenHandle(source);
            _bytes ??= new byte[RandomAccess.GetLength(file)];
            var step = Math.Min(bytes, _bytes.Length - _downloadedBytes);
            var read = RandomAccess.Read(file, _bytes.AsSpan(_downloadedBytes, step), _downloadedBytes);
            _downloadedBytes += read;
            Progress = (float)_downloadedBytes / _bytes.Length;
            return read > 0;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    internal void Complete(string? error)
    {
        IsDone = true;
        Error = error;
        Progress = error is null ? 1 : 0;
        _bytes = null;
    }
}
