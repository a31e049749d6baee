/*
 * Packs small zip bundles into a temporary folder, opens them and checks what loading returns when
 * assets are present, missing, damaged or unloaded. Pack writes the index and the entries, and
 * Bundle.Open reads them back. Messages arrive in the log of the shared world and are collected in
 * _lines, so a test can also require that nothing was logged. The last test covers the image codec
 * alone.
 */
using System.IO.Compression;
using System.Numerics;

namespace Engine.Tests;

public sealed class BundleTests : IDisposable
{
    readonly TemporaryFolder _folder = new();
    readonly World _world = new();
    readonly List<string> _lines = [];

    /// <summary>
    /// Bundles aren't handed this world, yet their messages reach its log, so the listener has to
    /// be in place before a test opens one.
    /// </summary>
    public BundleTests() => _world.Log.Written += (_, line) => _lines.Add(line);

    public void Dispose()
    {
        _world.Dispose();
        _folder.Dispose();
    }

    [Fact]
    public void AnAssetIsFoundByNameAndClass()
    {
        // Three assets share the name "star"; the requested type decides which one is returned.
        var bundle = Pack(
            ("star", "text", "", "a text"u8.ToArray()),
            ("star", "texture", "", ImageCodec.EncodePng(ImageCodec.Checkerboard(20, 10, ""))),
            ("star", "data", "Prize", """{"$class":"Prize","Points":5}"""u8.ToArray()),
            ("other", "data", "Prize", """{"$class":"Prize"}"""u8.ToArray())
        );
        Assert.Equal("a text", bundle.Load<string>("star"));
        Assert.Equal(5, bundle.Load<Prize>("star")!.Points);
        // Loading twice gives the same object, not a second decoded copy.
        Assert.Same(bundle.Load<Texture>("star"), bundle.Load<Texture>("star"));
        Assert.Equal(("star", 20), (bundle.Load<Texture>("star")!.Name, bundle.Load<Texture>("star")!.Width));
        // A name without an asset of that type, a type that is no asset class and a path instead
        // of a name each give null. None of these misses is logged, as the empty log at the end
        // shows.
        Assert.Null(bundle.Load<Atlas>("star"));
        Assert.Null(bundle.Load<BundleTests>("star"));
        Assert.Null(bundle.Load<string>("../star"));
        // The second prize has no Points in its text and keeps the default of 1.
        Assert.Equal([5, 1], bundle.LoadAll<Prize>().Select(prize => prize.Points));
        Assert.True(bundle.Contains("other"));
        Assert.Empty(_lines);
    }

    [Fact]
    public void DamagedAssetsAreLoggedAndReplacedByPlaceholders()
    {
        // Each asset is broken in its own way: a picture cut off after 200 bytes, half a JSON
        // text, a list where an object belongs, a lone brace, and an atlas whose page file isn't
        // in the bundle.
        var bundle = Pack(
            ("picture", "texture", "", ImageCodec.EncodePng(ImageCodec.Checkerboard(90, 90, ""))[..200]),
            ("prize", "data", "Prize", "{\"Points\":"u8.ToArray()),
            ("hero", "character", "", "[]"u8.ToArray()),
            ("sprites", "atlas", "", "{"u8.ToArray()),
            (
                "atlas",
                "atlas",
                "",
                """{"Pages":[{"File":"gone","Width":30,"Height":20}],"Sprites":[{"Name":"a","Page":0}]}"""u8.ToArray()
            )
        );
        Assert.True(bundle.Load<Texture>("picture")!.Width > 0);
        Assert.Equal(1, bundle.Load<Prize>("prize")!.Points);
        Assert.Equal(Character.RootPartName, Assert.Single(bundle.Load<CharacterData>("hero")!.Parts).Name);
        // The placeholder atlas answers a name it can't know with a usable sprite. The intact
        // atlas below keeps its declared page width of 30, although the page's picture is missing.
        Assert.True(bundle.Load<Atlas>("sprites")!.Find("any")!.Texture.Width > 0);
        Assert.Equal(30, bundle.Load<Atlas>("atlas")!.Find("a")!.Texture.Width);
        // A line starts with the bundle's path, a separator and the entry. Cutting at the first
        // space and dropping Path.Length + 1 characters leaves the entry, which only works while
        // the path has no spaces. The order is that of the loads above.
        Assert.Equal(
            ["texture/picture", "data/prize", "character/hero", "atlas/sprites", "gone"],
            _lines.Select(line => line.Split(' ')[0][(bundle.Path.Length + 1)..])
        );
    }

    /// <summary>Without somebody to replace the bundle, a picture with a wrong pixel is better than none.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AWrongPixelIsNoticedIfTheBundleCanBeReplaced(bool canBeReplaced)
    {
        // Raw pixels, 4 bytes each, zero except for the word at the start that makes them findable
        // in the bundle file.
        var marked = new byte[30 * 20 * 4];
        "marked"u8.CopyTo(marked);
        var path = Pack(
            ("marked", "bytes", "", marked),
            (
                "atlas",
                "atlas",
                "",
                """{"Pages":[{"File":"bytes/marked","Width":30,"Height":20}],"Sprites":[{"Name":"a"}]}"""u8.ToArray()
            )
        ).Path;
        var file = File.ReadAllBytes(path);
        // Turns the "m" of the pixels into "n", so the entry no longer fits the checksum in the
        // archive. The zero byte in the search text tells the pixels from the entry's name, which
        // is followed by other bytes.
        file[file.AsSpan().LastIndexOf("marked\0"u8)]++;
        File.WriteAllBytes(path, file);
        var reports = 0;
        var bundle = Bundle.Open(path, canBeReplaced ? () => reports++ : null)!;
        var pixels = bundle.Load<Atlas>("atlas")!.Find("a")!.Texture.Pixels!;
        // If the bundle can be replaced, there is one report, one log line and no damaged pixel in
        // the texture. Otherwise the changed pixel is used silently.
        Assert.Equal(canBeReplaced ? (1, 1, false) : (0, 0, true), (reports, _lines.Count, pixels[0] == 'n'));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("")]
    [InlineData("no zip")]
    public void ABundleThatCannotBeOpenedIsNull(string? content)
    {
        // With null the file isn't created at all; the other cases are an empty file and one that
        // is no zip archive.
        var path = _folder["bundle"];
        if (content is not null)
            File.WriteAllText(path, content);
        Assert.Null(Bundle.Open(path));
        Assert.Contains(path, Assert.Single(_lines));
    }

    [Fact]
    public void UnloadingKeepsOrReleasesTheAssets()
    {
        var png = ImageCodec.EncodePng(ImageCodec.Checkerboard(8, 8, ""));
        var first = Pack(("a", "texture", "", png), ("b", "texture", "", png));
        var kept = first.Load<Texture>("a");
        // Textures already loaded survive this, but the bundle itself is finished: it returns
        // neither "a", which it had loaded, nor "b", which it had not.
        first.Unload(releaseAssets: false);
        Assert.False(first.Exists());
        Assert.True(kept.Exists());
        Assert.Null(first.Load<Texture>("a"));
        Assert.Null(first.Load<Texture>("b"));

        var second = Bundle.Open(first.Path)!;
        var gone = second.Load<Texture>("a");
        second.Unload(releaseAssets: true);
        Assert.False(gone.Exists());
    }

    [Fact]
    public void ManyThreadsMayLoadAtOnce()
    {
        var names = Enumerable.Range(0, 50).Select(i => $"text{i}").ToArray();
        var bundle = Pack([.. names.Select(name => (name, "text", "", new byte[20000]))]);
        // Each name is requested twice, 50 places apart. AsOrdered keeps the results in the order
        // of the names, so entries i and i + 50 belong together and must be the same string, even
        // if two threads asked for it at once.
        var texts = names.Concat(names).AsParallel().AsOrdered().Select(name => bundle.Load<string>(name)).ToList();
        Assert.All(texts, text => Assert.Equal(20000, text!.Length));
        Assert.All(names.Index(), name => Assert.Same(texts[name.Index], texts[name.Index + names.Length]));
        Assert.Empty(_lines);
    }

    [Fact]
    public void ImagesKeepTheColorsOfTransparentPixels()
    {
        // The second pixel has alpha 0 but a color, and the third is nearly transparent.
        // Multiplying colors by alpha on the way would lose both.
        byte[] pixels = [255, 0, 0, 255, 10, 200, 30, 0, 90, 80, 70, 3, 1, 2, 3, 128];
        var copy = ImageCodec.Decode(ImageCodec.EncodePng(new Texture(2, 2, pixels)), "copy");
        Assert.Equal(pixels, copy.Pixels);
        var photo = ImageCodec.Decode(ImageCodec.EncodeJpeg(ImageCodec.Checkerboard(16, 16, "")), "photo");
        Assert.Equal(new Vector2(16, 16), new Vector2(photo.Width, photo.Height));
        // JPEG is lossy, so the first value only has to be close to full brightness.
        Assert.InRange(photo.Pixels![0], 0xF0, 0xFF);
    }

    /// <summary>
    /// Works once per test, because creating an archive fails if the file already exists.
    /// </summary>
    Bundle Pack(params (string Name, string Kind, string Class, byte[] Bytes)[] assets)
    {
        var path = _folder["showcase"];
        // The archive has to be closed before the bundle is opened, since the zip directory is
        // only written then.
        using (var archive = ZipFile.Open(path, ZipArchiveMode.Create))
        {
            var index = assets.Select(asset => new BundleAsset(
                asset.Name,
                asset.Kind,
                asset.Class,
                $"{asset.Kind}/{asset.Name}"
            ));
            Add(archive, BundleIndex.File, System.Text.Encoding.UTF8.GetBytes(Json.Write(new BundleIndex([.. index]))));
            foreach (var asset in assets)
                Add(archive, $"{asset.Kind}/{asset.Name}", asset.Bytes);
        }
        return Bundle.Open(path)!;
    }

    static void Add(ZipArchive archive, string name, byte[] bytes)
    {
        // Entries are stored uncompressed, so that a test can find and change their bytes in the
        // file. The stream must be closed before the next entry is created.
        using var stream = archive.CreateEntry(name, CompressionLevel.NoCompression).Open();
        stream.Write(bytes);
    }

    public sealed class Prize
    {
        /// <summary>
        /// Differs from zero and from the packed 5, so a test can tell a default from a loaded
        /// value.
        /// </summary>
        public int Points = 1;
    }
}
