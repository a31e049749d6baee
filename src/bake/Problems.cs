using System.Collections.Concurrent;

namespace Bake;

/// <summary>What went wrong in a bake, each with the name of its asset. One problem stops nothing but its own asset.</summary>
public sealed class Problems(string assets)
{
    readonly ConcurrentBag<string> _found = [];

    public bool None => _found.IsEmpty;

    public IEnumerable<string> All => _found.Order(StringComparer.Ordinal);

    public void Add(string asset, string message) =>
        _found.Add($"{Path.GetRelativePath(Path.GetDirectoryName(assets)!, asset)}: {message}");

    public void Try(string asset, Action bake) =>
        Try(
            asset,
            () =>
            {
                bake();
                return this;
            }
        );

    /// <summary>Null when it failed.</summary>
    public T? Try<T>(string asset, Func<T> bake)
        where T : class
    {
        try
        {
            return bake();
        }
        catch (AggregateException failures)
        {
            foreach (var failure in failures.Flatten().InnerExceptions)
                Add(asset, failure.Message);
        }
        catch (Exception failure)
        {
            Add(asset, failure.Message);
        }
        return null;
    }
}
