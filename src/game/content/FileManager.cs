using System.Text;

namespace Zorvane;

/// <summary>
/// Loads the manifests of the content packs, and reads and writes the packs' files. A file in the data folder overrides
/// the shipped one. Packs are keyed by name: the part of the pack id after the last "/".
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
    int _loadedRevision = -1;

    /// <summary>The ids of all packs that come with the game, in the order in which menus show them.</summary>
    public IReadOnlyList<string> InstalledPacks { get; private set; } = [];

    /// <summary>
    /// Incremented whenever pack files may have been added or removed. Results of disk lookups are cached until it
    /// changes, so that menus can query every pack in each frame.
    /// </summary>
    internal int Revision { get; private set; }

    internal void InvalidateCaches() => Revision++;

    public override void Setup()
    {
        InstalledPacks =
        [
            .. (Parse(ShippedPath(InstalledPacksPath), Encoding.UTF8, Json.Read<List<string?>>) ?? [])
                .OfType<string>()
                .Distinct(),
        ];
        LoadLocalLocalisationManifest();
        LoadManifests(forceRefresh: true);
        LoadMyTracksManifestData();
    }

    /// <summary>Retries loading the manifests that were missing.</summary>
    internal void FindNewManifests()
    {
        InvalidateCaches();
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

    /// <summary>Loads the pack manifests that aren't loaded yet, or reloads all of them if forced.</summary>
    public void LoadLocalPackManifests(bool forceRefresh)
    {
        if (forceRefresh)
            _packManifests.Clear();
        else if (_loadedRevision == Revision)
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
        _loadedRevision = Revision;
    }

    internal static PackData? ReadPack(string text) => Json.Read<PackData>(text)?.RemoveNulls();

    /// <summary>Returns a pack's manifest by pack id or name; null if there is no such pack.</summary>
    public PackData? GetPackDataManifest(string? packID)
    {
        if (string.IsNullOrEmpty(packID))
            return null;
        LoadLocalPackManifests(forceRefresh: false);
        return _packManifests.GetValueOrDefault(NameOf(packID));
    }

    public bool DoesPackManifestExist(string packID) => _packManifests.ContainsKey(NameOf(packID));

    /// <summary>Returns true if the list names at least one pack, and each has a manifest. Such packs count as owned.</summary>
    public bool AreAllPacksInstalled(List<string> packIDs) =>
        packIDs.Count > 0 && packIDs.TrueForAll(pack => pack is not null && DoesPackManifestExist(pack));

    /// <summary>Returns true if a pack or a racing catalogue entry of this name is loaded.</summary>
    public bool DoesManifestExist(string packID) => ManifestsNamed(NameOf(packID)).Any();

    public float GetPackManifestVersion(string packID) => ManifestsNamed(NameOf(packID)).FirstOrDefault()?.Version ?? 0;

    /// <summary>Returns the bundles needed by the pack and by the racing catalogue entries of this name.</summary>
    internal IEnumerable<string> BundlesOf(string packName) =>
        ManifestsNamed(packName).SelectMany(static manifest => manifest.Bundles).Distinct().ToArray();

    /// <summary>Returns true if the name is that of an installed pack or of one of its associated packs.</summary>
    internal bool IsInstalled(string packName) =>
        InstalledPacks
            .Concat(
                _packManifests.Values.SelectMany(static pack => pack.AssociatedPacks ?? []).Select(pack => pack.packID)
            )
            .Any(packID => NameOf(packID) == packName);

    /// <summary>Returns true if the game's version is at least the minimum that the pack requires.</summary>
    public bool DoesPackManifestMatchAppVersion(string packID) =>
        ParseVersion(World.Device.AppVersion) is { } version
        && ManifestsNamed(NameOf(packID)).Any(manifest => ParseVersion(manifest.MinimumAppVersion) <= version);

    /// <summary>
    /// Parses a version as a number; null if invalid. A version with a dot at index 2 or later is cut to three
    /// characters, so "1.12.3" counts as 1.1.
    /// </summary>
    internal static float? ParseVersion(string text)
    {
        if (text.LastIndexOf('.') >= 2)
            text = text[..3];
        return GameCulture.ParseNumber(text);
    }

    /// <summary>Returns the loaded manifests of this name: the pack's first, then the racing catalogues'.</summary>
    IEnumerable<BaseManifestFile> ManifestsNamed(string name)
    {
        if (_packManifests.TryGetValue(name, out var pack))
            yield return pack;
        foreach (var catalogue in Catalogues)
            if (catalogue.Find(name) is { } entry)
                yield return entry;
    }

    /// <summary>Saves and uses a downloaded manifest if its version is higher than the loaded one's.</summary>
    public void SetPackDataManifest(string packID, BaseManifestFile? manifest)
    {
        var name = NameOf(packID);
        if (manifest is null || manifest.Version <= GetPackManifestVersion(name))
            return;
        World.Log.Info("Replacing local manifest " + packID);
        var catalogue = Catalogues.FirstOrDefault(catalogue => catalogue.Accepts(manifest));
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
        InvalidateCaches();
    }

    /// <summary>
    /// Returns the parent of a pack's folder: "Packs", or the folder of the racing catalogue that has the name.
    /// </summary>
    public string GetFolderForPackName(string packName) =>
        _packManifests.ContainsKey(packName)
            ? PACK_DIRECTORY
            : Catalogues.FirstOrDefault(catalogue => catalogue.Find(packName) is not null)?.Folder ?? PACK_DIRECTORY;

    public bool DoesPackManifestExistInStreamingAssets(string packName) =>
        Catalogues
            .Select(static catalogue => catalogue.Folder)
            .Prepend(PACK_DIRECTORY)
            .Any(folder => World.Files.Has(ShippedPath(ManifestPath(folder, packName))));

    /// <summary>Syncs the active player's saved level lists with the levels that the packs have now.</summary>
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
        _localisationManifest = ReadWithFallback(
            LOCALISATION_MANIFEST_PATH,
            Encoding.UTF8,
            Json.Read<LocalisationManifest>
        );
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

    static string ManifestPath(string folder, string name) => SafePath(folder, name, name + ".json");

    /// <summary>
    /// Appends names to a folder path. Names come from manifests, links and preferences and are untrusted, so one that
    /// would escape the folder is replaced by "-", which matches no file.
    /// </summary>
    static string SafePath(string folder, params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            folder += "/" + (BundleName.PathIn("", name) ?? "-");
        return folder;
    }

    /// <summary>Returns the full path of a shipped file. A relative path alone refers to the data folder.</summary>
    string ShippedPath(string path) => Path.Combine(World.Files.ShippedFolder, path);

    /// <summary>Reads a manifest as ASCII: every other byte becomes "?".</summary>
    T? ReadManifest<T>(string folder, string name, Func<string, T?> read)
        where T : class => ReadWithFallback(ManifestPath(folder, name), Encoding.ASCII, read);

    /// <summary>Reads the data folder's file, or the shipped one if that is missing or damaged.</summary>
    T? ReadWithFallback<T>(string path, Encoding encoding, Func<string, T?> read)
        where T : class => Parse(path, encoding, read) ?? Parse(ShippedPath(path), encoding, read);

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

    /// <summary>
    /// Reads and parses a file. Returns null if it is missing, or logs an error and returns null if it is damaged.
    /// </summary>
    T? Parse<T>(string path, Func<byte[], T?> read)
        where T : class
    {
        try
        {
            if (World.Files.Read(path) is not { Length: > 0 } bytes)
                return null;
            return read(bytes) ?? throw new InvalidDataException("It contains no usable data.");
        }
        catch (Exception failure)
        {
            World.Log.Error(
                $"{Path.Combine(World.Files.DataFolder, path)} is damaged and counts as missing: {failure.Message}"
            );
            return null;
        }
    }

    /// <summary>Writes a file in the data folder. A failure is logged and leaves the old file intact.</summary>
    /// <param name="keep">True to keep what can't be written in memory, where it replaces the old file.</param>
    void Write(string path, ReadOnlySpan<byte> bytes, bool keep = false)
    {
        try
        {
            if (keep)
                World.Files.WriteOrKeep(path, bytes);
            else
                World.Files.Write(path, bytes);
        }
        catch (IOException failure)
        {
            World.Log.Error(failure.Message);
        }
        InvalidateCaches();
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
        InvalidateCaches();
    }
}
