using System.IO.Compression;

namespace Zorvane.Tests;

/// <summary>
/// Starts the game with packs that a test defines, in temporary shipped and data folders. All other shipped files are
/// the real ones.
/// </summary>
public sealed class PackShelf : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("zorvane-packs-").FullName;

    /// <param name="installed">The installed packs' ids. Add manifests with <see cref="Ship(PackData)"/>.</param>
    public PackShelf(params string[] installed)
    {
        foreach (var own in (string[])["Packs", "Data", "AssetPacks"])
            Directory.CreateDirectory(Path.Combine(Shipped, own));
        TestPaths.LinkBakedFiles(Shipped);
        Ship("Data/installedPacks.json", Json.Write(installed));
        Ship("Data/localisationManifest.json", "{}");
    }

    public string Shipped => Path.Combine(_folder, "shipped");

    /// <summary>The data folder.</summary>
    public string Data => Path.Combine(_folder, "data");

    /// <summary>A file next to the data folder, which the game must never touch.</summary>
    public string Outside => Path.Combine(_folder, "outside.txt");

    public static PackData Pack(string name, params string[] bundles) =>
        new()
        {
            Version = 1,
            PackName = name,
            MinimumAppVersionRequired = "1.0",
            Pack = ["Level1.json", "Level2.json"],
            AssetBundles = [.. bundles],
        };

    public PackShelf Ship(PackData pack) => Ship($"Packs/{pack.PackName}/{pack.PackName}.json", Json.Write(pack));

    /// <summary>Writes a file in the shipped folder.</summary>
    public PackShelf Ship(string path, string content) => Write(Path.Combine(Shipped, path), content);

    public PackShelf Put(PackData pack) => Put($"Packs/{pack.PackName}/{pack.PackName}.json", Json.Write(pack));

    /// <summary>Writes a file in the data folder.</summary>
    public PackShelf Put(string path, string content) => Write(Path.Combine(Data, path), content);

    /// <summary>Adds a bundle with dummy content to the store.</summary>
    public PackShelf Sell(string bundle, int kilobytes = 1)
    {
        using var archive = new ZipArchive(
            File.Create(Path.Combine(Shipped, "AssetPacks", bundle)),
            ZipArchiveMode.Create
        );
        using var content = archive.CreateEntry("content", CompressionLevel.NoCompression).Open();
        content.Write(new byte[kilobytes * 1000]);
        return this;
    }

    public GameWorld Start(Device? device = null) => new(Data, device, Shipped);

    PackShelf Write(string path, string content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // The file may be a link to a real shipped file, which must not be overwritten.
        File.Delete(path);
        File.WriteAllText(path, content);
        return this;
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
