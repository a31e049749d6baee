using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace Engine;

/// <summary>
/// A world's file access: the read-only shipped files, and the data folder that the game writes. Paths may begin with
/// "file://"; relative paths are resolved against <see cref="DataFolder"/>.
/// </summary>
public partial class GameFiles(string shippedFolder, string dataFolder)
{
    const string TemporarySuffix = ".unfinished";
    static readonly EnumerationOptions _recursive = new()
    {
        RecurseSubdirectories = true,
        AttributesToSkip = FileAttributes.ReparsePoint,
        IgnoreInaccessible = true,
    };

    static int _writes;
    readonly Lock _cleanUpLock = new();
    bool _isCleanedUp;

    public string ShippedFolder { get; } = Path.GetFullPath(shippedFolder);
    public string DataFolder { get; } = Path.GetFullPath(dataFolder);

    /// <summary>Uses the shipped files next to the executable and the current user's application data folder.</summary>
    public static GameFiles ForCurrentUser()
    {
        var folder = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.DoNotVerify
        );
        return new GameFiles(Path.Combine(AppContext.BaseDirectory, "baked"), Path.Combine(folder, "Zorvane"));
    }

    /// <summary>Returns true if the file exists and isn't empty. Cheap enough to call every frame.</summary>
    public bool Has(string path)
    {
        if (Unwritten(path) is { } unwritten)
            return unwritten.Length > 0;
        var file = new FileInfo(Resolve(path));
        return file.Exists && file.Length > 0;
    }

    /// <summary>Returns a file's content, or null if it doesn't exist.</summary>
    public byte[]? Read(string path)
    {
        if (Unwritten(path) is { } unwritten)
            return unwritten;
        path = Resolve(path);
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception) when (!File.Exists(path))
        {
            return null;
        }
    }

    /// <summary>Returns the sorted full paths of a folder's files; empty if the folder doesn't exist.</summary>
    public string[] List(string folder, bool withSubfolders = false)
    {
        var options = new EnumerationOptions { RecurseSubdirectories = withSubfolders, AttributesToSkip = 0 };
        folder = Resolve(folder);
        if (!Directory.Exists(folder))
            return [];
        var files = Directory.GetFiles(folder, "*", options).Where(static file => !IsTemporary(file)).ToArray();
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    /// <summary>
    /// Replaces a file atomically: even after a power cut it holds either the complete old or the complete new content.
    /// </summary>
    /// <exception cref="IOException">The file can't be written. The old content stays.</exception>
    public void Write(string path, ReadOnlySpan<byte> bytes)
    {
        path = ResolveWritable(path);
        DeleteLeftovers();
        var unwritten = TakeUnwritten(path);
        try
        {
            Replace(path, bytes);
        }
        catch (IOException) when (unwritten is not null)
        {
            _unwritten.TryAdd(path, unwritten);
            throw;
        }
        WriteUnwritten();
    }

    /// <summary>Replaces a file atomically, or throws an <see cref="IOException"/>. Overridden to imitate a full disk.</summary>
    protected virtual void Replace(string path, ReadOnlySpan<byte> bytes)
    {
        var folder = Path.GetDirectoryName(path)!;
        var temporary = Path.Combine(
            folder,
            $".{Environment.ProcessId}-{Interlocked.Increment(ref _writes)}{TemporarySuffix}"
        );
        try
        {
            Directory.CreateDirectory(folder);
            // Kept open until it is renamed, so that another process doesn't delete it as a leftover.
            using var file = new FileStream(temporary, FileMode.Create, FileAccess.Write, FileShare.Delete, 0);
            file.Write(bytes);
            file.Flush(flushToDisk: true);
            File.Move(temporary, path, overwrite: true);
        }
        catch (Exception failure)
        {
            if (File.Exists(temporary))
                File.Delete(temporary);
            throw new IOException($"{path} can't be written: {failure.Message}", failure);
        }
        FlushFolder(folder);
    }

    /// <summary>Deletes a file, or a folder with its content. Does nothing if the path doesn't exist.</summary>
    public void Delete(string path)
    {
        path = ResolveWritable(path);
        ForgetUnwritten(path);
        if (Directory.Exists(path))
            Directory.Delete(path, recursive: true);
        else if (File.Exists(path))
            File.Delete(path);
    }

    string Resolve(string path) =>
        Path.Combine(
            DataFolder,
            path.StartsWith("file://", StringComparison.Ordinal) ? path["file://".Length..] : path
        );

    string ResolveWritable(string path)
    {
        path = Path.GetFullPath(Resolve(path));
        return (path + Path.DirectorySeparatorChar).StartsWith(
            ShippedFolder + Path.DirectorySeparatorChar,
            StringComparison.Ordinal
        )
            ? throw new UnauthorizedAccessException($"{path} is a shipped file and can't be changed.")
            : path;
    }

    /// <summary>Returns true for the name of a temporary file of <see cref="Replace"/>; the player's own may be similar.</summary>
    static bool IsTemporary(string path) => TemporaryName().IsMatch(Path.GetFileName(path));

    [GeneratedRegex(@"^\.\d+-\d+\" + TemporarySuffix + "$")]
    private static partial Regex TemporaryName();

    /// <summary>
    /// Deletes temporary files that killed processes have left behind. Runs once, before the first write.
    /// </summary>
    void DeleteLeftovers()
    {
        lock (_cleanUpLock)
        {
            if (_isCleanedUp)
                return;
            _isCleanedUp = true;
            if (!Directory.Exists(DataFolder))
                return;
            foreach (var leftover in Directory.EnumerateFiles(DataFolder, "*" + TemporarySuffix, _recursive))
            {
                if (!IsTemporary(leftover))
                    continue;
                try
                {
                    new FileStream(
                        leftover,
                        FileMode.Open,
                        FileAccess.Write,
                        FileShare.None,
                        0,
                        FileOptions.DeleteOnClose
                    ).Dispose();
                }
                catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
                {
                    // Another process is still writing the file, or it belongs to another user.
                }
            }
        }
    }

    /// <summary>Flushes a folder to disk; only then does a rename in it survive a power cut.</summary>
    static void FlushFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
            return;
        var handle = OpenFolder(folder, 0);
        if (handle < 0)
            return;
        FlushToDisk(handle);
        Close(handle);
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int OpenFolder(string path, int flags);

    [LibraryImport("libc", EntryPoint = "fsync")]
    private static partial int FlushToDisk(int handle);

    [LibraryImport("libc", EntryPoint = "close")]
    private static partial int Close(int handle);
}
