using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Zorvane.Play;

/// <summary>
/// An exclusive lock on a data folder, so that only one running game writes to it. A second instance asks the first to
/// show its window, hands it its deep link if it has one, and exits.
/// </summary>
sealed class DataFolderLock : IDisposable
{
    const int HeldByAnotherOnUnix = 11;
    const int HeldByAnotherOnWindows = unchecked((int)0x80070020);
    const int MaxLinkBytes = 2048;
    const int TimeoutMilliseconds = 6000;
    const PipeOptions Private = PipeOptions.CurrentUserOnly | PipeOptions.Asynchronous;

    readonly CancellationTokenSource _disposed = new();
    readonly FileStream? _lock;
    readonly string _pipe;

    DataFolderLock(string folder, FileStream? held)
    {
        _lock = held;
        _pipe = PipeName(folder);
    }

    /// <summary>Locks the folder. Returns null if another running game has locked it.</summary>
    public static DataFolderLock? TryAcquire(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var path = Path.Combine(folder, "running");
            return new DataFolderLock(
                folder,
                new FileStream(path, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None)
            );
        }
        catch (IOException failure) when (failure.HResult is HeldByAnotherOnUnix or HeldByAnotherOnWindows)
        {
            return null;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            // The folder isn't writable, so there is nothing to protect, and the game can still be played.
            return new DataFolderLock(folder, null);
        }
    }

    /// <summary>Calls back on a worker thread whenever the game is started again on this folder, with its link or "".</summary>
    public async void ListenForSecondStart(Action<string> callback)
    {
        while (!_disposed.IsCancellationRequested)
        {
            try
            {
                using var pipe = new NamedPipeServerStream(
                    _pipe,
                    PipeDirection.In,
                    1,
                    PipeTransmissionMode.Byte,
                    Private
                );
                await pipe.WaitForConnectionAsync(_disposed.Token);
                callback(await ReadLink(pipe));
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // Without the pipe a second instance still exits; it just can't bring this window to the front.
                return;
            }
        }
    }

    /// <summary>Reads all that the other instance sends. Returns "" if that is too long or takes too long.</summary>
    static async Task<string> ReadLink(Stream pipe)
    {
        using var timeout = new CancellationTokenSource(TimeoutMilliseconds);
        var bytes = new byte[MaxLinkBytes];
        try
        {
            var length = await pipe.ReadAtLeastAsync(bytes, bytes.Length, throwOnEndOfStream: false, timeout.Token);
            return length < bytes.Length ? Encoding.UTF8.GetString(bytes, 0, length) : "";
        }
        catch (Exception failure) when (failure is OperationCanceledException or IOException)
        {
            return "";
        }
    }

    /// <summary>Asks the game that has locked the folder to show its window, and to follow a link.</summary>
    public static void NotifyOwner(string folder, string? link)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", PipeName(folder), PipeDirection.Out, Private);
            pipe.Connect(TimeoutMilliseconds);
            pipe.Write(Encoding.UTF8.GetBytes(link ?? ""));
        }
        catch (Exception failure) when (failure is IOException or TimeoutException or UnauthorizedAccessException)
        {
            // The other instance is exiting, or belongs to another user.
        }
    }

    static string PipeName(string folder) =>
        "zorvane-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder))), 0, 12);

    public void Dispose()
    {
        _disposed.Cancel();
        _lock?.Dispose();
    }
}
