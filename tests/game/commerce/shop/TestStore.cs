using Tarnwick.IAPs;

namespace Zorvane.Tests;

/// <summary>The shipped files with a shop that the test writes, and a clock that it sets.</summary>
sealed class TestStore : IDisposable
{
    readonly TemporaryFolder _folder = new();

    /// <summary>Starts with an empty catalogue and an empty English copy.</summary>
    public TestStore(params VelmoIAP[] items)
    {
        foreach (var entry in Directory.GetFileSystemEntries(TestPaths.Baked))
            if (Path.GetFileName(entry) is not ("Store" or "signposting") and var name)
                File.CreateSymbolicLink(_folder[name], entry);
        Directory.CreateDirectory(_folder[VelmoIAPManager.ContentFolder]);
        File.CreateSymbolicLink(
            _folder[VelmoIAPDataLoader.ImagesFolder],
            Path.Combine(TestPaths.Baked, VelmoIAPDataLoader.ImagesFolder)
        );
        Sell(items);
        WriteCopy("en_GB", "{}");
    }

    public string Shipped => _folder.Path;
    public DateTimeOffset Now { get; set; } = MenuPlayer.Device.Now();
    public Device Device => MenuPlayer.Device with { Store = (int)TW_BuildPlatforms.iOS, Now = () => Now };

    /// <summary>Returns an available item with the pictures of the shipped item "everything".</summary>
    public static VelmoIAP Item(string id, params string[] packs) =>
        new()
        {
            storeId = id,
            storeTitle = id,
            isAvailable = true,
            appVersion = "1.0",
            storeFolder = "everything",
            packIdList = [.. packs],
        };

    /// <summary>Writes the catalogue. An item whose id starts with "*" is featured.</summary>
    public void Sell(params VelmoIAP[] items) =>
        WriteData(
            Json.WriteFields(
                new VelmoIAPData
                {
                    iapList = [.. items],
                    featureList =
                    [
                        .. items
                            .Where(static item => item.storeId.StartsWith('*'))
                            .Select(static item => new VelmoIAPFeatureData { storeId = item.storeId }),
                    ],
                }
            )
        );

    public void WriteData(string text) =>
        Write($"{VelmoIAPManager.DataFolder}/apple/{VelmoIAPDataLoader.DataFile}", text);

    public void WriteCopy(string language, string text) =>
        Write($"{VelmoIAPManager.ContentFolder}/{language}/{VelmoIAPDataLoader.CopyFile}", text);

    void Write(string path, string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(_folder[path])!);
        File.WriteAllText(_folder[path], text);
    }

    public void Dispose() => _folder.Dispose();
}
