using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The files of one world: what the game ships, which nobody changes, and what it writes for this user.
/// Paths are taken as they stand, also behind "file://"; one that doesn't start at the root lies below <see cref="Written"/>.
/// </summary>
public sealed partial class GameFiles(string shipped, string written)
{
    const string Unfinished = ".unfinished";
    static readonly EnumerationOptions Everywhere = new()
    {
        RecurseSubdirectories = true,
        AttributesToSkip = FileAttributes.ReparsePoint,
        IgnoreInaccessible = true,
    };

    static int _writes;
    readonly Lock _sweeping = new();
    bool _swept;

    public string Shipped { get; } = Path.GetFullPath(shipped);
    public string Written { get; } = Path.GetFullPath(written);

    /// <summary>The files beside the program, and the folder that the system keeps for this user.</summary>
    public static GameFiles OfThisUser()
    {
        var folder = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.DoNotVerify
        );
        return new GameFiles(Path.Combine(AppContext.BaseDirectory, "baked"), Path.Combine(folder, "Zorvane"));
    }

    /// <summary>Is there such a file with at least one byte in it? Cheap enough to be asked in every frame.</summary>
    public bool Has(string path)
    {
        var file = new FileInfo(Whole(path));
        return file.Exists && file.Length > 0;
    }

    /// <summary>The whole content, or null when there is no such file.</summary>
    public byte[]? Read(string path)
    {
        path = Whole(path);
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception) when (!File.Exists(path))
        {
            return null;
        }
    }

    /// <summary>Whole paths of the files in a folder, by name; none when there is no such folder.</summary>
    public string[] List(string folder, bool withSubfolders = false)
    {
        var options = new EnumerationOptions { RecurseSubdirectories = withSubfolders, AttributesToSkip = 0 };
        folder = Whole(folder);
        if (!Directory.Exists(folder))
            return [];
        var files = Directory.GetFiles(folder, "*", options).Where(file => !file.EndsWith(Unfinished)).ToArray();
        Array.Sort(files, StringComparer.Ordinal);
        return files;
    }

    /// <summary>
    /// Replaces a file in one step, so that whoever looks, even after a power cut, finds the old or the new content
    /// whole. Throws an <see cref="IOException"/> when it can't, because the disk is full for instance; the old
    /// content stays.
    /// </summary>
    public void Write(string path, ReadOnlySpan<byte> bytes)
    {
        path = Changeable(path);
        var folder = Path.GetDirectoryName(path)!;
        Sweep();
        var beside = Path.Combine(folder, $".{Environment.ProcessId}-{Interlocked.Increment(ref _writes)}{Unfinished}");
        try
        {
            Directory.CreateDirectory(folder);
            // Open until it has its name, so that nobody's sweeping takes it for a leftover.
            using var file = new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.Delete, 0);
            file.Write(bytes);
            file.Flush(flushToDisk: true);
            File.Move(beside, path, overwrite: true);
        }
        catch (Exception failure)
        {
            if (File.Exists(beside))
                File.Delete(beside);
            throw new IOException($"{path} can't be written: {failure.Message}", failure);
        }
        FlushFolder(folder);
    }

    /// <summary>Takes away a file, or a folder with all that is in it; harmless when there is none.</summary>
    public void Delete(string path)
    {
        path = Changeable(path);
        if (Directory.Exists(path))
            Directory.Delete(path, recursive: true);
        else if (File.Exists(path))
            File.Delete(path);
    }

    string Whole(string path) =>
        Path.Combine(Written, path.StartsWith("file://", StringComparison.Ordinal) ? path["file://".Length..] : path);

    string Changeable(string path)
    {
        path = Path.GetFullPath(Whole(path));
        return (path + Path.DirectorySeparatorChar).StartsWith(
            Shipped + Path.DirectorySeparatorChar,
            StringComparison.Ordinal
        )
            ? throw new UnauthorizedAccessException($"{path} belongs to the game and can't be changed.")
            : path;
    }

    /// <summary>Before the first write: takes away what killed ones have left behind.</summary>
    void Sweep()
    {
        lock (_sweeping)
        {
            if (_swept)
                return;
            _swept = true;
            if (!Directory.Exists(Written))
                return;
            foreach (var left in Directory.EnumerateFiles(Written, "*" + Unfinished, Everywhere))
            {
                try
                {
                    new FileStream(
                        left,
                        FileMode.Open,
                        FileAccess.Write,
                        FileShare.None,
                        0,
                        FileOptions.DeleteOnClose
                    ).Dispose();
                }
                catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
                {
                    // Another game is still writing it, or it belongs to somebody else.
                }
            }
        }
    }

    /// <summary>A new name in a folder outlives a power cut only once the folder itself has reached the disk.</summary>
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
