namespace Tarnwick;

/// <summary>
/// Opens the bundles that levels, vehicles and voices come in, and keeps them until the scene changes. A bundle's templates
/// are found in it like its other assets, and go with it.
/// </summary>
public sealed class GameResources : AbstractService
{
    /// <summary>Where copies lie that have come after the game itself; they go before those that it ships.</summary>
    public const string ASSET_BUNDLE_DIRECTORY = "AssetBundles";

    /// <summary>Ends the name of a bundle for small screens.</summary>
    public const string Variant = ".1x";

    readonly Dictionary<string, Bundle> _loadedAssetBundles = [];

    public override void Setup() { }

    /// <summary>The folder of this platform's copies.</summary>
    public static string Platform() => OperatingSystem.IsMacOS() ? "Mac" : "Android";

    /// <summary>Null for a name that no bundle can have.</summary>
    public string? PathToBundle(string bundle) =>
        CheckIfRemoteAssetBundleExists(bundle) ? RemotePath(bundle) : LocalPath(bundle);

    public bool CheckIfRemoteAssetBundleExists(string bundle) =>
        RemotePath(bundle) is { } path && World.Files.Has(path);

    public bool CheckIfLocalAssetBundleExists(string bundle) => LocalPath(bundle) is { } path && World.Files.Has(path);

    public bool AssetBundleExists(string bundle) =>
        CheckIfRemoteAssetBundleExists(bundle)
        || CheckIfLocalAssetBundleExists(bundle)
        || World.Of<AssetPacks>().IsDownloaded(bundle);

    string? RemotePath(string bundle) =>
        BundleName.PathIn(Path.Combine(World.Files.Written, ASSET_BUNDLE_DIRECTORY, Platform()), bundle);

    string? LocalPath(string bundle) => BundleName.PathIn(World.Files.Shipped, bundle);

    /// <summary>
    /// The asset of that name, or null. Of a drawing, which there is in two sizes, the one for this run's
    /// <see cref="RenderingPlatform"/>.
    /// </summary>
    /// <param name="variant">Ends the bundle's name, such as ".fr" for its French form.</param>
    public T? Load<T>(string bundle, string asset, string variant = "")
        where T : class => Open(bundle + variant) is { } open ? Find<T>(open, asset) : null;

    public T? Load<T>(string bundle, string asset, bool useVariant)
        where T : class => Load<T>(bundle, asset, useVariant ? Variant : "");

    /// <summary>Calls back within the call, unless the bundle is just being fetched: then once it is there.</summary>
    public void LoadAsync<T>(string bundle, string asset, string variant, Action<T?> callback)
        where T : class => Run(WhenFetched(bundle + variant, () => callback(Load<T>(bundle, asset, variant))));

    public void LoadAsync<T>(string bundle, string asset, bool useVariant, Action<T?> callback)
        where T : class => LoadAsync(bundle, asset, useVariant ? Variant : "", callback);

    public bool AssetExists(string bundle, string asset) =>
        AssetBundleExists(bundle)
        && Open(bundle) is { } open
        && (open.Contains(asset) || open.Contains(Sized(asset)) || World.Templates.Find(bundle, asset) is not null);

    /// <summary>For a bundle with one asset of the class: its only one, or its last. The file is closed again.</summary>
    public T? GetFirstAsset<T>(string bundle)
        where T : class
    {
        if (GetAllAssetsInBundle<T>(bundle) is { } all)
            return all.LastOrDefault();
        World.Log.Error("COULDNT LOAD IN ASSET FROM BUNDLE " + bundle);
        return null;
    }

    public void GetFirstAssetAsync<T>(string bundle, Action<T?> callback)
        where T : class => Run(WhenFetched(bundle, () => callback(GetFirstAsset<T>(bundle))));

    /// <summary>
    /// All assets of a class; of a component's class, those on the bundle's templates. Null when there is no such bundle.
    /// The file is closed again.
    /// </summary>
    public T[]? GetAllAssetsInBundle<T>(string bundle)
        where T : class
    {
        var all = FindAll<T>(bundle);
        UnloadUnsuedAssets(bundle);
        return all;
    }

    /// <summary>As <see cref="GetAllAssetsInBundle"/>, but the bundle stays open.</summary>
    public void GetAllAssetsInBundleAsync<T>(string bundle, Action<T[]?> callback)
        where T : class => Run(WhenFetched(bundle, () => callback(FindAll<T>(bundle))));

    /// <summary>Opens a bundle before it is needed. Calls back also when there is none.</summary>
    public void PreloadAssetBundle(string bundle, Action callback) =>
        Run(
            WhenFetched(
                bundle,
                () =>
                {
                    Open(bundle);
                    callback();
                }
            )
        );

    /// <summary>Closes all of them, with everything that came out of them.</summary>
    public void Unload()
    {
        foreach (var bundle in _loadedAssetBundles.Keys.ToArray())
            Unload(bundle);
    }

    /// <summary>Closes one, with everything that came out of it.</summary>
    public void Unload(string bundle) => Close(bundle, withObjects: true);

    /// <summary>Closes one. What came out of it lives on as long as somebody holds it.</summary>
    public void UnloadUnsuedAssets(string bundle) => Close(bundle, withObjects: false);

    void Close(string bundle, bool withObjects)
    {
        if (!_loadedAssetBundles.Remove(bundle, out var open))
            return;
        open.Unload(withObjects);
        World.Templates.Renew(bundle);
    }

    Bundle? Open(string bundle)
    {
        if (_loadedAssetBundles.TryGetValue(bundle, out var open))
            return open;
        var packs = World.Of<AssetPacks>();
        if (packs.IsDownloaded(bundle))
            open = packs.Retrieve(bundle).Bundle;
        if (open is null && PathToBundle(bundle) is { } path && World.Files.Has(path))
            open = Bundle.Open(path);
        if (open is null)
            World.Log.Warning($"There is no bundle \"{bundle}\"");
        else
            _loadedAssetBundles[bundle] = open;
        return open;
    }

    IEnumerator<Wait> WhenFetched(string bundle, Action action)
    {
        if (World.Of<AssetPacks>().Running(bundle) is { } request)
            yield return Wait.Until(() => request.IsDone);
        action();
    }

    T? Find<T>(Bundle open, string asset)
        where T : class =>
        open.Load<T>(asset)
        ?? open.Load<T>(Sized(asset))
        ?? (World.Templates.Find(open.Name, asset) is { } template ? As<T>(template) : null);

    T[]? FindAll<T>(string bundle)
        where T : class =>
        Open(bundle) is { } open
            ? [.. open.LoadAll<T>(), .. World.Templates.In(bundle).Select(As<T>).OfType<T>()]
            : null;

    static T? As<T>(SceneObject template)
        where T : class => template as T ?? template.Get<T>();

    static string Sized(string drawing) => $"{drawing}_{RenderingPlatform.Current}";
}
