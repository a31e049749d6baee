using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Bake;

/// <summary>What went wrong in a bake, each with the name of its asset. One problem stops nothing but its own asset.</summary>
public sealed partial class Problems(string assets)
{
    readonly ConcurrentBag<string> _found = [];

    public bool None => _found.IsEmpty;

    /// <summary>By asset and line.</summary>
    public IEnumerable<string> All =>
        _found.OrderBy(
            static problem => Number().Replace(problem, static number => number.Value.PadLeft(6)),
            StringComparer.Ordinal
        );

    [GeneratedRegex(@"\d+")]
    private static partial Regex Number();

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
