using Engine;

namespace Bake;

/// <summary>
/// The result of baking one source: entries for the bundle's index, and the files that they refer to.
/// </summary>
public sealed record BakedContent(IReadOnlyList<BundleAsset> Assets, IReadOnlyList<(string Name, byte[] Bytes)> Files)
{
    /// <summary>Returns the content for an asset that consists of a single file.</summary>
    public static BakedContent File(string kind, string name, string extension, byte[] bytes, string type = "")
    {
        var file = $"{kind}/{name}{extension}";
        return new BakedContent([new BundleAsset(name, kind, type, file)], [(file, bytes)]);
    }

    public static BakedContent Join(IEnumerable<BakedContent> parts)
    {
        var all = parts.ToList();
        return new BakedContent([.. all.SelectMany(baked => baked.Assets)], [.. all.SelectMany(baked => baked.Files)]);
    }
}
