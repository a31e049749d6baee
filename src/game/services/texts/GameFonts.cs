using System.Text.Unicode;

namespace Zorvane;

/// <summary>
/// Installs the UI fonts: "" for body text, "Title" for titles and buttons. Chinese and Korean glyphs come from a font
/// collection whose face is chosen by language, because many characters have regional shapes.
/// </summary>
static class GameFonts
{
    const int Korean = 1;
    const int Simplified = 2;
    const int Traditional = 3;

    public static void Use(World world, string language)
    {
        string Path(string file) => System.IO.Path.Combine(world.Files.ShippedFolder, "fonts", file);
        var face = language switch
        {
            "ko" => Korean,
            "zh_Hant" => Traditional,
            _ => Simplified,
        };
        var body = new Font(Path("Andika-Regular.ttf"), 0, new Font(Path("NotoSansCJK-Regular.ttc"), face));
        var bold = new Font(Path("NotoSansCJK-Bold.ttc"), face);
        world.Ui.Fonts[""] = body;
        world.Ui.Fonts["Title"] = new Font(Path("Comfortaa-Bold.ttf"), 0, new Font(Path("Andika-Bold.ttf")), bold)
        {
            // Comfortaa's Cyrillic has handwriting shapes (т looks like m), which first readers don't know. A Russian
            // title takes nothing from it, so that a Latin name in it matches the other words.
            Excluded = language == "ru" ? UnicodeRanges.All : UnicodeRanges.Cyrillic,
        };
    }
}
