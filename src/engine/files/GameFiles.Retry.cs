using System.Diagnostics;

namespace Engine;

public partial class GameFiles
{
    const int RetryIntervalMilliseconds = 20;

    /// <summary>
    /// Reads a file that another program (a backup, a virus scanner) may have locked, blocking for up to
    /// <paramref name="timeout"/> while it retries. Returns null only if the file is known not to exist; throws an
    /// <see cref="IOException"/> or <see cref="UnauthorizedAccessException"/> if the last attempt fails too.
    /// </summary>
    public byte[]? ReadWithRetry(string path, TimeSpan timeout)
    {
        if (Unwritten(path) is { } unwritten)
            return unwritten;
        var start = Stopwatch.GetTimestamp();
        while (true)
        {
            try
            {
                return File.ReadAllBytes(Path.Combine(DataFolder, path));
            }
            catch (IOException failure) when (failure is FileNotFoundException or DirectoryNotFoundException)
            {
                return null;
            }
            catch (Exception failure)
                when (failure is IOException or UnauthorizedAccessException && Stopwatch.GetElapsedTime(start) < timeout
                )
            {
                Thread.Sleep(RetryIntervalMilliseconds);
            }
        }
    }
}
