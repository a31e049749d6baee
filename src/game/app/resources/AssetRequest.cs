namespace Tarnwick;

/// <summary>
/// The load of one asset, for a routine to wait for. It is done on construction unless the bundle is downloading.
/// </summary>
public sealed class AssetRequest<T>
    where T : class
{
    public AssetRequest(string bundle, string asset) =>
        GameService.Resources.LoadAsync<T>(bundle, asset, "", loaded => (Asset, IsDone) = (loaded, true));

    public bool IsDone { get; private set; }

    /// <summary>The asset; null until the load is done, and if it has failed.</summary>
    public T? Asset { get; private set; }
}
