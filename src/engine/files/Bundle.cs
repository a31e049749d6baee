using System.Collections.Concurrent;
using System.IO.Compression;

namespace Engine;

/// <summary>
/// A file full of assets that belong together, each found by name and class and read when it is first asked for.
/// Any thread may load from it. Nothing in it is ever written to the disk under its own name.
/// </summary>
public sealed class Bundle : Thing
{
    readonly ZipArchive _archive;
    readonly BundleAsset[] _assets;
    readonly ILookup<string, BundleAsset> _byName;
    readonly ConcurrentDictionary<(BundleAsset, Type), Lazy<Loaded>> _loaded = new();

    Bundle(string path, ZipArchive archive)
    {
        Path = path;
        Name = System.IO.Path.GetFileName(path);
        _archive = archive;
        _assets = Json.Read<BundleIndex>(new AssetFile(this, Name, BundleIndex.File).Text)?.Assets ?? [];
        _byName = _assets.ToLookup(asset => asset.Name);
    }

    public string Path { get; }

    /// <summary>Null, after a line in the log, when there is no such file or it is damaged.</summary>
    public static Bundle? Open(string path)
    {
        ZipArchive? archive = null;
        try
        {
            archive = ZipFile.OpenRead(path);
            return new Bundle(path, archive);
        }
        catch (Exception failure)
        {
            archive?.Dispose();
            World.Current.Log.Error($"The bundle {path} can't be opened: {failure.Message}");
            return null;
        }
    }

    public bool Contains(string name) => _byName.Contains(name);

    /// <summary>The asset of that name and class, the same one each time; null when there is none.</summary>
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

    /// <summary>All assets of a class, in the bundle's fixed order.</summary>
    public List<T> LoadAll<T>()
        where T : class
    {
        var all = new List<T>();
        foreach (var asset in _assets)
        {
            if (KindOf(asset, typeof(T)) is { } kind && Load(asset, kind) is T thing)
                all.Add(thing);
        }
        return all;
    }

    /// <summary>Closes the file. What came out of it lives on, unless it is to go too.</summary>
    public void Unload(bool withObjects)
    {
        lock (_archive)
        {
            IsDestroyed = true;
            _archive.Dispose();
        }
        if (!withObjects)
            return;
        foreach (var loaded in _loaded.Values)
            loaded.Value.Release();
    }

    internal byte[] ReadFile(string file)
    {
        lock (_archive)
        {
            var entry = _archive.GetEntry(file) ?? throw new InvalidDataException("It is missing.");
            using var stream = entry.Open();
            var bytes = new byte[entry.Length];
            stream.ReadExactly(bytes);
            return bytes;
        }
    }

    static AssetKind? KindOf(BundleAsset asset, Type wanted)
    {
        if (asset.Kind == "data")
            return asset.Class == wanted.Name ? AssetKind.Data(wanted) : null;
        return AssetKind.All.TryGetValue(asset.Kind, out var kind) && kind.Class.IsAssignableTo(wanted) ? kind : null;
    }

    object? Load(BundleAsset asset, AssetKind kind)
    {
        if (IsDestroyed)
            return null;
        return _loaded.GetOrAdd((asset, kind.Class), _ => new Lazy<Loaded>(() => Read(asset, kind))).Value.Thing;
    }

    Loaded Read(BundleAsset asset, AssetKind kind)
    {
        var file = new AssetFile(this, asset.Name, asset.File);
        try
        {
            return new Loaded(kind.Read(file) ?? throw new InvalidDataException("It is empty."), kind);
        }
        catch (Exception failure)
        {
            World.Current.Log.Error($"{file.Path} is damaged: {failure.Message}");
            return new Loaded(kind.StandIn(asset.Name), kind);
        }
    }

    sealed record Loaded(object? Thing, AssetKind Kind)
    {
        public void Release()
        {
            if (Thing is not null)
                Kind.Release(Thing);
        }
    }
}
