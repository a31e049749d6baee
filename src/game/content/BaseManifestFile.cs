namespace Zorvane;

/// <summary>What every manifest begins with. The fields of a manifest are the keys of its file.</summary>
public abstract class BaseManifestFile
{
    /// <summary>A manifest that comes later replaces the one that is here only when this is higher.</summary>
    public float Version;

    /// <summary>The lowest version of the game that can use what it describes.</summary>
    internal virtual string NeededVersion => "";

    /// <summary>What has to be on the device before it can be used.</summary>
    internal virtual IReadOnlyList<string> Bundles => [];
}
