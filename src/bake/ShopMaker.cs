using System.IO.Compression;
using System.Text;
using System.Text.RegularExpressions;
using Engine;
using Tarnwick;
using Tarnwick.IAPs;
using Zorvane;
using static Tarnwick.ShopSignPostingManager;

namespace Bake;

/// <summary>
/// Makes the shop's files and the sign-posting archive from the folder "shop". It adds an item and a banner for each
/// installed pack, and replaces every text "$KEY" by its translation.
/// </summary>
sealed partial class ShopMaker(string assets, string output, Problems problems)
{
    const string Sheets = "bundles/resources/data/Localised/Strings/CMS";
    const int ShopIconWidth = 640;
    const int BannerIconWidth = 256;

    readonly string _folder = Path.Combine(assets, "shop");
    readonly List<string> _written = [];
    readonly Dictionary<string, Dictionary<string, string>> _rows = [];

    /// <summary>The text sheets' column for each language code.</summary>
    readonly SortedDictionary<string, string> _columns = new(StringComparer.Ordinal);
    string[] _packs = [];

    /// <summary>Writes the files, and returns their paths relative to the output folder.</summary>
    public List<string> Make()
    {
        if (Directory.Exists(_folder))
            problems.Try(
                _folder,
                () =>
                {
                    _packs = Read<string[]>("files/Data/installedPacks.json");
                    ReadTexts();
                    MakeCatalogue();
                    MakeCopy();
                    MakeSignPosting();
                }
            );
        return _written;
    }

    static string StoreId(string pack) => $"{TW_Globals.BUNDLE_ID}.{pack}";

    T Read<T>(string path) => Json.ReadFields<T>(File.ReadAllText(Path.Combine(assets, path)));

    void ReadTexts()
    {
        foreach (var sheet in Directory.GetFiles(Path.Combine(assets, Sheets), "*.json"))
        foreach (var row in Json.Read<ShopCopy>(File.ReadAllText(sheet))!.dataArray)
            if (Path.GetFileNameWithoutExtension(sheet) != nameof(SupportedLangs))
                _rows[row["KEY"]] = row;
            else if (row.GetValueOrDefault("NAME") is { Length: > 0 } name)
                _columns[row["KEY"]] = CMS.ColumnOf(name);
    }

    void MakeCatalogue()
    {
        var catalogue = Read<VelmoIAPData>("shop/catalogue.json");
        foreach (var pack in _packs)
        {
            var manifest = Json.Read<PackData>(
                File.ReadAllText(Path.Combine(assets, $"files/Packs/{pack}/{pack}.json"))
            )!;
            catalogue.iapList.Add(
                new VelmoIAP
                {
                    name = pack,
                    storeId = StoreId(pack),
                    isAvailable = true,
                    isFree = true,
                    price = "0.00",
                    storeFolder = pack,
                    appVersion = manifest.MinimumAppVersionRequired,
                    packIdList = [pack],
                }
            );
            Write($"{VelmoIAPDataLoader.ImagesFolder}/{pack}/icon.png", IconOf(pack, ShopIconWidth));
        }
        var file = Encoding.UTF8.GetBytes(Json.Write(catalogue, indented: true));
        foreach (var store in Enum.GetValues<TW_BuildPlatforms>().Select(VelmoIAPManager.FolderOf).Distinct())
            Write(Path.Join(VelmoIAPManager.DataFolder, store, VelmoIAPDataLoader.DataFile), file);
    }

    void MakeCopy()
    {
        var copy = Read<VelmoIAPCopyList>("shop/copy.json");
        foreach (var pack in _packs)
        {
            var description = $"ShopCopy_{pack}_description";
            copy.iapCopyList.Add(
                new VelmoIAPCopy
                {
                    storeId = StoreId(pack),
                    packId = pack,
                    storeTitle = $"${pack}_title",
                    storeDescription = _rows.ContainsKey(description) ? "$" + description : "",
                }
            );
        }
        foreach (var (language, column) in _columns)
            Write($"{VelmoIAPManager.ContentFolder}/{language}/{VelmoIAPDataLoader.CopyFile}", Translate(copy, column));
    }

    void MakeSignPosting()
    {
        var source = Path.Combine(_folder, LOCAL_PATH);
        var data = Read<ShopSignPostingData>($"shop/{LOCAL_PATH}/{DATA_NAME}");
        var files = new SortedDictionary<string, byte[]>(StringComparer.Ordinal)
        {
            [VERSION_NAME] = File.ReadAllBytes(Path.Combine(source, VERSION_NAME)),
        };
        foreach (var image in Directory.GetFiles(Path.Combine(source, IMAGE_DIR)))
            files[$"{IMAGE_DIR}/{Path.GetFileName(image)}"] = File.ReadAllBytes(image);
        foreach (var pack in _packs)
        {
            data.bannerData.Add(
                new ShopBannerData
                {
                    strapLineText = $"${pack}_title",
                    imagePath = pack + ".png",
                    storeId = StoreId(pack),
                }
            );
            files[$"{IMAGE_DIR}/{pack}.png"] = IconOf(pack, BannerIconWidth);
        }
        foreach (var (language, column) in _columns)
            files[$"{(language == "en_GB" ? FALLBACK_LANGUAGE : language)}/{DATA_NAME}"] = Translate(data, column);

        using var bytes = new MemoryStream();
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
            foreach (var (name, content) in files)
            {
                var entry = archive.CreateEntry(name);
                // A fixed date, so that the same sources give the same archive.
                entry.LastWriteTime = new DateTimeOffset(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
                using var stream = entry.Open();
                stream.Write(content);
            }
        Write($"{LOCAL_PATH}/{ArchiveName}", bytes.ToArray());
    }

    /// <summary>Returns a record as JSON, with its text keys replaced by the texts of one column.</summary>
    byte[] Translate(object record, string column) =>
        Encoding.UTF8.GetBytes(
            TextKey()
                .Replace(
                    Json.Write(record, indented: true),
                    key =>
                        Json.Write(
                            _rows.GetValueOrDefault(key.Groups[1].Value)?.GetValueOrDefault(column)
                                ?? throw new InvalidDataException($"there is no text {key.Value} in {column}")
                        )
                )
        );

    [GeneratedRegex("\"\\$(\\w+)\"")]
    private static partial Regex TextKey();

    byte[] IconOf(string pack, int width) =>
        Baker.RasterizePng(Path.Combine(assets, "files/Packs", pack, "icon.svg"), width);

    void Write(string path, byte[] bytes)
    {
        var to = Path.Combine(output, path);
        _written.Add(path);
        if (File.Exists(to) && File.ReadAllBytes(to).AsSpan().SequenceEqual(bytes))
            return;
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        File.WriteAllBytes(to + ".new", bytes);
        File.Move(to + ".new", to, overwrite: true);
    }
}
