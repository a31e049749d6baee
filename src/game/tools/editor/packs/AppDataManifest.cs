using Newtonsoft.Json;

namespace Zorvane.LevelEditor;

/// <summary>The list of an application's packs, with the addresses of their files. The game itself doesn't read it.</summary>
public sealed class AppDataManifest : BaseManifestFile
{
    [JsonRequired]
    public List<AppDataManifestItem> packs = [];

    /// <exception cref="JsonException">The text is no application manifest.</exception>
    public static AppDataManifest Parse(string text) =>
        Json.Read<AppDataManifest>(text) is { } manifest
        && manifest.packs.TrueForAll(static pack => pack?.packName is not null)
            ? manifest
            : throw new JsonSerializationException("The text is empty, or a pack has no name.");

    public AppDataManifestItem? GetPack(string? packName) => packs.Find(pack => pack.packName == packName);
}

public sealed class AppDataManifestItem
{
    public string? packName;
    public string? packURL;
    public string? assetBundleURL;
    public bool available;

    /// <summary>The lowest version of the game that the pack needs, taken from the pack's manifest.</summary>
    public string? requiresAppVersion;
}
