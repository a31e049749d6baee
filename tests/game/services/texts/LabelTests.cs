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

    /// <summary>A text's "PLACE" in its sheet is only a kind of label; this checks the labels themselves.</summary>
    [Fact]
    public void Every_fixed_label_fits_its_place_in_every_language()
    {
        using var game = new GameWorld();
        var templates = game.World.Templates;
        var stage = new SceneObject("Stage");
        game.World.Add(stage);
        foreach (var name in templates.Names.Distinct())
            if (templates.Find(name) is { Rect: null } view && view.GetInChildren<LocalisedText>(true) is not null)
                view.Copy(stage);
        game.Frames(2);
        var labels = stage.GetAllInChildren<LocalisedText>(includeInactive: true);
        Assert.InRange(labels.Count, 30, 1000);
        var faults =
            from language in Services.CMS.GetAllSupportedLanguages()
            from label in labels
            where !Fits(label.Object.Require<Text>(), language, label.cmsKeyString)
            select $"{language} {label.Object}: {Services.CMS.GetText(label.cmsKeyString)}";
        Assert.Empty(faults);
    }

    static bool Fits(Text label, string language, string key)
    {
        if (Services.CMS.GetCurrentLanguage() != language)
            Services.CMS.SetLanguage(language);
        var box = label.Object.Rect!.Size;
        var fonts = World.Current.Resource<TMPLocalisedFontAssets>("Fonts/LocalisedFonts")!;
        var layout = new TextLayout(World.Current.Ui.Fonts[label.Font])
        {
            Text = Services.CMS.GetText(key),
            Size = label.MinSize > 0 ? label.MinSize : label.Size,
            Box = box,
            Wrap = label.Wrap,
            LineSpacing = label.Object.Get<TMPFontSwapper>() is null ? 1 : fonts.GetFont(language).LineSpacing,
        };
        return layout.MeasuredSize.X <= box.X + 0.5f && layout.MeasuredSize.Y <= box.Y + 0.5f;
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
