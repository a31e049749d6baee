/*
 * Builds fonts for tests from files under /usr/share/fonts, and each path goes through Find, which
 * checks that the file exists.
 */
namespace Engine.Tests;

/// <summary>The game's fonts, loaded from the system packages that provide them.</summary>
public static class Fonts
{
    /// <summary>
    /// Selects a face inside the .ttc file, which is a collection of several fonts.
    /// </summary>
    const int Simplified = 2;

    public static string AndikaFile => Find("truetype/andika/Andika-Regular.ttf", "fonts-sil-andika");
    static string ComfortaaFile => Find("truetype/comfortaa/Comfortaa-Bold.ttf", "fonts-comfortaa");
    static string NotoFile => Find("opentype/noto/NotoSansCJK-Regular.ttc", "fonts-noto-cjk");

    public static Font Andika() => new(AndikaFile);

    public static Font Comfortaa(params ReadOnlySpan<Font> fallbacks) => new(ComfortaaFile, 0, fallbacks);

    public static Font Chinese() => new(NotoFile, Simplified);

    static string Find(string file, string package)
    {
        var path = Path.Combine("/usr/share/fonts", file);
        // Fails the test with the package to install, before the Font constructor meets a missing
        // file.
        Assert.True(File.Exists(path), $"The tests need the font {path}: install the package {package}.");
        return path;
    }
}
