namespace Tarnwick;

/// <summary>The localisation service: holds all texts in all languages and selects the current language.</summary>
public sealed class CMS : AbstractService
{
    const string Folder = "Localised/Strings/CMS/";

    readonly Dictionary<string, Dictionary<string, string>> _textForKey = [];
    SupportedLangsData[] _languages = [];
    string _currentLanguage = "EnglishUnitedKingdom";
    string _deviceLanguage = "";

    /// <summary>The running service or, when a view is shown without services, a standalone instance.</summary>
    internal static CMS Current => Services.CMS ?? World.Current.Singleton<Standalone>().Texts;

    public Signal EventLanguageChanged { get; } = new();

    public override void Setup()
    {
        _languages = Load<SupportedLangs>()?.dataArray ?? [];
        if (_languages.Length == 0)
        {
            World.Log.Error("The list of languages is missing; no text can be shown.");
            return;
        }
        var sheets = LoadTexts().ToList();
        // Languages without a name have no column of their own; they map to one that has.
        foreach (var language in _languages.Where(static language => language.NAME != ""))
        {
            var column = ColumnOf(language.NAME);
            foreach (var row in sheets.SelectMany(sheet => sheet.dataArray))
            {
                if (!row.TryGetValue(column, out var text))
                    continue;
                if (!_textForKey.TryGetValue(language.KEY, out var texts))
                    _textForKey[language.KEY] = texts = [];
                texts[row["KEY"]] = text;
            }
        }
        DetermineCurrentLanguage(Locale.GetLanguage());
    }

    /// <summary>Returns a key's text in the current language, or a visible placeholder that names the key.</summary>
    public string GetText(string key) => TextOf(key) ?? MissingText(key);

    public bool HasKey(string key) => TextOf(key) is not null;

    /// <summary>Returns the current language's code, such as "en_GB" or "zh_Hans".</summary>
    public string GetCurrentLanguage() => _currentLanguage;

    /// <summary>Returns the code last requested, before any fallback: at first the device's, such as "en_AU".</summary>
    public string GetDeviceLanguage() => _deviceLanguage;

    /// <summary>Returns the current language's code without script and country, such as "en".</summary>
    public string GetCurrentShortenedLanguage() => _currentLanguage.Split('_')[0];

    public void SetLanguage(string code)
    {
        World.Log.Info($"Setting language {code}");
        ChangeLanguage(code);
    }

    /// <summary>
    /// Switches to the language for a code or, if that is already the current one, to the next different language in
    /// the list. Raises <see cref="EventLanguageChanged"/>.
    /// </summary>
    public void ChangeLanguage(string code)
    {
        var before = _currentLanguage;
        for (var tries = 2 * GetAllSupportedLanguages().Length; tries > 0 && _currentLanguage == before; tries--)
        {
            DetermineCurrentLanguage(code);
            code = GetNextLanguage(_deviceLanguage);
        }
        EventLanguageChanged.Raise();
    }

    public void CycleLanguage() => ChangeLanguage(GetNextLanguage(_deviceLanguage));

    /// <summary>Returns the code after the given one in the language list, wrapping around at the end.</summary>
    public string GetNextLanguage(string code)
    {
        var index = Array.FindIndex(_languages, language => language.KEY == code);
        return _languages[(index + 1) % _languages.Length].KEY;
    }

    /// <summary>Returns the codes of the languages that don't map to another language.</summary>
    public string[] GetAllSupportedLanguages() =>
        [.. _languages.Where(language => language.MAPSTO == "").Select(language => language.KEY)];

    public int GetIndexOfCurrentLanguage() => Math.Max(0, Array.IndexOf(GetAllSupportedLanguages(), _currentLanguage));

    public int LanguageCount() => _languages.Length;

    public SupportedLangsData? GetLanguageDataForCode(string code) =>
        Array.Find(_languages, language => language.KEY == code);

    static string MissingText(string key) => $"!MISSING TEXT FOR KEY :: {key}!";

    string? TextOf(string key) => _textForKey.GetValueOrDefault(_currentLanguage)?.GetValueOrDefault(key);

    /// <summary>
    /// Selects the language and its fonts. Tries the full code, the code without its last part, the bare language, and
    /// finally the first entry of the list.
    /// </summary>
    void DetermineCurrentLanguage(string code)
    {
        _deviceLanguage = code;
        var language =
            GetLanguageDataForCode(code)
            ?? GetLanguageDataForCode(code[..Math.Max(0, code.LastIndexOf('_'))])
            ?? GetLanguageDataForCode(code.Split('_')[0])
            ?? _languages[0];
        _currentLanguage = language.MAPSTO == "" ? language.KEY : language.MAPSTO;
        GameFonts.Use(World, _currentLanguage);
    }

    /// <summary>Returns a language's column name: "EnglishUnitedKingdom" gives "Englishunitedkingdom".</summary>
    public static string ColumnOf(string name) =>
        char.ToUpperInvariant(name[0]) + name[1..].ToLowerInvariant().Replace("_", "");

    static IEnumerable<TarnwickCMSObjectBase> LoadTexts() =>
        new TarnwickCMSObjectBase?[]
        {
            Load<Copy>(),
            Load<DownloadErrors>(),
            Load<ProfileCopy>(),
            Load<ShopCopy>(),
        }.OfType<TarnwickCMSObjectBase>();

    static T? Load<T>()
        where T : class => World.Current.Resource<T>(Folder + typeof(T).Name);

    sealed class Standalone
    {
        public Standalone() => Texts.Setup();

        public CMS Texts { get; } = new SceneObject(nameof(CMS)).GetOrAdd<CMS>();
    }
}
