using System.IO.Compression;

namespace Tarnwick;

/// <summary>
/// Downloads asset packs: bundles that are delivered on demand instead of being installed with the game. The store is a
/// local stand-in, a folder among the shipped files that is read at the device's connection speed.
/// </summary>
public sealed class AssetPacks
{
    readonly Dictionary<string, AssetPackRequest> _running = [];
    readonly Dictionary<string, AssetPackRequest> _failed = [];

    /// <summary>The packs that were damaged inside. Each is replaced only once, in case the store's is damaged too.</summary>
    readonly HashSet<string> _replaced = [];

    /// <summary>What <see cref="FingerprintOf"/> has read, by path, and when those files were written.</summary>
    readonly Dictionary<string, (DateTime Written, string? Fingerprint)> _fingerprints = [];

    /// <summary>The download speed; 0 means that the store is unreachable. Tests may change it.</summary>
    public int KilobytesASecond { get; set; } = World.Current.Device.KilobytesASecond;

    static string StoreFolder => Path.Combine(World.Current.Files.ShippedFolder, "AssetPacks");

    static string DeliveredFolder => Path.Combine(World.Current.Files.DataFolder, "delivered");

    /// <summary>Returns true if the pack has been downloaded completely. Cheap enough to call every frame.</summary>
    public bool IsDownloaded(string bundle) =>
        // The file appears shortly before its request is done.
        GetActiveRequest(bundle) is null
        && BundleName.PathIn(DeliveredFolder, bundle) is { } path
        && World.Current.Files.Has(path)
        && !IsOutdated(bundle, path);

    /// <summary>A download made by an earlier version of the game lacks what this version's levels use.</summary>
    bool IsOutdated(string bundle, string delivered) =>
        FingerprintOf(delivered) is not { } fingerprint
        || (FingerprintOf(BundleName.PathIn(StoreFolder, bundle)!) ?? fingerprint) != fingerprint;

    /// <summary>
    /// Returns what tells two versions of a bundle apart, or null if the file can't be opened. A file is read only once.
    /// </summary>
    string? FingerprintOf(string path)
    {
        var written = File.GetLastWriteTimeUtc(path);
        if (!_fingerprints.TryGetValue(path, out var known) || known.Written != written)
            _fingerprints[path] = known = (written, ReadFingerprint(path));
        return known.Fingerprint;
    }

    static string? ReadFingerprint(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            // The baker stores a fingerprint of the bundle's sources as the archive's comment.
            using var archive = new ZipArchive(file);
            return $"{file.Length} {archive.Comment}";
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>Returns the pack's request while it is downloading; otherwise null.</summary>
    public AssetPackRequest? GetActiveRequest(string bundle) => _running.GetValueOrDefault(bundle);

    /// <summary>Returns the pack's latest request if it failed; otherwise null.</summary>
    public AssetPackRequest? GetFailedRequest(string bundle) => _failed.GetValueOrDefault(bundle);

    /// <summary>
    /// Starts downloading a pack, or returns the request already in progress. The download advances by itself each
    /// frame. If the pack is already downloaded, the returned request is done.
    /// </summary>
    public AssetPackRequest Retrieve(string bundle)
    {
        if (GetActiveRequest(bundle) is { } running)
            return running;
        _failed.Remove(bundle);
        var request = NewRequest(bundle);
        if (IsDownloaded(bundle))
            request.Complete(null);
        else
        {
            _running[bundle] = request;
            Download(request, End);
        }
        return request;

        void End()
        {
            _running.Remove(bundle);
            if (request.Error is null)
                return;
            _failed[bundle] = request;
            World.Current.Log.Warning($"Couldn't load bundle {bundle} : {request.ErrorDetails}");
        }
    }

    AssetPackRequest NewRequest(string bundle) =>
        new(
            BundleName.PathIn(StoreFolder, bundle) is { } source && FingerprintOf(source) is not null ? source : null,
            BundleName.PathIn(DeliveredFolder, bundle),
            damaged: () => World.Current.Post(() => Replace(bundle))
        );

    /// <summary>Downloads a damaged pack again. The old file stays in use until the new one takes its place.</summary>
    void Replace(string bundle)
    {
        if (_replaced.Add(bundle))
            Download(NewRequest(bundle), static () => { });
    }

    void Download(AssetPackRequest request, Action ended)
    {
        World.Current.Post(Continue);

        void Continue()
        {
            request.Advance((int)Math.Min(KilobytesASecond * 1000L / World.Current.Time.FrameRate, int.MaxValue));
            if (!request.IsDone)
            {
                World.Current.Post(Continue);
                return;
            }
            // The new file may have the time of the old one, because file systems count in milliseconds.
            _fingerprints.Clear();
            ended();
        }
    }
}
