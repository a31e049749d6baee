namespace Zorvane;

/// <summary>Looks up the campaign's own texts, which follow the store's language and not the game's.</summary>
public sealed class MonetisationLocalisation : Component
{
    const int MaxCuts = 2;

    List<MM_LocalisedText> _textLookup = [];
    string _selectedLanguage = "";

    /// <summary>Takes new text tables. A language that is already selected wins over the given one.</summary>
    public void Init(string selectedLanguage, List<MM_LocalisedText> localisedTextFile)
    {
        UpdateLocalisedTextFile(localisedTextFile);
        SetLanguage(_selectedLanguage is "" ? selectedLanguage : _selectedLanguage);
    }

    public void UpdateLocalisedTextFile(List<MM_LocalisedText> tables) => _textLookup = tables;

    public void SetLanguage(string language) => _selectedLanguage = GetActiveLocale(language);

    /// <summary>Returns the language of the best table for a code: "fr_CA", else "fr", else the first table's.</summary>
    public string GetActiveLocale(string lang)
    {
        var parts = lang.Split('_');
        for (var count = parts.Length; count >= Math.Max(1, parts.Length - MaxCuts); count--)
            if (TableOf(string.Join('_', parts[..count])) is { } table)
                return table.Language;
        return _textLookup.FirstOrDefault()?.Language ?? lang;
    }

    public string GetText(string key) => GetText(key, _selectedLanguage);

    /// <summary>Returns a text, or "" if there is no such table or key.</summary>
    public string GetText(string key, string language)
    {
        var table = TableOf(language);
        if (table is null)
            World.Log.Info("What language are we using " + language);
        return table?.Text.Find(text => text.Key == key)?.Value ?? "";
    }

    MM_LocalisedText? TableOf(string language) => _textLookup.Find(table => table.Language == language);
}
