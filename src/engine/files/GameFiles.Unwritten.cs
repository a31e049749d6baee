using System.Collections.Concurrent;

namespace Engine;

// What couldn't be written yet, for example because the disk was full.
public partial class GameFiles
{
    /// <summary>The content that waits in memory, by the file's full path. Locked while it is written or removed.</summary>
    readonly ConcurrentDictionary<string, byte[]> _unwritten = new(StringComparer.Ordinal);

    /// <summary>
    /// Like <see cref="Write"/>, for what the player would miss. If the file can't be written, its new content stays in
    /// memory: reads find it there, and every later write that succeeds is followed by another attempt.
    /// </summary>
    /// <exception cref="IOException">The file can't be written. The new content is kept in memory.</exception>
    public void WriteOrKeep(string path, ReadOnlySpan<byte> bytes)
    {
        try
        {
            Write(path, bytes);
        }
        catch (IOException)
        {
            _unwritten[ResolveWritable(path)] = bytes.ToArray();
            throw;
        }
    }

    byte[]? Unwritten(string path) =>
        _unwritten.IsEmpty ? null : _unwritten.GetValueOrDefault(Path.GetFullPath(Resolve(path)));

    /// <summary>Removes and returns a file's content, so that it can't replace what is written from now on.</summary>
    byte[]? TakeUnwritten(string path)
    {
        lock (_unwritten)
            return _unwritten.TryRemove(path, out var bytes) ? bytes : null;
    }

    /// <summary>Forgets a file, or a folder's files.</summary>
    void ForgetUnwritten(string path)
    {
        foreach (var file in _unwritten.Keys)
            if (file == path || file.StartsWith(path + Path.DirectorySeparatorChar, StringComparison.Ordinal))
                TakeUnwritten(file);
    }

    void WriteUnwritten()
    {
        if (_unwritten.IsEmpty)
            return;
        lock (_unwritten)
            foreach (var file in _unwritten)
            {
                try
                {
                    Replace(file.Key, file.Value);
                    // Newer content, kept by another thread meanwhile, stays.
                    _unwritten.TryRemove(file);
                }
                catch (IOException)
                {
                    // It stays for the next attempt.
                }
            }
    }
}
