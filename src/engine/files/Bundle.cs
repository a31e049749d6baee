using System.Collections.Concurrent;
using System.IO.Compression;
using System.IO.Hashing;

namespace Engine;

/// <summary>
/// A zip file of assets, which are found by name and type and read on first use. Any thread may load from it. Its
/// entries are never extracted to disk.
/// </summary>
public sealed class Bundle : EngineObject
{
    readonly ZipArchive _archive;
    readonly BundleAsset[] _assets;
    readonly ILookup<string, BundleAsset> _byName;
    readonly ConcurrentDictionary<(BundleAsset, Type), Lazy<Loaded>> _loaded = new();
    readonly Action? _damaged;

    Bundle(string path, ZipArchive archive, Action? damaged)
    {
        Path = path;
        Name = System.IO.Path.GetFileName(path);
        _archive = archive;
        _damaged = damaged;
        _assets = Json.Read<BundleIndex>(new AssetFile(this, Name, BundleIndex.File).Text)?.Assets ?? [];
        _byName = _assets.ToLookup(asset => asset.Name);
    }

    public string Path { get; }

    /// <summary>Opens a bundle. Logs an error and returns null if the file is missing or damaged.</summary>
    /// <param name="damaged">
    /// Called when an asset is damaged, on the thread that loads it. If this is given, every file's checksum is tested.
    /// </param>
    public static Bundle? Open(string path, Action? damaged = null)
    {
        ZipArchive? archive = null;
        try
        {
            archive = ZipFile.OpenRead(path);
            return new Bundle(path, archive, damaged);
        }
        catch (Exception failure)
        {
            archive?.Dispose();
            World.Current.Log.Error($"The bundle {path} can't be opened: {failure.Message}");
            return null;
        }
    }

    /// <summary>The names of all assets, in the order of the bundle's index.</summary>
    public IEnumerable<string> AssetNames => _assets.Select(static asset => asset.Name);

    public bool Contains(string name) => _byName.Contains(name);

    /// <summary>Returns the asset of this name and type (the same instance each time), or null.</summary>
    public T? Load<T>(string name)
        where T : class
    {
        foreach (var asset in _byName[name])
        {
            if (KindOf(asset, typeof(T)) is { } kind)
                return (T?)Load(asset, kind);
        }
        return null;
    }

    /// <summary>Returns all assets of a type, in the order of the bundle's index.</summary>
    public List<T> LoadAll<T>()
        where T : class
    {
        var all = new List<T>();
        foreach (var asset in _assets)
        {
            if (KindOf(asset, typeof(T)) is { } kind && Load(asset, kind) is T loaded)
                all.Add(loaded);
        }
        return all;
    }

    /// <summary>Closes the bundle's file.</summary>
    /// <param name="releaseAssets">True also releases the loaded assets; otherwise they stay usable.</param>
    public void Unload(bool releaseAssets)
    {
        lock (_archive)
        {
            IsDestroyed = true;
            _archive.Dispose();
        }
        if (!releaseAssets)
            return;
        foreach (var loaded in _loaded.Values)
            loaded.Value.Release();
    }

    internal byte[] ReadFile(string file)
    {
        lock (_archive)
        {
            var entry = _archive.GetEntry(file) ?? throw new InvalidDataException("The file is missing.");
            using var stream = entry.Open();
            var bytes = new byte[entry.Length];
            stream.ReadExactly(bytes);
            return _damaged is null || Crc32.HashToUInt32(bytes) == entry.Crc32
                ? bytes
                : throw new InvalidDataException("The checksum is wrong.");
        }
    }

    static AssetKind? KindOf(BundleAsset asset, Type wanted)
    {
        if (asset.Kind == "data")
            return asset.Class == wanted.Name ? AssetKind.Data(wanted) : null;
        return AssetKind.All.TryGetValue(asset.Kind, out var kind) && kind.AssetType.IsAssignableTo(wanted)
            ? kind
            : null;
    }

    object? Load(BundleAsset asset, AssetKind kind)
    {
        if (IsDestroyed)
            return null;
        return _loaded.GetOrAdd((asset, kind.AssetType), _ => new Lazy<Loaded>(() => Read(asset, kind))).Value.Asset;
    }

    Loaded Read(BundleAsset asset, AssetKind kind)
    {
        var file = new AssetFile(this, asset.Name, asset.File);
        try
        {
            return new Loaded(kind.Read(file) ?? throw new InvalidDataException("The file is empty."), kind);
        }
        catch (Exception failure)
        {
            file.ReportDamage(failure);
            return new Loaded(kind.Placeholder(asset.Name), kind);
        }
    }

    internal void ReportDamage(string file, Exception failure)
    {
        World.Current.Log.Error($"{file} is damaged: {failure.Message}");
        _damaged?.Invoke();
    }

    sealed record Loaded(object? Asset, AssetKind Kind)
    {
        public void Release()
        {
            if (Asset is not null)
                Kind.Release(Asset);
        }
    }
}
