using Zorvane.Racing;

namespace Zorvane;

// The pieces and obstacles of all bundles. A query answers exactly once, and at once unless a bundle is downloading.
public sealed partial class ZVRacingData
{
    /// <summary>The bundle with the stars, the opponents and the tutorial pack's obstacles.</summary>
    public const string SharedBundle = "shared";

    /// <summary>
    /// Calls back with the pieces of all sets in catalogue order; of pieces with one icon, only the first.
    /// </summary>
    public void GetAllTrackTiles(Action<TrackPieceData[]>? callback) =>
        LoadFromEach<TrackPieceData[]>(
            [.. GameService.FileManager.GetAllTrackManifests().Select(static set => set.AssetBundle)],
            GameService.Resources.GetAllAssetsInBundleAsync,
            sets =>
                callback?.Invoke([
                    .. sets.SelectMany(static set => set ?? [])
                        .DistinctBy(static piece => (piece.AssetBundle, piece.CarouselIconSprite, piece.AtlasName)),
                ])
        );

    /// <summary>Calls back with the obstacles of all racing packs on the device, and the bundle of each.</summary>
    public void GetAllAvailableObstacles(Action<ObstacleDataVO[], string[]> callback)
    {
        string[] bundles =
        [
            .. GameService
                .FileManager.GetAllRacingPackManifests()
                .Select(static pack => pack.PackName.ToLowerInvariant())
                .Distinct()
                .Where(GameService.FileManager.DoesAssetBundleExist),
        ];
        LoadFromEach<ObstaclesForPackData>(
            bundles,
            static (bundle, loaded) =>
                GameService.Resources.LoadAsync(bundle, nameof(ObstaclesForPackData), "", loaded),
            packs =>
                callback(
                    [.. packs.SelectMany(static pack => pack?.Obstacles ?? [])],
                    [.. packs.SelectMany((pack, i) => (pack?.Obstacles ?? []).Select(_ => ObstacleBundle(bundles[i])))]
                )
        );
    }

    /// <summary>Returns the bundle that holds the templates of a pack bundle's obstacles.</summary>
    public static string ObstacleBundle(string packBundle) =>
        packBundle.Equals(TUTORIAL_PACK, StringComparison.OrdinalIgnoreCase) ? SharedBundle : packBundle;

    /// <summary>
    /// Starts a load for each bundle, and passes on the results in the same order once all have arrived.
    /// </summary>
    static void LoadFromEach<T>(string[] bundles, Action<string, Action<T?>> load, Action<T?[]> done)
        where T : class
    {
        var results = new T?[bundles.Length];
        var pending = bundles.Length;
        if (pending == 0)
            done(results);
        foreach (var (i, bundle) in bundles.Index())
            load(
                bundle,
                result =>
                {
                    results[i] = result;
                    if (--pending == 0)
                        done(results);
                }
            );
    }
}
