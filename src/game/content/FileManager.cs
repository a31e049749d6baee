using System.Text;

namespace Zorvane;

/// <summary>
/// Knows the content packs that are here, and reads and writes their files. A file may lie in the player's folder or come
/// with the game; the player's copy is taken first. Packs are known by their name, the part of their id after the last "/".
/// </summary>
public sealed partial class FileManager : AbstractService
{
    const string PACK_DIRECTORY = "Packs";
    const string DATA_DIRECTORY = "Data";
    const string LOCALISATION_MANIFEST_PATH = DATA_DIRECTORY + "/localisationManifest.json";
    const string InstalledPacksPath = DATA_DIRECTORY + "/installedPacks.json";

    readonly OrderedDictionary<string, PackData> _packManifests = [];
    readonly HashSet<string> _unavailablePacks = [];
    LocalisationManifest? _localisationManifest;
    int _packsReadAt = -1;

    /// <summary>The ids of all packs that come with the game, in the order in which menus show them.</summary>
    public IReadOnlyList<string> InstalledPacks { get; private set; } = [];

    /// <summary>
    /// Moves on whenever files of packs may have come or gone. Until then nobody has to look at the disk again, so that
    /// menus can ask for every pack in each frame.
    /// </summary>
    internal int Revision { get; private set; }

    internal void LookAgain() => Revision++;

    public override void Setup()
    {
        InstalledPacks =
        [
            .. (Parse(Shipped(InstalledPacksPath), Encoding.UTF8, Json.Read<List<string>>) ?? []).Distinct(),
        ];
        LoadLocalLocalisationManifest();
        LoadManifests(forceRefresh: true);
        LoadMyTracksManifestData();
    }

    /// <summary>Looks whether there are some by now that were missing.</summary>
    internal void FindNewManifests()
    {
        LookAgain();
        LoadManifests(forceRefresh: false);
    }

    void LoadManifests(bool forceRefresh)
    {
        LoadLocalPackManifests(forceRefresh);
        LoadVehicleManifestData(forceRefresh);
        LoadDriverManifestData(forceRefresh);
        LoadPowerupsManifestData(forceRefresh);
        LoadTrackManifestData(forceRefresh);
    }

    /// <summary>Reads the manifests that aren't here yet, or all of them.</summary>
    public void LoadLocalPackManifests(bool forceRefresh)
    {
        if (forceRefresh)
            _packManifests.Clear();
        else if (_packsReadAt == Revision)
            return;
        foreach (var packID in InstalledPacks)
        {
            var name = NameOf(packID);
            if (_packManifests.ContainsKey(name))
                continue;
            World.Log.Info("Loading Local pack from : " + packID);
            if (ReadManifest(PACK_DIRECTORY, name, ReadPack) is not { } manifest)
            {
                World.Log.Warning("BOTH THE LOCAL AND REMOTE PACK MANIFEST ARE MISSING! " + packID);
                continue;
            }
            foreach (var bundle in manifest.AssetBundles)
                RemoveDownloadedPackIfPackIsNowPAD(bundle, name);
            World.Log.Info("Adding pack manifest data " + name);
            _packManifests[name] = manifest;
        }
        _packsReadAt = Revision;
    }

    static PackData? ReadPack(string text) => Json.Read<PackData>(text)?.WithoutGaps();

    /// <summary>Null when there is no such pack.</summary>
    public PackData? GetPackDataManifest(string? packID)
    {
        if (string.IsNullOrEmpty(packID))
            return null;
        LoadLocalPackManifests(forceRefresh: false);
        return _packManifests.GetValueOrDefault(NameOf(packID));
    }

    public bool DoesPackManifestExist(string packID) => _packManifests.ContainsKey(NameOf(packID));

    /// <summary>Is there such a pack, or such a thing for a race?</summary>
    public bool DoesManifestExist(string packID) => Manifests(NameOf(packID)).Any();

    public float GetPackManifestVersion(string packID) => Manifests(NameOf(packID)).FirstOrDefault()?.Version ?? 0;

    /// <summary>All that the pack, or the things for a race that go by its name, load.</summary>
    internal IEnumerable<string> BundlesOf(string packName) =>
        Manifests(packName).SelectMany(static manifest => manifest.Bundles).Distinct().ToArray();

    /// <summary>Is it the name of an installed pack, or of one that belongs to one?</summary>
    internal bool IsInstalled(string packName) =>
        InstalledPacks
            .Concat(
                _packManifests.Values.SelectMany(static pack => pack.AssociatedPacks ?? []).Select(pack => pack.packID)
            )
            .Any(packID => NameOf(packID) == packName);

    /// <summary>Is this version of the game new enough for the pack?</summary>
    public bool DoesPackManifestMatchAppVersion(string packID) =>
        VersionOf(World.Device.AppVersion) is { } version
        && Manifests(NameOf(packID)).Any(manifest => VersionOf(manifest.NeededVersion) <= version);

    /// <summary>Versions are compared as numbers of three characters: "1.12.3" counts as 1.1.</summary>
    static float? VersionOf(string text)
    {
        if (text.LastIndexOf('.') >= 2)
            text = text[..3];
        return GameCulture.ParseNumber(text);
    }

    /// <summary>Everything that goes by this name.</summary>
    IEnumerable<BaseManifestFile> Manifests(string name)
    {
        if (_packManifests.TryGetValue(name, out var pack))
            yield return pack;
        foreach (var catalogue in Catalogues)
            if (catalogue.Find(name) is { } entry)
                yield return entry;
    }

    /// <summary>Keeps a manifest that has come from elsewhere, when it is newer than the one that is here.</summary>
    public void SetPackDataManifest(string packID, BaseManifestFile? manifest)
    {
        var name = NameOf(packID);
        if (manifest is null || manifest.Version <= GetPackManifestVersion(name))
            return;
        World.Log.Info("Replacing local manifest " + packID);
        var catalogue = Catalogues.FirstOrDefault(catalogue => catalogue.Holds(manifest));
        Write(ManifestPath(catalogue?.Folder ?? PACK_DIRECTORY, name), Encoding.UTF8.GetBytes(Json.Write(manifest)));
        if (manifest is PackData pack)
            _packManifests[name] = pack;
        else
            catalogue?.Set(name, manifest);
        LoadSaveData();
    }

    public void RemoveLocalManifestForPack(string packName)
    {
        _packManifests.Remove(packName);
        LookAgain();
    }

    /// <summary>The folder that holds the pack's own one.</summary>
    public string GetFolderForPackName(string packName) =>
        _packManifests.ContainsKey(packName)
            ? PACK_DIRECTORY
            : Catalogues.FirstOrDefault(catalogue => catalogue.Find(packName) is not null)?.Folder ?? PACK_DIRECTORY;

    public bool DoesPackManifestExistInStreamingAssets(string packName) =>
        Catalogues
            .Select(static catalogue => catalogue.Folder)
            .Prepend(PACK_DIRECTORY)
            .Any(folder => World.Files.Has(Shipped(ManifestPath(folder, packName))));

    /// <summary>Brings the progress of the one who plays in line with the levels that the packs have now.</summary>
    public void LoadSaveData()
    {
        LoadLocalPackManifests(forceRefresh: false);
        var progress = GameService.Data.ZVData;
        foreach (var (name, pack) in _packManifests)
        {
            // Syncing with an empty list would delete all progress saved for the pack.
            if (pack.Pack.Count == 0)
                continue;
            if (pack.IsRacingPack)
                progress.Racing.AddSelectedPackAndLevelIfNotFound(name, pack.Pack);
            else
                progress.AddSelectedPackAndLevelIfNotFound(name, pack.Pack);
        }
        progress.Racing.AddSelectedPackAndLevelIfNotFound(_myTracksData.PackName, _myTracksData.Pack);
    }

    public void LoadLocalLocalisationManifest()
    {
        _localisationManifest = Read(LOCALISATION_MANIFEST_PATH, Encoding.UTF8, Json.Read<LocalisationManifest>);
        if (_localisationManifest is null)
            World.Log.Warning("BOTH THE LOCAL AND REMOTE LOCALISATION MANIFESTS ARE MISSING!");
    }

    public void SetLocalisationManifest(LocalisationManifest manifest)
    {
        Write(LOCALISATION_MANIFEST_PATH, Encoding.UTF8.GetBytes(Json.Write(manifest)));
        _localisationManifest = manifest;
    }

    public LocalisationManifest? GetLocalisationManifest() => _localisationManifest;

    public float GetLocalisationManifestVersion() => _localisationManifest?.Version ?? 0;

    public void MarkPackAsUnavailable(string packID) => _unavailablePacks.Add(NameOf(packID));

    public bool IsPackUnavailable(string packName) => _unavailablePacks.Contains(packName);

    internal static string NameOf(string packID) => packID[(packID.LastIndexOf('/') + 1)..];

    static string ManifestPath(string folder, string name) => Place(folder, name, name + ".json");

    /// <summary>
    /// A place in a folder of the store. Names stand in manifests, links and preferences, which anybody can write: one
    /// that would lead elsewhere leads to a file that nobody has.
    /// </summary>
    static string Place(string folder, params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            folder += "/" + (BundleName.PathIn("", name) ?? "-");
        return folder;
    }

    /// <summary>Where the game's own copy of a file lies; the path by itself leads to the player's.</summary>
    string Shipped(string path) => Path.Combine(World.Files.ShippedFolder, path);

    /// <summary>Manifests hold no letters but those of ASCII.</summary>
    T? ReadManifest<T>(string folder, string name, Func<string, T?> read)
        where T : class => Read(ManifestPath(folder, name), Encoding.ASCII, read);

    T? Read<T>(string path, Encoding encoding, Func<string, T?> read)
        where T : class => Parse(path, encoding, read) ?? Parse(Shipped(path), encoding, read);

    T? Parse<T>(string path, Encoding encoding, Func<string, T?> read)
        where T : class => Parse(path, bytes => read(Decode(bytes, encoding)));

    /// <summary>Decodes a text file without its byte-order mark. A UTF-16 mark overrides the encoding.</summary>
    static string Decode(byte[] bytes, Encoding encoding)
    {
        // Skipped here, because the reader would switch to UTF-8 and manifests must stay ASCII.
        var start = bytes.AsSpan().StartsWith(Encoding.UTF8.Preamble) ? Encoding.UTF8.Preamble.Length : 0;
        using var reader = new StreamReader(new MemoryStream(bytes, start, bytes.Length - start), encoding);
        return reader.ReadToEnd();
    }

    /// <summary>Null for a file that is missing, and for a damaged one after a line in the log.</summary>
    T? Parse<T>(string path, Func<byte[], T?> read)
        where T : class
    {
        try
        {
            if (World.Files.Read(path) is not { Length: > 0 } bytes)
                return null;
            return read(bytes) ?? throw new InvalidDataException("There is nothing of use in it.");
        }
        catch (Exception failure)
        {
            World.Log.Error(
                $"{Path.Combine(World.Files.DataFolder, path)} is damaged and counts as missing: {failure.Message}"
            );
            return null;
        }
    }

    /// <summary>A full disk costs what was to be written, and nothing that was there before.</summary>
    void Write(string path, ReadOnlySpan<byte> bytes)
    {
        try
        {
            World.Files.Write(path, bytes);
        }
        catch (IOException failure)
        {
            World.Log.Error(failure.Message);
        }
        LookAgain();
    }

    void Delete(string path)
    {
        try
        {
            World.Files.Delete(path);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            World.Log.Error($"{path} can't be deleted: {failure.Message}");
        }
        LookAgain();
    }
}
