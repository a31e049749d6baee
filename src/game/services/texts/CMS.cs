namespace Tarnwick;

/// <summary>Every text of the game in every language, and which language this device gets.</summary>
public sealed class CMS : AbstractService
{
    const string Folder = "Localised/Strings/CMS/";

    readonly Dictionary<string, Dictionary<string, string>> _textForKey = [];
    SupportedLangsData[] _languages = [];
    string _currentLanguage = "EnglishUnitedKingdom";
    string _deviceLanguage = "";

    /// <summary>The game's own, or, where a screen is shown alone and no service runs, one that was made for it.</summary>
    internal static CMS Current => Services.CMS ?? World.Current.Singleton<Alone>().Texts;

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
        // The others have no texts of their own, but lead to one of these.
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

    /// <summary>A missing text names its key, so that it is noticed on the screen.</summary>
    public string GetText(string key) => TextOf(key) ?? MissingText(key);

    public bool HasKey(string key) => TextOf(key) is not null;

    /// <summary>A code of the list of languages, such as "en_GB" or "zh_Hans".</summary>
    public string GetCurrentLanguage() => _currentLanguage;

    /// <summary>What the device asked for, such as "en_AU".</summary>
    public string GetDeviceLanguage() => _deviceLanguage;

    /// <summary>Without script and country: "en".</summary>
    public string GetCurrentShortenedLanguage() => _currentLanguage.Split('_')[0];

    public void SetLanguage(string code)
    {
        World.Log.Info($"Setting language {code}");
        ChangeLanguage(code);
    }

    /// <summary>To the language of that code; where it is spoken already, on to the next one in the list.</summary>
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

    /// <summary>The code below this one in the list, or the first.</summary>
    public string GetNextLanguage(string code)
    {
        var at = Array.FindIndex(_languages, language => language.KEY == code);
        return _languages[(at + 1) % _languages.Length].KEY;
    }

    /// <summary>Those that the game speaks; all others lead to one of them.</summary>
    public string[] GetAllSupportedLanguages() =>
        [.. _languages.Where(language => language.MAPSTO == "").Select(language => language.KEY)];

    public int GetIndexOfCurrentLanguage() => Math.Max(0, Array.IndexOf(GetAllSupportedLanguages(), _currentLanguage));

    public int LanguageCount() => _languages.Length;

    public SupportedLangsData? GetLanguageDataForCode(string code) =>
        Array.Find(_languages, language => language.KEY == code);

    static string MissingText(string key) => $"!MISSING TEXT FOR KEY :: {key}!";

    string? TextOf(string key) => _textForKey.GetValueOrDefault(_currentLanguage)?.GetValueOrDefault(key);

    /// <summary>The code as it is, or without its country, or the bare language; else the first of the list.</summary>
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

    /// <summary>"EnglishUnitedKingdom" is the column "Englishunitedkingdom".</summary>
    static string ColumnOf(string name) =>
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

    sealed class Alone
    {
        public Alone() => Texts.Setup();

        public CMS Texts { get; } = new SceneObject(nameof(CMS)).GetOrAdd<CMS>();
    }
}
