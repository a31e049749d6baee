namespace Zorvane;

/// <summary>The manifests of one kind of racing content: vehicles, drivers, power-ups or track pieces.</summary>
interface IRacingCatalogue
{
    string Folder { get; }

    BaseManifestFile? Find(string name);

    bool Accepts(BaseManifestFile manifest);

    void Set(string name, BaseManifestFile manifest);
}

/// <summary>
/// A racing catalogue whose entries are found through the installed packs: each name in a pack's
/// <see cref="PackData.AssociatedPacks"/> is looked up in the catalogue's folder. If that list is null (not merely
/// empty), the pack's own name is looked up instead.
/// </summary>
sealed class RacingCatalogue<T>(string folder) : IRacingCatalogue
    where T : RacingCatalogueData
{
    readonly OrderedDictionary<string, T> _entries = [];
    int _loadedRevision = -1;

    public string Folder => folder;

    public IEnumerable<T> All => _entries.Values;

    public T? Find(string name) => _entries.GetValueOrDefault(name);

    BaseManifestFile? IRacingCatalogue.Find(string name) => Find(name);

    public bool Accepts(BaseManifestFile manifest) => manifest is T;

    public void Set(string name, BaseManifestFile manifest) => _entries[name] = (T)manifest;

    /// <param name="read">Reads the entry with a given name; returns null if there is none.</param>
    public void Load(FileManager files, bool forceRefresh, Func<string, T?> read)
    {
        if (forceRefresh)
            _entries.Clear();
        else if (_loadedRevision == files.Revision)
            return;
        foreach (var packID in files.InstalledPacks)
        {
            var associated = files.GetPackDataManifest(packID)?.AssociatedPacks?.Select(static pack => pack.packID);
            foreach (var name in (associated ?? [packID]).Select(FileManager.NameOf))
            {
                if (_entries.ContainsKey(name) || read(name) is not { } entry)
                    continue;
                files.RemoveDownloadedPackIfPackIsNowPAD(entry.AssetBundle, name);
                _entries[name] = entry;
            }
        }
        _loadedRevision = files.Revision;
    }
}
