namespace Tarnwick;

/// <summary>
/// Loads assets from bundles, and caches the open bundles until the scene changes. Templates registered under a
/// bundle's name are loaded like its other assets, and are rebuilt after it is unloaded.
/// </summary>
public sealed class GameResources : AbstractService
{
    /// <summary>The subfolder of the data folder for downloaded bundles, which override shipped ones.</summary>
    public const string ASSET_BUNDLE_DIRECTORY = "AssetBundles";

    /// <summary>The name suffix of a bundle's variant for small screens.</summary>
    public const string Variant = ".1x";

    readonly Dictionary<string, Bundle> _loadedAssetBundles = [];

    public override void Setup() { }

    /// <summary>Returns the name of this platform's subfolder of <see cref="ASSET_BUNDLE_DIRECTORY"/>.</summary>
    public static string Platform() => OperatingSystem.IsMacOS() ? "Mac" : "Android";

    /// <summary>
    /// Returns the path of the downloaded bundle if it exists, else of the shipped one; null if the name is invalid.
    /// </summary>
    public string? PathToBundle(string bundle) =>
        CheckIfRemoteAssetBundleExists(bundle) ? RemotePath(bundle) : LocalPath(bundle);

    public bool CheckIfRemoteAssetBundleExists(string bundle) =>
        RemotePath(bundle) is { } path && World.Files.Has(path);

    public bool CheckIfLocalAssetBundleExists(string bundle) => LocalPath(bundle) is { } path && World.Files.Has(path);

    public bool AssetBundleExists(string bundle) =>
        CheckIfRemoteAssetBundleExists(bundle)
        || CheckIfLocalAssetBundleExists(bundle)
        || World.Singleton<AssetPacks>().IsDownloaded(bundle);

    string? RemotePath(string bundle) =>
        BundleName.PathIn(Path.Combine(World.Files.DataFolder, ASSET_BUNDLE_DIRECTORY, Platform()), bundle);

    string? LocalPath(string bundle) => BundleName.PathIn(World.Files.ShippedFolder, bundle);

    /// <summary>
    /// Loads an asset; returns null if it or its bundle is missing. For an asset that is baked in two resolutions,
    /// returns the one for the current <see cref="RenderingPlatform"/>.
    /// </summary>
    /// <param name="variant">A suffix for the bundle's name, such as ".fr" for the French variant.</param>
    public T? Load<T>(string bundle, string asset, string variant = "")
        where T : class => Open(bundle + variant) is { } open ? Find<T>(open, asset) : null;

    public T? Load<T>(string bundle, string asset, bool useVariant)
        where T : class => Load<T>(bundle, asset, useVariant ? Variant : "");

    /// <summary>
    /// Loads an asset and calls back at once or, if its bundle is downloading, when the download ends.
    /// </summary>
    public void LoadAsync<T>(string bundle, string asset, string variant, Action<T?> callback)
        where T : class => Run(AfterDownload(bundle + variant, () => callback(Load<T>(bundle, asset, variant))));

    public void LoadAsync<T>(string bundle, string asset, bool useVariant, Action<T?> callback)
        where T : class => LoadAsync(bundle, asset, useVariant ? Variant : "", callback);

    public bool AssetExists(string bundle, string asset) =>
        AssetBundleExists(bundle)
        && Open(bundle) is { } open
        && (
            open.Contains(asset)
            || open.Contains(RenderingPlatform.WithResolution(asset))
            || World.Templates.Find(bundle, asset) is not null
        );

    /// <summary>
    /// Returns a bundle's only asset of a type (the last, if there are several), then closes the bundle.
    /// </summary>
    public T? GetFirstAsset<T>(string bundle)
        where T : class
    {
        if (GetAllAssetsInBundle<T>(bundle) is { } all)
            return all.LastOrDefault();
        World.Log.Error("COULDNT LOAD IN ASSET FROM BUNDLE " + bundle);
        return null;
    }

    public void GetFirstAssetAsync<T>(string bundle, Action<T?> callback)
        where T : class => Run(AfterDownload(bundle, () => callback(GetFirstAsset<T>(bundle))));

    /// <summary>
    /// Returns all of a bundle's assets of a type, then closes the bundle. For a component type, returns the components
    /// on the roots of the bundle's templates. Returns null if the bundle is missing.
    /// </summary>
    public T[]? GetAllAssetsInBundle<T>(string bundle)
        where T : class
    {
        var all = FindAll<T>(bundle);
        UnloadUnsuedAssets(bundle);
        return all;
    }

    /// <summary>
    /// Like <see cref="GetAllAssetsInBundle"/>, but waits for a download in progress and leaves the bundle open.
    /// </summary>
    public void GetAllAssetsInBundleAsync<T>(string bundle, Action<T[]?> callback)
        where T : class => Run(AfterDownload(bundle, () => callback(FindAll<T>(bundle))));

    /// <summary>Opens a bundle ahead of use and calls back, even if the bundle is missing.</summary>
    public void PreloadAssetBundle(string bundle, Action callback) =>
        Run(
            AfterDownload(
                bundle,
                () =>
                {
                    Open(bundle);
                    callback();
                }
            )
        );

    /// <summary>Returns true if a variant of a bundle can be opened. It is left closed.</summary>
    public bool CheckIfAssetVariantExists(string bundle, string variant)
    {
        var exists = AssetBundleExists(bundle + variant) && Open(bundle + variant) is not null;
        UnloadUnsuedAssets(bundle + variant);
        return exists;
    }

    /// <summary>Closes all open bundles and destroys the assets loaded from them.</summary>
    public void Unload()
    {
        foreach (var bundle in _loadedAssetBundles.Keys.ToArray())
            Unload(bundle);
    }

    /// <summary>Closes a bundle and destroys the assets loaded from it.</summary>
    public void Unload(string bundle) => Close(bundle, releaseAssets: true);

    /// <summary>Closes a bundle. Assets loaded from it stay valid for as long as they are referenced.</summary>
    public void UnloadUnsuedAssets(string bundle) => Close(bundle, releaseAssets: false);

    void Close(string bundle, bool releaseAssets)
    {
        if (!_loadedAssetBundles.Remove(bundle, out var open))
            return;
        open.Unload(releaseAssets);
        World.Templates.Invalidate(bundle);
    }

    Bundle? Open(string bundle)
    {
        if (_loadedAssetBundles.TryGetValue(bundle, out var open))
            return open;
        var packs = World.Singleton<AssetPacks>();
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

    IEnumerator<Wait> AfterDownload(string bundle, Action action)
    {
        if (World.Singleton<AssetPacks>().GetActiveRequest(bundle) is { } request)
            yield return Wait.Until(() => request.IsDone);
        action();
    }

    T? Find<T>(Bundle open, string asset)
        where T : class =>
        open.Load<T>(asset)
        ?? open.Load<T>(RenderingPlatform.WithResolution(asset))
        ?? (World.Templates.Find(open.Name, asset) is { } template ? As<T>(template) : null);

    T[]? FindAll<T>(string bundle)
        where T : class =>
        Open(bundle) is { } open
            ? [.. open.LoadAll<T>(), .. World.Templates.InBundle(bundle).Select(As<T>).OfType<T>()]
            : null;

    static T? As<T>(SceneObject template)
        where T : class => template as T ?? template.Get<T>();
}
