namespace Zorvane;

/// <summary>
/// Finds voice lines by the name of their list, and chooses from them. The list "Oops" consists of the clips "Oops",
/// "Oops_1", "Oops_2" and so on, as far as they exist. The English bundle defines the lists for all languages.
/// </summary>
public sealed class VoiceLines
{
    const string EnglishBundle = ZVData.VOICE_OVER_ASSET_BUNDLE + ".en";

    readonly ILookup<string, string> _clipsByList = ClipNames()
        .OrderBy(static clip => clip.Length)
        .ThenBy(static clip => clip, StringComparer.Ordinal)
        .ToLookup(ListOf);

    /// <summary>The clips that have been chosen, the latest last.</summary>
    readonly List<string> _chosen = [];

    /// <summary>Returns a new list of the clips, in the order of their numbers. It is empty if there are none.</summary>
    public static List<string> Of(string list) => [.. World.Current.Singleton<VoiceLines>()._clipsByList[list]];

    /// <summary>Returns a random one of the lines, but not of the two thirds that were chosen last.</summary>
    public static string Choose(List<string> lines)
    {
        var chosen = World.Current.Singleton<VoiceLines>()._chosen;
        var line = lines.Except(chosen.Where(lines.Contains).TakeLast(lines.Count * 2 / 3)).ToList().Random();
        chosen.Remove(line);
        chosen.Add(line);
        return line;
    }

    /// <summary>Returns the name of the list that a clip belongs to.</summary>
    public static string ListOf(string clip) =>
        clip.TrimEnd("0123456789".ToCharArray()) is [.. var list, '_'] ? list : clip;

    /// <summary>True if the clip exists in the current language or in English, which speaks in its place.</summary>
    public static bool Exists(string clip) =>
        GameService.Resources.AssetExists(ZVData.VOICE_OVER_ASSET_BUNDLE + VoiceOver.Variant, clip)
        || GameService.Resources.AssetExists(EnglishBundle, clip);

    static List<string> ClipNames()
    {
        var files = World.Current.Files;
        var path = Path.Combine(files.ShippedFolder, EnglishBundle);
        if (!files.Has(path) || Bundle.Open(path) is not { } bundle)
            return [];
        var names = bundle.AssetNames.ToList();
        bundle.Unload(releaseAssets: true);
        return names;
    }
}
