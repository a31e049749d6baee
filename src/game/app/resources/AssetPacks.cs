namespace Tarnwick;

/// <summary>
/// The store's asset packs: bundles that don't come with the game but are fetched when they are wanted. The store is a
/// folder beside the game's other files, and gives its packs no faster than the device's line carries them.
/// </summary>
public sealed class AssetPacks
{
    readonly Dictionary<string, AssetPackRequest> _running = [];

    /// <summary>How fast packs come; 0 while the store can't be reached. A test changes it to what it needs.</summary>
    public int KilobytesASecond { get; set; } = World.Current.Device.KilobytesASecond;

    static string Store => Path.Combine(World.Current.Files.Shipped, "AssetPacks");

    static string Delivered => Path.Combine(World.Current.Files.Written, "delivered");

    /// <summary>Whether the pack is on the device, whole. Cheap enough to be asked in every frame.</summary>
    public bool IsDownloaded(string bundle) =>
        // Its file is there a moment before its request is done.
        Running(bundle) is null
        && BundleName.PathIn(Delivered, bundle) is { } path
        && World.Current.Files.Has(path);

    /// <summary>The pack's request while it is on its way.</summary>
    public AssetPackRequest? Running(string bundle) => _running.GetValueOrDefault(bundle);

    /// <summary>
    /// Fetches a pack, which goes on by itself, a step a frame; asked again meanwhile, it gives the same request. For a
    /// pack that is on the device the request is done at once.
    /// </summary>
    public AssetPackRequest Retrieve(string bundle)
    {
        if (Running(bundle) is { } running)
            return running;
        var request = new AssetPackRequest(BundleName.PathIn(Store, bundle), BundleName.PathIn(Delivered, bundle));
        if (IsDownloaded(bundle))
            request.End(null);
        else
        {
            _running[bundle] = request;
            World.Current.Post(Continue);
        }
        return request;

        void Continue()
        {
            request.Advance((int)Math.Min(KilobytesASecond * 1000L / World.Current.Time.Rate, int.MaxValue));
            if (!request.IsDone)
            {
                World.Current.Post(Continue);
                return;
            }
            _running.Remove(bundle);
            if (request.Error is not null)
                World.Current.Log.Warning($"Couldn't load bundle {bundle} : {request.Error}");
        }
    }
}
