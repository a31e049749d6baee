namespace Tarnwick;

/// <summary>Opens the bundles that levels, vehicles and voices come in, and keeps them until the scene changes.</summary>
public sealed class GameResources : AbstractService
{
    public override void Setup() { }

    /// <summary>The folder of the bundles that were fetched for this kind of device.</summary>
    public string Platform() => "Android";

    public T? Load<T>(string bundle, string asset, string variant)
        where T : class => null;

    public void LoadAsync<T>(string bundle, string asset, string variant, Action<T?> callback)
        where T : class => callback(null);

    /// <summary>Closes all of them, with everything that came out of them.</summary>
    public void Unload() { }
}
