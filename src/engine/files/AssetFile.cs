using System.Text;

namespace Engine;

/// <summary>One file in a bundle, from which an <see cref="AssetKind"/> reads an asset.</summary>
public sealed class AssetFile(Bundle bundle, string name, string file)
{
    /// <summary>The asset's name.</summary>
    public string Name => name;

    /// <summary>The bundle's path followed by the file's name, for log messages.</summary>
    public string Path => $"{bundle.Path}/{file}";

    public byte[] Bytes => bundle.ReadFile(file);

    public string Text => Encoding.UTF8.GetString(Bytes);

    /// <summary>Logs that the file can't be used, and tells the bundle's owner.</summary>
    public void ReportDamage(Exception failure) => bundle.ReportDamage(Path, failure);

    public AssetFile Sibling(string other) => new(bundle, name, other);
}
