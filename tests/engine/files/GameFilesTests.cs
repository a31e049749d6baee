/*
 * Checks how GameFiles reads, writes, lists and deletes below a writable folder while a shipped
 * folder stays untouched. Writes must be all or nothing, which is tested with real processes that
 * are killed or hit a size limit, and with many threads. TestDisk and BusyDisk refuse writes on
 * demand, to test content that is kept in memory until the disk accepts it. Each test has its own
 * temporary folder and compares the files on disk with what GameFiles reports.
 */
using System.Diagnostics;
using System.Text;

namespace Engine.Tests;

public class GameFilesTests
{
    /// <summary>
    /// Ends the waits for child processes when the test run is cancelled.
    /// </summary>
    static CancellationToken Cancel => TestContext.Current.CancellationToken;

    [Theory]
    [InlineData("profile.json")]
    [InlineData("a/b/50%25 of #1 ä.json")]
    public void PathsAreUsedLiterally(string path)
    {
        using var folder = new TemporaryFolder();
        var files = new GameFiles(folder["shipped"], folder["written"]);
        files.Write(path, "new"u8);
        Assert.Equal("new", File.ReadAllText(folder["written/" + path]));
        Assert.Equal("new"u8, files.Read("file://" + folder["written/" + path])!);
        Assert.Equal([folder["written/" + path]], files.List("", withSubfolders: true));
        files.Delete(path);
        Assert.False(files.Has(path));
        Assert.Null(files.Read(path));
    }

    [Fact]
    public void AnEmptyFileOrAFolderIsNothingToLoad()
    {
        using var folder = new TemporaryFolder();
        var files = new GameFiles(folder["shipped"], folder.Path);
        files.Write("folder/empty", []);
        // The file exists on disk, but without content it counts as absent, just like a folder.
        Assert.False(files.Has("folder/empty"));
        Assert.False(files.Has("folder"));
        Assert.Null(files.Read("folder"));
        Assert.Empty(files.List("missing"));
    }

    [Fact]
    public void ShippedFilesCannotBeChanged()
    {
        using var folder = new TemporaryFolder();
        var files = new GameFiles(folder["shipped"], folder["written"]);
        Assert.Throws<UnauthorizedAccessException>(() => files.Write(folder["shipped/bundle"], "x"u8));
        // Relative paths start in the written folder, so this one leads to the shipped folder and
        // is refused as well.
        Assert.Throws<UnauthorizedAccessException>(() => files.Delete("../shipped"));
    }

    [Fact]
    public async Task AKilledWriteLeavesOldOrNewContentWhole()
    {
        using var folder = new TemporaryFolder();
        var leftovers = 0;
        var contents = new HashSet<byte>();
        for (var run = 0; run < 20; run++)
        {
            using var writer = StartWriter(folder.Path, "");
            // Waiting for a line makes sure that the writer is running. The delay then grows from
            // 0 to 19 milliseconds, so that the kills hit different moments of a write.
            await writer.StandardOutput.ReadLineAsync(Cancel);
            await Task.Delay(run, Cancel);
            writer.Kill();
            await writer.WaitForExitAsync(Cancel);

            var content = await File.ReadAllBytesAsync(folder["save"], Cancel);
            Assert.Equal(WriterProcess.Length, content.Length);
            // The writer fills the file with one repeated byte, so a second value would mean a
            // mixture of two writes.
            Assert.Equal(-1, content.AsSpan().IndexOfAnyExcept(content[0]));
            contents.Add(content[0]);
            // Counts the files beside "save". These are unfinished writes, and only a sum above
            // zero proves that a kill really interrupted one.
            leftovers += Directory.GetFiles(folder.Path).Length - 1;
        }
        Assert.True(leftovers > 0, "No write was caught in the middle.");
        Assert.True(contents.Count > 1);

        var files = new GameFiles(folder["shipped"], folder.Path);
        // Leftovers are hidden from the list at once and deleted with the first write, which
        // leaves "save" and "other".
        Assert.Equal([folder["save"]], files.List(""));
        files.Write("other", "x"u8);
        Assert.Equal(2, Directory.GetFiles(folder.Path).Length);
    }

    [Fact]
    public async Task AFullDiskLeavesTheOldContent()
    {
        using var folder = new TemporaryFolder();
        await File.WriteAllTextAsync(folder["save"], "old", Cancel);
        // A file size limit stops the write as a full disk would. The runtime must then not create its own large file.
        using var writer = StartWriter(
            folder.Path,
            "trap '' XFSZ; ulimit -f 1000; export DOTNET_EnableWriteXorExecute=0; "
        );
        Assert.StartsWith("failed", await writer.StandardOutput.ReadLineAsync(Cancel));
        await writer.WaitForExitAsync(Cancel);
        Assert.Equal("old", await File.ReadAllTextAsync(folder["save"], Cancel));
        // The half-written temporary file must be gone too.
        Assert.Single(Directory.GetFiles(folder.Path));
    }

    [Fact]
    public void WhatTheDiskRefusesIsReadFromMemoryAndWrittenLater()
    {
        using var folder = new TemporaryFolder();
        var disk = new TestDisk(folder["shipped"], folder.Path);
        disk.Write("save", "old"u8);
        disk.IsFull = true;
        foreach (var path in (string[])["save", "tracks/1", "tracks/2", "replaced"])
            Assert.Throws<IOException>(() => disk.WriteOrKeep(path, "new"u8));
        // Write, unlike WriteOrKeep, doesn't keep what it failed to write, so "replaced" still
        // reads as "new" below.
        Assert.Throws<IOException>(() => disk.Write("replaced", "newer"u8));
        Assert.Equal("new"u8, disk.Read(folder["save"])!);
        Assert.Equal("new"u8, disk.ReadWithRetry("replaced", TimeSpan.Zero)!);
        Assert.True(disk.Has("tracks/2"));
        Assert.Equal("old", File.ReadAllText(folder["save"]));
        // Deleting a folder also drops content that only exists in memory; otherwise the next
        // successful write would bring the folder back.
        disk.Delete("tracks");
        Assert.False(disk.Has("tracks/1"));

        disk.IsFull = false;
        // One successful write also brings the kept "save" to disk. The kept "new" for this same
        // file must not overwrite "newest".
        disk.Write("replaced", "newest"u8);
        Assert.Equal(("new", "newest"), (File.ReadAllText(folder["save"]), File.ReadAllText(folder["replaced"])));
        Assert.False(Directory.Exists(folder["tracks"]));
    }

    [Fact]
    public void NewerContentIsKeptWhileOlderIsWritten()
    {
        using var folder = new TemporaryFolder();
        var disk = new BusyDisk(folder.Path) { IsFull = true };
        Assert.Throws<IOException>(() => disk.WriteOrKeep("stars", "old"u8));
        disk.IsFull = false;
        // Runs in the middle of writing the kept "old", when the disk has already been found free.
        // It makes the disk refuse a newer version, which is thus kept, and then lets the older
        // write finish. Resetting Writing first stops the hook from running again.
        disk.Writing = path =>
        {
            if (!path.EndsWith("stars", StringComparison.Ordinal))
                return;
            (disk.Writing, disk.IsFull) = (null, true);
            Assert.Throws<IOException>(() => disk.WriteOrKeep("stars", "new"u8));
            disk.IsFull = false;
        };
        disk.Write("other", "x"u8);
        // Finishing "old" must not discard the "new" that was kept meanwhile. The next write then
        // brings it to disk.
        Assert.Equal("new"u8, disk.Read("stars")!);
        disk.Write("other", "x"u8);
        Assert.Equal("new", File.ReadAllText(folder["stars"]));
    }

    sealed class BusyDisk(string folder) : GameFiles(Path.Combine(folder, "shipped"), folder)
    {
        public bool IsFull { get; set; }

        /// <summary>Called with a file's path before it is written.</summary>
        public Action<string>? Writing { get; set; }

        /// <summary>
        /// The hook runs after the check for a full disk, so a hook that changes IsFull affects
        /// nested and later writes but not this one.
        /// </summary>
        protected override void Replace(string path, ReadOnlySpan<byte> bytes)
        {
            if (IsFull)
                throw new IOException();
            Writing?.Invoke(path);
            base.Replace(path, bytes);
        }
    }

    [Fact]
    public void OnlyTheGamesOwnTemporaryFilesAreCleanedUp()
    {
        using var folder = new TemporaryFolder();
        // These two only resemble temporary files and must survive. The third, with numbers in its
        // name, counts as one: it is missing from the list and deleted by the first write.
        string[] own = [folder[".letter.unfinished"], folder["novel.unfinished"]];
        foreach (var file in own.Append(folder[".12-3.unfinished"]))
            File.WriteAllText(file, "text");
        var files = new GameFiles(folder["shipped"], folder.Path);
        Assert.Equal(own, files.List(""));
        files.Write("save", "x"u8);
        Assert.Equal([.. own, folder["save"]], Directory.GetFiles(folder.Path).Order(StringComparer.Ordinal));
    }

    [Fact]
    public async Task ManyMayWriteOneFileAtOnce()
    {
        using var folder = new TemporaryFolder();
        var files = new GameFiles(folder["shipped"], folder.Path);
        await Parallel.ForAsync(
            0,
            100,
            Cancel,
            (i, _) =>
            {
                files.Write("save", Encoding.UTF8.GetBytes(new string((char)('a' + i % 26), 5000)));
                // Each write repeats a single letter, so two different bytes in one read would
                // reveal a mixture of writes.
                Assert.Single(files.Read("save")!.Distinct());
                return ValueTask.CompletedTask;
            }
        );
        Assert.Single(Directory.GetFiles(folder.Path));
    }

    /// <summary>
    /// Starts this test program again as a writer, which finds its folder in an environment
    /// variable. The shell runs the commands in "before" first and then replaces itself by exec, so
    /// killing the returned process hits the writer and not a shell around it.
    /// </summary>
    static Process StartWriter(string folder, string before)
    {
        var start = new ProcessStartInfo("/bin/sh", ["-c", before + "exec \"$0\"", Environment.ProcessPath!])
        {
            RedirectStandardOutput = true,
            Environment = { [WriterProcess.Folder] = folder },
        };
        return Process.Start(start)!;
    }
}
