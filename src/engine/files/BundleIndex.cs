namespace Engine;

/// <summary>A bundle's table of contents, in the order in which <see cref="Bundle.LoadAll"/> returns assets.</summary>
public sealed record BundleIndex(BundleAsset[] Assets)
{
    public const string File = "index.json";
}

/// <summary>An entry of a bundle's index.</summary>
/// <param name="Kind">A key of <see cref="AssetKind.All"/>, or "data".</param>
/// <param name="Class">The type name of a "data" asset; empty for all other kinds.</param>
public sealed record BundleAsset(string Name, string Kind, string Class, string File);
