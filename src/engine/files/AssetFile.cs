using System.Text;

namespace Engine;

/// <summary>What a kind of asset is read from: one file of a bundle, and those that lie beside it.</summary>
public sealed class AssetFile(Bundle bundle, string name, string file)
{
    /// <summary>The asset's name.</summary>
    public string Name => name;

    /// <summary>The file's place on the disk, for the log.</summary>
    public string Path => $"{bundle.Path}/{file}";

    public byte[] Bytes => bundle.ReadFile(file);

    public string Text => Encoding.UTF8.GetString(Bytes);

    public AssetFile Beside(string other) => new(bundle, name, other);
}
