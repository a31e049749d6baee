namespace Zorvane.Tests;

public sealed class GameFontsTests
{
    [Theory]
    [InlineData("т", "Andika-Bold.ttf")]
    [InlineData("д", "Andika-Bold.ttf")]
    [InlineData("и", "Andika-Bold.ttf")]
    [InlineData("m", "Comfortaa-Bold.ttf")]
    public void Titles_take_only_their_Cyrillic_letters_from_the_font_with_print_shapes(string letter, string file)
    {
        using var game = new GameWorld(device: new Device { Locale = "ru_RU" });
        var expected = new Font(Path.Combine(TestPaths.Baked, "fonts", file));
        Assert.True(Pixels(expected).SequenceEqual(Pixels(game.World.Ui.Fonts["Title"])));

        byte[] Pixels(Font font) =>
            new TextLayout(font) { Text = letter, Size = 100 }
                .Glyphs(new GlyphCache(), 1)[0]
                .Texture.Pixels!;
    }
}
