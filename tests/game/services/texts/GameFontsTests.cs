namespace Zorvane.Tests;

public sealed class GameFontsTests
{
    [Theory]
    [InlineData("en_GB", "т", "Andika-Bold.ttf")]
    [InlineData("en_GB", "m", "Comfortaa-Bold.ttf")]
    [InlineData("ru_RU", "т", "Andika-Bold.ttf")]
    [InlineData("ru_RU", "m", "Andika-Bold.ttf")]
    public void Titles_have_Cyrillic_letters_in_print_shapes_and_one_typeface(string locale, string letter, string file)
    {
        using var game = new GameWorld(device: new Device { Locale = locale });
        var expected = new Font(Path.Combine(TestPaths.Baked, "fonts", file));
        Assert.True(Pixels(expected).SequenceEqual(Pixels(game.World.Ui.Fonts["Title"])));

        byte[] Pixels(Font font) =>
            new TextLayout(font) { Text = letter, Size = 100 }
                .Glyphs(new GlyphCache(), 1)[0]
                .Texture.Pixels!;
    }
}
