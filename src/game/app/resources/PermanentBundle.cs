namespace Zorvane;

/// <summary>
/// A bundle of what is wanted nearly everywhere, open for the whole run. What it lacks shows that it is missing.
/// </summary>
sealed class PermanentBundle(string name)
{
    readonly Bundle? _bundle = Bundle.Open(Path.Combine(World.Current.Files.Shipped, name));

    public T Load<T>(string asset)
        where T : class => _bundle?.Load<T>(asset) ?? AssetKind.StandInFor<T>(asset);

    public List<T> LoadAll<T>()
        where T : class => _bundle?.LoadAll<T>() ?? [];
}
