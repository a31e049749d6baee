using System.Numerics;
using System.Text.RegularExpressions;

namespace Zorvane.Tests;

/// <summary>Checks the content of the text sheets.</summary>
public sealed class SheetTests
{
    /// <summary>The font, size range and box for each value of a row's "PLACE" column.</summary>
    static readonly Dictionary<string, LabelStyle> _styles = new()
    {
        ["title"] = new LabelStyle("Title", 26, 20, new Vector2(340, 32), new Vector2(-700, 710)),
        ["button"] = new LabelStyle("Title", 17, 13, new Vector2(150, 24), new Vector2(-440, 710)),
        ["text"] = new LabelStyle("", 17, 14, new Vector2(380, 110), new Vector2(-160, 680)),
        ["message"] = new LabelStyle("", 17, 14, new Vector2(380, 76), new Vector2(-620, -420)),
    };

    /// <summary>A kind of label. <c>First</c> is the position of the first such label on the review board.</summary>
    sealed record LabelStyle(string Font, float Size, float MinSize, Vector2 Box, Vector2 First)
    {
        public bool Wraps => Font == "";
    }

    static T Sheet<T>()
        where T : class => World.Current.Resource<T>($"Localised/Strings/CMS/{typeof(T).Name}")!;

    static IEnumerable<Dictionary<string, string>> Rows =>
        new TarnwickCMSObjectBase[]
        {
            Sheet<Copy>(),
            Sheet<DownloadErrors>(),
            Sheet<ProfileCopy>(),
            Sheet<ShopCopy>(),
        }.SelectMany(sheet => sheet.dataArray);

    /// <summary>The codes of all languages that have texts.</summary>
    public static TheoryData<string> Languages()
    {
        const string File = "assets/bundles/resources/data/Localised/Strings/CMS/SupportedLangs.json";
        var sheet = Json.Read<SupportedLangs>(System.IO.File.ReadAllText(Path.Combine(TestPaths.Repository, File)))!;
        return [.. sheet.dataArray.Where(HasTexts).Select(static language => language.KEY)];
    }

    static bool HasTexts(SupportedLangsData language) => language.NAME != "";

    [Theory]
    [MemberData(nameof(Languages))]
    public void Every_text_exists_has_all_its_glyphs_and_fits_its_label(string language)
    {
        using var game = new GameWorld(device: new Device { Locale = language });
        Assert.Equal(language, Services.CMS.GetCurrentLanguage());
        var glyphs = new GlyphCache();
        var wrong = Rows.SelectMany(row => Faults(row["KEY"], row["PLACE"], glyphs)).ToList();
        SaveReviewBoard(game, $"texts {language}");
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    static IEnumerable<string> Faults(string key, string kind, GlyphCache glyphs)
    {
        var text = Services.CMS.GetText(key);
        if (!Services.CMS.HasKey(key) || string.IsNullOrWhiteSpace(text))
            yield return $"{key} is missing";
        if (!_styles.TryGetValue(kind, out var style))
            yield break;
        var font = World.Current.Ui.Fonts[style.Font];
        foreach (var letter in text.Distinct().Where(letter => LacksGlyph(letter, font, glyphs)))
            yield return $"{key} has a letter that the font lacks: {letter}";
        var smallest = new TextLayout(font)
        {
            Text = text,
            Size = style.MinSize,
            Box = style.Box,
            Wrap = style.Wraps,
        };
        if (smallest.MeasuredSize.X > style.Box.X || smallest.MeasuredSize.Y > style.Box.Y)
            yield return $"{key} is too long: {text}";
    }

    /// <summary>True if the font lacks a letter: it then draws the same box as for Thai, which no font has.</summary>
    static bool LacksGlyph(char letter, Font font, GlyphCache glyphs)
    {
        Rect? Shape(char of) =>
            new TextLayout(font) { Text = of.ToString(), Size = 100 }.Glyphs(glyphs, 1) is [var glyph, ..]
                ? glyph.UvRect
                : null;
        return Shape(letter) == Shape('\u0E01');
    }

    /// <summary>Renders all texts on one board and saves the image, if requested, for review.</summary>
    static void SaveReviewBoard(GameWorld game, string name)
    {
        game.World.Display.Resize(1760, 1480);
        var camera = new Camera { Background = Color.Hex("#FFF6E3") };
        var board = new SceneObject("Board")
        {
            UiRect.Fill(),
            new Canvas { Camera = camera, ReferenceSize = game.World.Display.Pixels },
        };
        foreach (var group in Rows.Where(row => _styles.ContainsKey(row["PLACE"])).GroupBy(row => row["PLACE"]))
        foreach (var (index, row) in group.Index())
            board.Add(Label(row["KEY"], _styles[group.Key], index));
        game.World.Add(new SceneObject("Camera") { camera, board });
        game.Frames(1);
        SoftwareRenderer.SaveIfRequested(game.World, name);
    }

    static SceneObject Label(string key, LabelStyle style, int index)
    {
        var step = style.Box + new Vector2(10, 4);
        var (column, row) = Math.DivRem(index, (int)(1420 / step.Y));
        return new SceneObject(key)
        {
            UiRect.Box(style.First.X + column * step.X, style.First.Y - row * step.Y, style.Box.X, style.Box.Y),
            new Image { Color = Color.Hex("#EFD6B2") },
            new SceneObject("Text")
            {
                UiRect.Fill(),
                new Text
                {
                    Font = style.Font,
                    Size = style.Size,
                    MinSize = style.MinSize,
                    Wrap = style.Wraps,
                    Color = Color.Hex("#2B1E4A"),
                },
                new LocalisedText { cmsKeyString = key },
            },
        };
    }

    [Theory]
    [InlineData("", @"^\s|\s$|  |['""]|\.\.\.")]
    [InlineData("French", @"[^\u00A0!?][!?:;»]|«[^\u00A0]")]
    [InlineData("Spanish", @"^[^¿]*\?|^[^¡]*!")]
    [InlineData("Spanishlatinamerica", @"^[^¿]*\?|^[^¡]*!")]
    [InlineData("German", "[”«»]")]
    [InlineData("Polish", "[“«»]")]
    [InlineData("Russian", "[“”„]|[a-zA-Z][а-яё]|[а-яё][a-zA-Z]")]
    [InlineData("Chinesesimplified", "[,.!?:;()「」]")]
    [InlineData("Chinesetraditional", "[,.!?:;()“”]")]
    public void Texts_keep_the_typography_of_their_language(string language, string wrong)
    {
        using var game = new GameWorld();
        var texts =
            from row in Rows
            where _styles.ContainsKey(row["PLACE"])
            from cell in row
            where language == "" || cell.Key == language
            select cell.Value;
        Assert.DoesNotContain(texts, text => Regex.IsMatch(text, wrong));
    }

    [Fact]
    public void An_imported_table_replaces_a_sheet()
    {
        var sheet = new Copy { dataArray = [new() { ["KEY"] = "old" }] };
        sheet.LoadData(
            new Dictionary<string, Dictionary<string, string>> { ["ok"] = new() { ["French"] = "D’accord" } }
        );
        Assert.Equal(["ok"], sheet.GetAllKeys());
        Assert.Equal("D’accord", sheet.dataArray[0]["French"]);

        var languages = new SupportedLangs { dataArray = [new() { KEY = "old" }] };
        languages.LoadData(
            new Dictionary<string, Dictionary<string, string>> { ["nl"] = new() { ["MAPSTO"] = "en_GB" } }
        );
        Assert.Equal(["nl"], languages.GetAllKeys());
        Assert.Equal(new SupportedLangsData { KEY = "nl", MAPSTO = "en_GB" }, languages.dataArray[0]);
    }

    [Fact]
    public void Every_device_gets_the_nearest_language_that_has_texts()
    {
        using var game = new GameWorld();
        var languages = Sheet<SupportedLangs>().dataArray;
        var withTexts = languages.Where(HasTexts).Select(static language => language.KEY).ToLookup(Bare);
        Assert.All(
            languages,
            language =>
            {
                Assert.True(HasTexts(language) != (language.MAPSTO != ""), "It needs either a NAME or a MAPSTO.");
                if (HasTexts(language))
                    return;
                var nearest = withTexts[Bare(language.KEY)];
                Assert.Contains(language.MAPSTO, nearest.Any() ? nearest : withTexts.SelectMany(static each => each));
            }
        );
    }

    /// <summary>Returns a code without its script and country.</summary>
    static string Bare(string code) => code.Split('_')[0];
}
