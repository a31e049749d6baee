using Bake;

namespace Zorvane.Tests;

/// <summary>A fixture that bakes a few small bundles once for all tests.</summary>
public sealed class SmallBundles : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("zorvane-bundles-").FullName;

    public SmallBundles()
    {
        Write("meadow/texts/place.txt", "shipped");
        Write("meadow/atlases/things/box.svg", Square(40));
        Write("meadow/atlases/things/c_box.svg", Square(20));
        Write("meadow/atlases/things/plank.svg", Square(80));
        Write("meadow/atlases/flowers/rose.svg", Square(30));
        Write("newer/texts/place.txt", "newer");
        Write("packed/texts/place.txt", "packed");
        Write(
            "villains/data/LevelAudioData.json",
            """
            { "$class": "LevelAudioData", "LevelAudio": [{ "EnemyName": "Grumpel", "MusicAudioClipName": "grumpelTheme" }] }
            """
        );
        Write(
            "villains/data/LevelCompleteCharacterMap.json",
            """
            { "$class": "LevelCompleteCharacterMap", "Lookup": [
              { "CharacterTemplateName": "Tavish", "TextureToLoad": "own" },
              { "CharacterTemplateName": "Grumpel", "TextureToLoad": "grumpel" },
              { "CharacterTemplateName": "Plain", "TextureToLoad": "own" },
              { "CharacterTemplateName": "Lost", "TextureToLoad": "lost" }] }
            """
        );
        foreach (var texture in (string[])["own", "grumpel", "grumpel_a", "grumpel_b"])
            Write($"villains/textures/{texture}.svg", Square(50));
        var report = new StringWriter();
        Assert.True(
            new Baker(Path.Combine(_folder, "assets"), Path.Combine(_folder, "baked"), report).Run(),
            $"{report}"
        );
    }

    public string this[string bundle] => Path.Combine(_folder, "baked", bundle);

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    static string Square(int side) =>
        $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="{side}" height="{side}"/></svg>""";

    void Write(string asset, string content)
    {
        var path = Path.Combine(_folder, "assets", "bundles", asset);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, content);
    }
}
