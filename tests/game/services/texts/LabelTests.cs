namespace Zorvane.Tests;

public sealed class LabelTests
{
    static Text Add(World world, params Component[] components)
    {
        var text = new Text { Value = "First\nsecond" };
        var label = new SceneObject("Label") { UiRect.Box(0, 0, 100, 50), text };
        foreach (var component in components)
            label.Add(component);
        world.Add(label);
        world.Step();
        return text;
    }

    [Fact]
    public void A_label_follows_the_language()
    {
        using var game = new GameWorld();
        var text = Add(game.World, new LocalisedText { cmsKeyString = Strings.settings_title });
        Assert.Equal("Settings", text.Value);

        Services.CMS.SetLanguage(Strings.de);
        Assert.Equal("Einstellungen", text.Value);
    }

    [Theory]
    [InlineData(TW_BuildPlatforms.GooglePlay, "More levels")]
    [InlineData(TW_BuildPlatforms.Amazon, "More levels")]
    [InlineData(TW_BuildPlatforms.iOS, "Shop")]
    public void A_label_can_have_another_text_in_the_Android_stores(TW_BuildPlatforms store, string expected)
    {
        using var game = new GameWorld(device: new Device { Locale = "en_GB", Store = (int)store });
        var label = new LocalisedText
        {
            cmsKeyString = Strings.shop_title,
            AndroidSpecificText = true,
            androidCmsKeyString = Strings.buy_button,
        };
        Assert.Equal(expected, Add(game.World, label).Value);
    }

    [Fact]
    public void A_label_uses_the_device_language_without_services()
    {
        using var test = new TestWorld(new Device { Locale = "de_AT" });
        test.World.Files = new GameFiles(TestPaths.Baked, Path.GetTempPath());
        var label = new LocalisedText { cmsKeyString = Strings.settings_title };
        Assert.Equal("Einstellungen", Add(test.World, label).Value);
    }

    [Theory]
    [InlineData("en_GB", 1)]
    [InlineData("ko", 1.2f)]
    public void Line_spacing_depends_on_the_language(string language, float expected)
    {
        using var game = new GameWorld(device: new Device { Locale = language });
        Assert.Equal(expected, Add(game.World, new TMPFontSwapper()).LineSpacing);
    }

    [Fact]
    public void Chinese_characters_have_their_regional_shapes()
    {
        using var game = new GameWorld();
        string GlyphPixels(string language)
        {
            Services.CMS.ChangeLanguage(language);
            var glyph = new TextLayout(game.World.Ui.Fonts["Title"]) { Text = "骨", Size = 100 }.Glyphs(
                new GlyphCache(),
                1
            )[0];
            return Convert.ToBase64String(glyph.Texture.Pixels!);
        }

        Assert.Equal(3, new[] { Strings.zh_Hans, Strings.zh_Hant, Strings.ko }.Select(GlyphPixels).Distinct().Count());
    }
}
