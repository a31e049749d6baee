namespace Tarnwick;

/// <summary>All texts of the game, in the language of this device.</summary>
public sealed class CMS : AbstractService
{
    public Signal EventLanguageChanged { get; } = new();

    public override void Setup() { }

    public string GetText(string key) => key;

    public bool HasKey(string key) => false;

    public string GetCurrentLanguage() => "en_GB";

    public string GetDeviceLanguage() => "en_GB";

    /// <summary>Without the country: "en".</summary>
    public string GetCurrentShortenedLanguage() => "en";
}
