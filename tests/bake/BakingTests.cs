using Engine;

namespace Bake.Tests;

public sealed class BakingTests : IDisposable
{
    const string Dot = """<circle cx="50" cy="50" r="20"/>""";

    readonly BakeFixture _fixture = new();

    public void Dispose() => _fixture.Dispose();

    [Fact]
    public void OnlyChangedAssetsAreRebuilt()
    {
        _fixture.Write("bundles/a/texts/menu/hello.txt", "hello");
        _fixture.WriteSvg("bundles/a/atlases/x/dot.svg", Dot);
        _fixture.Write("bundles/b/texts/hello.txt", "hello");
        _fixture.Write("files/store/one.bin", "1");
        Assert.True(_fixture.Bake(), _fixture.Report);
        Assert.Equal("hello", _fixture.Open("a").Load<string>("menu/hello"));
        var (a, b) = (File.ReadAllBytes(_fixture.Baked("a")), File.GetLastWriteTimeUtc(_fixture.Baked("b")));

        _fixture.Write("bundles/a/texts/menu/hello.txt", "changed");
        Assert.True(_fixture.Bake(), _fixture.Report);
        Assert.Equal("changed", _fixture.Open("a").Load<string>("menu/hello"));
        Assert.NotNull(_fixture.Open("a").Load<Atlas>("x_1x")!.Find("dot"));
        Assert.Equal(b, File.GetLastWriteTimeUtc(_fixture.Baked("b")));

        // The same assets give the same bytes, whatever was baked before.
        _fixture.Write("bundles/a/texts/menu/hello.txt", "hello");
        Assert.True(_fixture.Bake(), _fixture.Report);
        Assert.Equal(a, File.ReadAllBytes(_fixture.Baked("a")));
    }

    [Fact]
    public void OutputsWithoutASourceAreDeleted()
    {
        _fixture.Write("bundles/a/texts/one.txt", "1");
        _fixture.Write("bundles/a/texts/two.txt", "2");
        _fixture.Write("bundles/b/texts/one.txt", "1");
        _fixture.Write("store/c/texts/one.txt", "1");
        _fixture.Write("files/store/one.bin", "1");
        Assert.True(_fixture.Bake(), _fixture.Report);
        Assert.True(File.Exists(_fixture.Baked("store/one.bin")));
        Assert.Equal(["1"], _fixture.Open("AssetPacks/c").LoadAll<string>());

        File.Delete(_fixture.Asset("bundles/a/texts/one.txt"));
        Directory.Delete(_fixture.Asset("bundles/b"), recursive: true);
        Directory.Delete(_fixture.Asset("store"), recursive: true);
        Directory.Delete(_fixture.Asset("files"), recursive: true);
        Assert.True(_fixture.Bake(), _fixture.Report);
        Assert.Equal(["2"], _fixture.Open("a").LoadAll<string>());
        Assert.False(File.Exists(_fixture.Baked("b")));
        Assert.False(Directory.Exists(_fixture.Baked("store")));
        Assert.False(Directory.Exists(_fixture.Baked("AssetPacks")));
    }

    [Fact]
    public void BakingInACopyOfTheCheckoutLeavesTheOriginalAlone()
    {
        _fixture.Write("bundles/a/texts/one.txt", "1");
        _fixture.Write("files/store/one.bin", "1");
        Assert.True(_fixture.Bake(), _fixture.Report);
        using var copy = _fixture.Copy();
        File.Delete(copy.Asset("files/store/one.bin"));

        Assert.True(copy.Bake(), copy.Report);
        Assert.True(File.Exists(_fixture.Baked("a")));
        Assert.True(File.Exists(_fixture.Baked("store/one.bin")));
        Assert.False(File.Exists(copy.Baked("store/one.bin")));
        Assert.DoesNotContain(_fixture.Root, File.ReadAllText(_fixture.Baked(".baked")));
    }

    [Theory]
    [InlineData("1", "ROOT/baked-too/precious.txt")]
    [InlineData("1", "../baked-too/precious.txt")]
    [InlineData("1", "store/../../baked-too/precious.txt")]
    [InlineData("1", "link/precious.txt")]
    [InlineData("1", "store")]
    [InlineData("1", "")]
    [InlineData("1", "a\0b")]
    [InlineData("large", "a")]
    public void ABadCacheEntryDeletesNothingOutsideTheOutputFolder(string size, string path)
    {
        var outside = Directory.CreateDirectory(Path.Combine(_fixture.Root, "baked-too")).FullName;
        var precious = Path.Combine(outside, "precious.txt");
        File.WriteAllText(precious, "1");
        _fixture.Write("files/store/one.bin", "1");
        Assert.True(_fixture.Bake(), _fixture.Report);
        Directory.CreateSymbolicLink(_fixture.Baked("link"), outside);
        path = path.Replace("ROOT", _fixture.Root, StringComparison.Ordinal);
        File.AppendAllLines(_fixture.Baked(".baked"), [$"written\t{size}\t0\t\t{path}"]);

        Assert.True(_fixture.Bake(), _fixture.Report);
        Assert.True(File.Exists(precious));
        Assert.True(File.Exists(_fixture.Baked("store/one.bin")));
    }

    [Fact]
    public void ALooseSvgBecomesThePngFilesItLists()
    {
        _fixture.WriteSvg("files/pack/icon.svg", Dot, """data-pictures="small.png 20 2x/large.png 40" """);
        Assert.True(_fixture.Bake(), _fixture.Report);
        int Width(string picture) =>
            ImageCodec.Decode(File.ReadAllBytes(_fixture.Baked("pack/" + picture)), picture).Width;
        Assert.Equal((20, 40), (Width("small.png"), Width("2x/large.png")));
        Assert.False(File.Exists(_fixture.Baked("pack/icon.svg")));

        _fixture.WriteSvg("files/pack/icon.svg", Dot, """data-pictures="small.png 30" """);
        Assert.True(_fixture.Bake(), _fixture.Report);
        Assert.Equal(30, Width("small.png"));
        Assert.False(Directory.Exists(_fixture.Baked("pack/2x")));
    }

    [Fact]
    public void MissingOrDamagedOutputsAreRebuilt()
    {
        _fixture.Write("bundles/a/texts/one.txt", "1");
        _fixture.Write("bundles/b/texts/one.txt", "1");
        Assert.True(_fixture.Bake(), _fixture.Report);
        File.Delete(_fixture.Baked("a"));
        File.WriteAllText(_fixture.Baked("b"), "no bundle");
        Assert.True(_fixture.Bake(), _fixture.Report);
        Assert.Equal("1", _fixture.Open("a").Load<string>("one"));
        Assert.Equal("1", _fixture.Open("b").Load<string>("one"));
    }

    [Theory]
    [InlineData("bundles/a/atlases/x/bad.svg", "<svg")]
    [InlineData(
        "bundles/a/atlases/x/bad.svg",
        """<svg viewBox="0 0 1 1" xmlns="http://www.w3.org/2000/svg"><g data-sprite="s"/></svg>"""
    )]
    [InlineData("bundles/a/atlases/bad.svg", "")]
    [InlineData("bundles/a/characters/bad.svg", """<svg viewBox="0 0 1 1" xmlns="http://www.w3.org/2000/svg"/>""")]
    [InlineData("bundles/a/data/bad.json", "{")]
    [InlineData("bundles/a/data/bad.json", "{}")]
    [InlineData("bundles/a/textures/bad.gif", "GIF")]
    [InlineData("bundles/a/pictures/bad.svg", "")]
    [InlineData("bundles/bad.txt", "")]
    [InlineData("files/bad.svg", """<svg viewBox="0 0 1 1" xmlns="http://www.w3.org/2000/svg"/>""")]
    [InlineData(
        "files/bad.svg",
        """<svg viewBox="0 0 1 1" data-pictures="bad.png" xmlns="http://www.w3.org/2000/svg"/>"""
    )]
    [InlineData("fonts.json", """{"fonts-bad":["/fonts/none.ttf"]}""")]
    public void AProblemNamesItsAssetAndStopsNothingElse(string asset, string content)
    {
        _fixture.Write("bundles/a/texts/one.txt", "1");
        _fixture.Write("bundles/b/texts/two.txt", "2");
        _fixture.Write(asset, content);
        // The problem is reported on every bake until it is fixed.
        for (var run = 0; run < 2; run++)
        {
            Assert.False(_fixture.Bake());
            Assert.Contains(asset, _fixture.Report);
            Assert.Contains("bad", _fixture.Report);
            Assert.Equal("1", _fixture.Open("a").Load<string>("one"));
            Assert.Equal("2", _fixture.Open("b").Load<string>("two"));
        }
        File.Delete(_fixture.Asset(asset));
        Assert.True(_fixture.Bake(), _fixture.Report);
    }
}
