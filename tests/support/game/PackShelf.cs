namespace Zorvane.Tests;

/// <summary>The game with packs that a test makes up, in folders of its own. Everything else is what the game ships.</summary>
public sealed class PackShelf : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("zorvane-packs-").FullName;

    /// <param name="installed">The ids of all packs; each gets a manifest with <see cref="Ship(PackData)"/>, or none.</param>
    public PackShelf(params string[] installed)
    {
        foreach (var own in (string[])["Packs", "Data", "AssetPacks"])
            Directory.CreateDirectory(Path.Combine(Shipped, own));
        TestPaths.LinkBakedFiles(Shipped);
        Ship("Data/installedPacks.json", Json.Write(installed));
        Ship("Data/localisationManifest.json", "{}");
    }

    public string Shipped => Path.Combine(_folder, "shipped");

    /// <summary>The player's folder.</summary>
    public string Data => Path.Combine(_folder, "data");

    /// <summary>Lies beside the player's folder, where the game has no business.</summary>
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

    public PackShelf Ship(string path, string content) => Write(Path.Combine(Shipped, path), content);

    public PackShelf Put(PackData pack) => Put($"Packs/{pack.PackName}/{pack.PackName}.json", Json.Write(pack));

    public PackShelf Put(string path, string content) => Write(Path.Combine(Data, path), content);

    /// <summary>Puts a bundle into the store.</summary>
    public PackShelf Sell(string bundle, int kilobytes = 1) =>
        Ship("AssetPacks/" + bundle, new string('x', kilobytes * 1000));

    public GameWorld Start(Device? device = null) => new(Data, device, Shipped);

    PackShelf Write(string path, string content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        // What the game ships is only linked here.
        File.Delete(path);
        File.WriteAllText(path, content);
        return this;
    }

    /// <summary>The last step of a fetch is made beside the game, and may outlive it by a moment.</summary>
    public void Dispose() => Assert.True(SpinWait.SpinUntil(TryDelete, TimeSpan.FromSeconds(10)));

    bool TryDelete()
    {
        try
        {
            Directory.Delete(_folder, recursive: true);
            return true;
        }
        catch (IOException)
        {
            return false;
        }
    }
}
