namespace Zorvane;

/// <summary>The base class of all manifests. A manifest's field names are the keys in its JSON file.</summary>
public abstract class BaseManifestFile
{
    /// <summary>The manifest's version. A downloaded manifest replaces the loaded one only if this is higher.</summary>
    public float Version;

    /// <summary>The lowest version of the game that can use this manifest's content.</summary>
    internal virtual string MinimumAppVersion => "";

    /// <summary>The bundles that must be on the device before this manifest's content can be used.</summary>
    internal virtual IReadOnlyList<string> Bundles => [];
}
