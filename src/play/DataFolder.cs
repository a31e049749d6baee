using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;

namespace Zorvane.Play;

/// <summary>
/// The right to write to a data folder, which only one running game has. Whoever comes later asks that one to show its
/// window, and leaves.
/// </summary>
sealed class DataFolder : IDisposable
{
    const int HeldByAnotherOnUnix = 11;
    const int HeldByAnotherOnWindows = unchecked((int)0x80070020);

    readonly CancellationTokenSource _ending = new();
    readonly FileStream? _lock;
    readonly string _pipe;

    DataFolder(string folder, FileStream? held)
    {
        _lock = held;
        _pipe = PipeOf(folder);
    }

    /// <summary>Null when another game runs on this folder.</summary>
    public static DataFolder? Take(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var path = Path.Combine(folder, "running");
            return new DataFolder(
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
            // Nobody can write here, so there is nothing to protect, and the child may still play.
            return new DataFolder(folder, null);
        }
    }

    /// <summary>Calls back, on a thread of its own, whenever somebody starts the game a second time.</summary>
    public async void WhenStartedAgain(Action answer)
    {
        while (!_ending.IsCancellationRequested)
        {
            try
            {
                using var pipe = new NamedPipeServerStream(_pipe, PipeDirection.In, 1);
                await pipe.WaitForConnectionAsync(_ending.Token);
                answer();
            }
            catch (OperationCanceledException)
            {
                return;
            }
            catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
            {
                // Without it a second start still ends; it only can't bring this window forward.
                return;
            }
        }
    }

    /// <summary>Has the game that runs on this folder show itself.</summary>
    public static void AskForItsWindow(string folder)
    {
        try
        {
            using var pipe = new NamedPipeClientStream(".", PipeOf(folder), PipeDirection.Out);
            pipe.Connect(2000);
        }
        catch (Exception failure) when (failure is IOException or TimeoutException or UnauthorizedAccessException)
        {
            // It is just ending, or belongs to somebody else.
        }
    }

    static string PipeOf(string folder) =>
        "zorvane-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder))), 0, 12);

    public void Dispose()
    {
        _ending.Cancel();
        _lock?.Dispose();
    }
}
