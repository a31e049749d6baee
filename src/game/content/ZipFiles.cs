/*
 * Unpacks a zip archive in one call, checking the entries' total declared size before it writes
 * anything.
 */
using System.IO.Compression;

namespace Zorvane;

static class ZipFiles
{
    const long MaxUnpackedBytes = 500_000_000;

    /// <summary>Extracts an archive into a folder, skipping entries whose paths would escape it.</summary>
    /// <exception cref="InvalidDataException">The archive is damaged, too large or password-protected.</exception>
    public static void Extract(string path, string folder)
    {
        using var archive = ZipFile.OpenRead(path);
        if (archive.Entries.Sum(static entry => entry.Length) > MaxUnpackedBytes)
            throw new InvalidDataException("The archive is too large.");
        // The trailing separator keeps sibling folders from matching the prefix below: with /a/b/,
        // the entry ../bc/x becomes /a/bc/x and is skipped.
        folder = Path.GetFullPath(folder) + Path.DirectorySeparatorChar;
        Directory.CreateDirectory(folder);
        foreach (var entry in archive.Entries)
        {
            // GetFullPath would throw on a null character.
            if (entry.FullName.Contains('\0', StringComparison.Ordinal))
                continue;
            var target = Path.GetFullPath(Path.Combine(folder, entry.FullName));
            // Folder entries have an empty name; folders are created from the file paths instead.
            if (entry.Name == "" || !target.StartsWith(folder, StringComparison.Ordinal))
                continue;
            // Entries extracted before this one stay on disk.
            if (entry.IsEncrypted)
                throw new InvalidDataException("The archive is password-protected.");
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            using var from = entry.Open();
            // Replaces an existing file.
            using var to = File.Create(target);
            from.CopyTo(to);
        }
    }
}
