using Engine;

namespace Bake;

/// <summary>What one source has become: lines for the bundle's index, and the files that they name.</summary>
public sealed record Made(IReadOnlyList<BundleAsset> Assets, IReadOnlyList<(string Name, byte[] Bytes)> Files)
{
    /// <summary>An asset that is one file.</summary>
    public static Made File(string kind, string name, string extension, byte[] bytes, string type = "")
    {
        var file = $"{kind}/{name}{extension}";
        return new Made([new BundleAsset(name, kind, type, file)], [(file, bytes)]);
    }

    public static Made Join(IEnumerable<Made> parts)
    {
        var all = parts.ToList();
        return new Made([.. all.SelectMany(made => made.Assets)], [.. all.SelectMany(made => made.Files)]);
    }
}
