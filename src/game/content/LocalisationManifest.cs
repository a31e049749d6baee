/*
 * Holds a table of texts per locale and looks one up by exact locale string.
 */
namespace Zorvane;

/// <summary>Texts that come with the packs, by language.</summary>
public sealed class LocalisationManifest : BaseManifestFile
{
    public List<LocalisationItem>? Localisations;

    /// <summary>
    /// Null if the list is missing or nothing matches.
    /// </summary>
    public LocalisationItem? GetItem(string locale) => Localisations?.Find(item => item?.Locale == locale);
}

public sealed class LocalisationItem : BaseManifestFile
{
    public string? Locale;
    public Dictionary<string, string>? KeyValue;
}
