namespace Tarnwick;

/// <summary>
/// The store's asset packs: bundles that don't come with the game but are fetched when they are wanted. The store is a
/// folder beside the other files of the game, and gives its packs no faster than the device's line carries them.
/// </summary>
public sealed class AssetPacks
{
    readonly Dictionary<string, AssetPackRequest> _running = [];

    /// <summary>How fast packs come; 0 while the store can't be reached. A test changes it to what it needs.</summary>
    public int KilobytesASecond { get; set; } = World.Current.Device.KilobytesASecond;

    /// <summary>Whether the pack is on the device, whole. Cheap enough to be asked in every frame.</summary>
    public bool IsDownloaded(string bundle) =>
        BundleName.PathIn(Delivered, bundle) is { } path && World.Current.Files.Has(path);

    /// <summary>
    /// Fetches a pack, unless it is on the device already, and gives its bundle. Runs on by itself, a step a frame; asked
    /// again meanwhile, it gives the same request.
    /// </summary>
    public AssetPackRequest Retrieve(string bundle)
    {
        if (_running.TryGetValue(bundle, out var running))
            return running;
        var request = new AssetPackRequest(BundleName.PathIn(Store, bundle), BundleName.PathIn(Delivered, bundle));
        _running[bundle] = request;
        World.Current.Post(Continue);
        return request;

        void Continue()
        {
            request.Advance((int)Math.Min(KilobytesASecond * 1000L / World.Current.Time.Rate, int.MaxValue));
            if (request.IsDone)
                _running.Remove(bundle);
            else
                World.Current.Post(Continue);
        }
    }

    static string Store => Path.Combine(World.Current.Files.Shipped, "AssetPacks");

    static string Delivered => Path.Combine(World.Current.Files.Written, "delivered");
}
