using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Bake;

/// <summary>Collects the errors of a bake, each with its asset's path. An error stops only its own asset.</summary>
public sealed partial class Problems(string assets)
{
    readonly ConcurrentBag<string> _messages = [];

    public bool IsEmpty => _messages.IsEmpty;

    /// <summary>All error messages, sorted by asset path and line number.</summary>
    public IEnumerable<string> All =>
        _messages.OrderBy(
            static problem => Number().Replace(problem, static number => number.Value.PadLeft(6)),
            StringComparer.Ordinal
        );

    [GeneratedRegex(@"\d+")]
    private static partial Regex Number();

    public void Add(string asset, string message) =>
        _messages.Add($"{Path.GetRelativePath(Path.GetDirectoryName(assets)!, asset)}: {message}");

    public void Try(string asset, Action bake) =>
        Try(
            asset,
            () =>
            {
                bake();
                return this;
            }
        );

    /// <summary>
    /// Returns the result of <paramref name="bake"/>. If that throws, records the error and returns null.
    /// </summary>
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
