namespace Zorvane;

/// <summary>
/// A shipped bundle that stays open for the whole run, for assets that most scenes use. A missing asset is replaced by
/// a placeholder.
/// </summary>
sealed class PermanentBundle(string name)
{
    readonly Bundle? _bundle = Bundle.Open(Path.Combine(World.Current.Files.ShippedFolder, name));

    public T Load<T>(string asset)
        where T : class => _bundle?.Load<T>(asset) ?? AssetKind.PlaceholderFor<T>(asset);

    public List<T> LoadAll<T>()
        where T : class => _bundle?.LoadAll<T>() ?? [];
}
