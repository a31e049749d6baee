namespace Zorvane;

/// <summary>All things of one kind that a child can choose for a race.</summary>
interface IRacingCatalogue
{
    string Folder { get; }

    BaseManifestFile? Find(string name);

    bool Holds(BaseManifestFile manifest);

    void Set(string name, BaseManifestFile manifest);
}

/// <summary>
/// Its entries are found through the installed packs: they go by the names of the packs that a manifest calls associated.
/// A pack whose manifest has no such list, not even an empty one, may be an entry by its own name.
/// </summary>
sealed class RacingCatalogue<T>(string folder) : IRacingCatalogue
    where T : RacingCatalogueData
{
    readonly OrderedDictionary<string, T> _entries = [];
    int _readAt = -1;

    public string Folder => folder;

    public IEnumerable<T> All => _entries.Values;

    public T? Find(string name) => _entries.GetValueOrDefault(name);

    BaseManifestFile? IRacingCatalogue.Find(string name) => Find(name);

    public bool Holds(BaseManifestFile manifest) => manifest is T;

    public void Set(string name, BaseManifestFile manifest) => _entries[name] = (T)manifest;

    /// <param name="read">Gives the entry of a name, or null when there is none.</param>
    public void Load(FileManager files, bool forceRefresh, Func<string, T?> read)
    {
        if (forceRefresh)
            _entries.Clear();
        else if (_readAt == files.Revision)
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
        _readAt = files.Revision;
    }
}
