namespace Engine;

/// <summary>What a bundle holds, in the order in which "all assets" come.</summary>
public sealed record BundleIndex(BundleAsset[] Assets)
{
    public const string File = "index.json";
}

/// <param name="Kind">A key of <see cref="AssetKind.All"/>.</param>
/// <param name="Class">The class of a piece of data; "" for all other kinds.</param>
public sealed record BundleAsset(string Name, string Kind, string Class, string File);
