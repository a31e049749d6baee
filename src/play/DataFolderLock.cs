using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Zorvane.Play;

/// <summary>
/// An exclusive lock on a data folder, so that only one running game writes to it. A second instance asks the first to
/// show its window, and exits.
/// </summary>
sealed class DataFolderLock : IDisposable
{
    const int HeldByAnotherOnUnix = 11;
    const int HeldByAnotherOnWindows = unchecked((int)0x80070020);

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

    /// <summary>Calls back on a worker thread whenever the game is started again on this folder.</summary>
    public async void ListenForSecondStart(Action callback)
    {
        while (!_disposed.IsCancellationRequested)
        {
            try
            {
                using var pipe = new NamedPipeServerStream(_pipe, PipeDirection.In, 1);
                await pipe.WaitForConnectionAsync(_disposed.Token);
                callback();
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

    /// <summary>Asks the game that has locked the folder to show its window.</summary>
    public static void NotifyOwner(string folder)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", PipeName(folder), PipeDirection.Out);
            pipe.Connect(2000);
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
