using ICSharpCode.SharpZipLib;
using ICSharpCode.SharpZipLib.Checksum;
using ICSharpCode.SharpZipLib.Zip;

namespace Zorvane;

// Archives of levels.
public sealed partial class FileManager
{
    const long MaxUnpackedBytes = 500_000_000;

    /// <summary>Saves an archive of a pack's levels and unpacks it with <see cref="ValidateZipFile"/>.</summary>
    public void StroreZipFile(
        string folder,
        string fileName,
        byte[] archive,
        string packID,
        Action<string> onComplete,
        Action<long> onError
    )
    {
        Write(SafePath(PACK_DIRECTORY, folder, fileName + ".zip"), archive);
        ValidateZipFile(folder, fileName, packID, onComplete, onError);
    }

    /// <summary>
    /// Unpacks a saved archive into a folder of the same name, then deletes the archive. Returns true on success.
    /// </summary>
    /// <param name="onComplete">Called with the pack id on success.</param>
    /// <param name="onError">Called with code 1 on failure, after the target folder has been deleted.</param>
    public bool ValidateZipFile(
        string folder,
        string fileName,
        string packID,
        Action<string> onComplete,
        Action<long> onError
    )
    {
        var levels = SafePath(PACK_DIRECTORY, folder, fileName);
        try
        {
            var folderPath = Path.Combine(World.Files.DataFolder, levels);
            ExtractZipFile(folderPath + ".zip", folderPath);
        }
        catch (Exception failure)
        {
            World.Log.Error($"[Extract Zip Error] {levels}.zip: {failure.Message}");
            Delete(levels);
            onError(1);
            return false;
        }
        Delete(levels + ".zip");
        onComplete(packID);
        return true;
    }

    /// <summary>Extracts an archive into a folder, skipping entries whose paths would escape it.</summary>
    /// <exception cref="InvalidDataException">
    /// The archive is damaged or too large, or the password is wrong.
    /// </exception>
    public static void ExtractZipFile(string path, string folder, string password = "")
    {
        folder = Path.GetFullPath(folder) + Path.DirectorySeparatorChar;
        Directory.CreateDirectory(folder);
        try
        {
            using var archive = new ZipFile(path) { Password = password };
            var bytesLeft = MaxUnpackedBytes;
            foreach (ZipEntry entry in archive)
                Extract(archive, entry, folder, ref bytesLeft);
        }
        catch (SharpZipBaseException failure)
        {
            throw new InvalidDataException(failure.Message, failure);
        }
    }

    static void Extract(ZipFile archive, ZipEntry entry, string folder, ref long bytesLeft)
    {
        if (!entry.IsFile || entry.Name.Contains('\0', StringComparison.Ordinal))
            return;
        var path = Path.GetFullPath(Path.Combine(folder, entry.Name));
        if (!path.StartsWith(folder, StringComparison.Ordinal))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var from = archive.GetInputStream(entry);
        using var to = File.Create(path);
        var checksum = new Crc32();
        var buffer = new byte[4096];
        while (from.Read(buffer) is > 0 and var count)
        {
            // The size that an archive states can't be trusted.
            if ((bytesLeft -= count) < 0)
                throw new InvalidDataException("The archive is too large.");
            checksum.Update(new ArraySegment<byte>(buffer, 0, count));
            to.Write(buffer, 0, count);
        }
        // AES has a check of its own, and such entries may lack the checksum.
        if (entry.AESKeySize == 0 && checksum.Value != entry.Crc)
            throw new InvalidDataException($"{entry.Name} is damaged, or the password is wrong.");
    }
}
