using System.Numerics;
using System.Text.RegularExpressions;

namespace Zorvane.Tests;

/// <summary>What stands in the sheets, whoever wrote it.</summary>
public sealed class SheetTests
{
    /// <summary>The room at each "PLACE" of a text, and how small its letters may become to fit into it.</summary>
    static readonly Dictionary<string, Place> _places = new()
    {
        ["title"] = new Place("Title", 26, 20, new Vector2(340, 32), new Vector2(-700, 710)),
        ["button"] = new Place("Title", 17, 13, new Vector2(150, 24), new Vector2(-440, 710)),
        ["text"] = new Place("", 17, 14, new Vector2(380, 110), new Vector2(-160, 680)),
        ["message"] = new Place("", 17, 14, new Vector2(380, 76), new Vector2(-620, -420)),
    };

    /// <param name="First">Where the first of them stands on the board.</param>
    sealed record Place(string Font, float Size, float Smallest, Vector2 Room, Vector2 First)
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

    [Theory]
    [InlineData(Strings.en_GB)]
    [InlineData(Strings.zh_Hans)]
    [InlineData(Strings.zh_Hant)]
    [InlineData(Strings.fr)]
    [InlineData(Strings.de)]
    [InlineData(Strings.it)]
    [InlineData(Strings.ko)]
    [InlineData(Strings.pt_BR)]
    [InlineData(Strings.ru)]
    [InlineData(Strings.es_419)]
    [InlineData(Strings.es)]
    [InlineData(Strings.tr)]
    [InlineData(Strings.pl)]
    public void Every_text_is_there_with_all_its_letters_and_fits_its_place(string language)
    {
        using var game = new GameWorld(device: new Device { Locale = language });
        var glyphs = new GlyphCache();
        var wrong = Rows.SelectMany(row => Faults(row["KEY"], row["PLACE"], glyphs)).ToList();
        KeepPicture(game, $"texts {language}");
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    static IEnumerable<string> Faults(string key, string at, GlyphCache glyphs)
    {
        var text = Services.CMS.GetText(key);
        if (!Services.CMS.HasKey(key) || string.IsNullOrWhiteSpace(text))
            yield return $"{key} is missing";
        if (!_places.TryGetValue(at, out var place))
            yield break;
        var font = World.Current.Ui.Fonts[place.Font];
        foreach (var letter in text.Distinct().Where(letter => IsBox(letter, font, glyphs)))
            yield return $"{key} has a letter that the font lacks: {letter}";
        var smallest = new TextLayout(font)
        {
            Text = text,
            Size = place.Smallest,
            Box = place.Room,
            Wrap = place.Wraps,
        };
        if (smallest.MeasuredSize.X > place.Room.X || smallest.MeasuredSize.Y > place.Room.Y)
            yield return $"{key} is too long: {text}";
    }

    /// <summary>A font draws the same box for every letter that it lacks, and none has the Thai ones.</summary>
    static bool IsBox(char letter, Font font, GlyphCache glyphs)
    {
        Rect? Shape(char of) =>
            new TextLayout(font) { Text = of.ToString(), Size = 100 }.Glyphs(glyphs, 1) is [var glyph, ..]
                ? glyph.UvRect
                : null;
        return Shape(letter) == Shape('\u0E01');
    }

    /// <summary>All texts on one board, for people to look at.</summary>
    static void KeepPicture(GameWorld game, string name)
    {
        game.World.Display.Resize(1760, 1480);
        var camera = new Camera { Background = Color.Hex("#FFF6E3") };
        var board = new SceneObject("Board")
        {
            UiRect.Fill(),
            new Canvas { Camera = camera, ReferenceSize = game.World.Display.Pixels },
        };
        foreach (var group in Rows.Where(row => _places.ContainsKey(row["PLACE"])).GroupBy(row => row["PLACE"]))
        foreach (var (at, row) in group.Index())
            board.Add(Label(row["KEY"], _places[group.Key], at));
        game.World.Add(new SceneObject("Camera") { camera, board });
        game.Frames(1);
        SoftwareRenderer.SaveIfRequested(SoftwareRenderer.Render(game.World), name);
    }

    static SceneObject Label(string key, Place place, int at)
    {
        var step = place.Room + new Vector2(10, 4);
        var (column, row) = Math.DivRem(at, (int)(1420 / step.Y));
        return new SceneObject(key)
        {
            UiRect.Box(place.First.X + column * step.X, place.First.Y - row * step.Y, place.Room.X, place.Room.Y),
            new Image { Color = Color.Hex("#EFD6B2") },
            new SceneObject("Text")
            {
                UiRect.Fill(),
                new Text
                {
                    Font = place.Font,
                    Size = place.Size,
                    MinSize = place.Smallest,
                    Wrap = place.Wraps,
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
            where _places.ContainsKey(row["PLACE"])
            from cell in row
            where language == "" || cell.Key == language
            select cell.Value;
        Assert.DoesNotContain(texts, text => Regex.IsMatch(text, wrong));
    }

    [Fact]
    public void Every_device_gets_a_language_that_has_texts()
    {
        using var game = new GameWorld();
        var languages = Sheet<SupportedLangs>().dataArray;
        var spoken = languages.Where(language => language.NAME != "").Select(language => language.KEY).ToHashSet();
        Assert.Equal(13, spoken.Count);
        Assert.All(
            languages,
            language => Assert.Contains(language.MAPSTO == "" ? language.KEY : language.MAPSTO, spoken)
        );
    }
}
