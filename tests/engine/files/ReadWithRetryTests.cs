/*
 * Checks that reading waits for a locked file, gives up with an exception when the time is over,
 * and returns null for a missing one.
 */
namespace Engine.Tests;

public class ReadWithRetryTests
{
    [Fact]
    public void ALockedFileIsReadIfItIsReleasedInTime()
    {
        using var folder = new TemporaryFolder();
        var files = new GameFiles(folder["shipped"], folder["data"]);
        Assert.Null(files.ReadWithRetry("profile.json", TimeSpan.Zero));
        files.Write("profile.json", "stars"u8);

        using var held = File.Open(folder["data/profile.json"], FileMode.Open, FileAccess.Read, FileShare.None);
        Assert.Throws<IOException>(() => files.ReadWithRetry("profile.json", TimeSpan.FromMilliseconds(50)));

        // Releases the lock after 100 milliseconds from another thread, while the read below is
        // still retrying.
        using var release = new Timer(_ => held.Dispose(), null, dueTime: 100, Timeout.Infinite);
        Assert.Equal("stars"u8, files.ReadWithRetry("profile.json", TimeSpan.FromSeconds(20))!);
    }
}
