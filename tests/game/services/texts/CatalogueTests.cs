using System.Globalization;

namespace Zorvane.Tests;

public sealed class CatalogueTests
{
    [Theory]
    [InlineData("en_GB", "en_GB", "en")]
    [InlineData("en_AU", "en_GB", "en")]
    [InlineData("pt_PT", "pt_BR", "pt")]
    [InlineData("es_MX", "es_419", "es")]
    [InlineData("zh_Hans_CN", "zh_Hans", "zh")]
    [InlineData("zh_Hant_TW", "zh_Hant", "zh")]
    [InlineData("de_DE_BAYERN", "de", "de")]
    [InlineData("pl_Latn_US", "pl", "pl")]
    [InlineData("xx_YY", "en_GB", "en")]
    [InlineData("xx_Latn_YY", "en_GB", "en")]
    [InlineData("xx", "en_GB", "en")]
    [InlineData("", "en_GB", "en")]
    public void A_device_gets_its_own_language_or_the_nearest(string device, string language, string shortened)
    {
        using var game = new GameWorld(device: new Device { Locale = device });
        Assert.Equal(language, Services.CMS.GetCurrentLanguage());
        Assert.Equal(shortened, Services.CMS.GetCurrentShortenedLanguage());
        Assert.Equal(device, Services.CMS.GetDeviceLanguage());
    }

    [Theory]
    [InlineData("zh-TW", "zh_Hant_TW")]
    [InlineData("zh-CN", "zh_Hans_CN")]
    [InlineData("pt-BR", "pt_BR")]
    [InlineData("fr", "fr")]
    [InlineData("", "")]
    public void The_default_locale_comes_from_the_system_UI_culture(string culture, string device)
    {
        CultureInfo.CurrentUICulture = new CultureInfo(culture);
        Assert.Equal(device, new Device().Locale);
    }

    [Fact]
    public void A_missing_text_shows_its_key()
    {
        using var game = new GameWorld();
        Assert.False(Services.CMS.HasKey("nonsense"));
        Assert.Equal("!MISSING TEXT FOR KEY :: nonsense!", Services.CMS.GetText("nonsense"));
    }

    [Fact]
    public void Without_its_sheets_the_game_starts_and_shows_keys()
    {
        using var test = new TestWorld();
        test.World.Files = new GameFiles(Path.GetTempPath(), Path.GetTempPath());
        var texts = new CMS();
        test.World.Add(new SceneObject("Texts") { texts });
        texts.Setup();

        Assert.Equal("!MISSING TEXT FOR KEY :: ok!", texts.GetText(Strings.ok));
        Assert.False(texts.HasKey(Strings.ok));
        Assert.Contains("The list of languages is missing; no text can be shown.", test.Errors);
        test.Errors.Clear();
    }

    [Fact]
    public void Changing_to_the_current_language_selects_another_one()
    {
        using var game = new GameWorld();
        var changes = 0;
        Services.CMS.EventLanguageChanged.Add(() => changes++);

        Services.CMS.ChangeLanguage(Strings.fr);
        Assert.Equal(Strings.fr, Services.CMS.GetCurrentLanguage());
        Services.CMS.ChangeLanguage(Strings.fr);
        Assert.NotEqual(Strings.fr, Services.CMS.GetCurrentLanguage());
        Assert.Equal(2, changes);
    }

    [Fact]
    public void After_the_last_language_comes_the_first()
    {
        using var game = new GameWorld();
        Assert.Equal(Strings.en_GB, Services.CMS.GetNextLanguage(Strings.uk_UA));
        Assert.Equal(Strings.eu, Services.CMS.GetNextLanguage(Strings.en_GB));
    }
}
