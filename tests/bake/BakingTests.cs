using Engine;
using Xunit;

namespace Bake.Tests;

public sealed class BakingTests : IDisposable
{
    const string Dot = """<circle cx="50" cy="50" r="20"/>""";

    readonly Workshop _workshop = new();

    public void Dispose() => _workshop.Dispose();

    [Fact]
    public void OnlyWhatHasChangedIsMadeAnew()
    {
        _workshop.Write("bundles/a/texts/menu/hello.txt", "hello");
        _workshop.Draw("bundles/a/atlases/x/dot.svg", Dot);
        _workshop.Write("bundles/b/texts/hello.txt", "hello");
        _workshop.Write("files/store/one.bin", "1");
        Assert.True(_workshop.Bake(), _workshop.Report);
        Assert.Equal("hello", _workshop.Open("a").Load<string>("menu/hello"));
        var (a, b) = (File.ReadAllBytes(_workshop.Baked("a")), File.GetLastWriteTimeUtc(_workshop.Baked("b")));

        _workshop.Write("bundles/a/texts/menu/hello.txt", "changed");
        Assert.True(_workshop.Bake(), _workshop.Report);
        Assert.Equal("changed", _workshop.Open("a").Load<string>("menu/hello"));
        Assert.NotNull(_workshop.Open("a").Load<Atlas>("x_1x")!.Find("dot"));
        Assert.Equal(b, File.GetLastWriteTimeUtc(_workshop.Baked("b")));

        // The same assets make the same file, however they came about.
        _workshop.Write("bundles/a/texts/menu/hello.txt", "hello");
        Assert.True(_workshop.Bake(), _workshop.Report);
        Assert.Equal(a, File.ReadAllBytes(_workshop.Baked("a")));
    }

    [Fact]
    public void WhatHasNoSourceAnyMoreGoes()
    {
        _workshop.Write("bundles/a/texts/one.txt", "1");
        _workshop.Write("bundles/a/texts/two.txt", "2");
        _workshop.Write("bundles/b/texts/one.txt", "1");
        _workshop.Write("store/c/texts/one.txt", "1");
        _workshop.Write("files/store/one.bin", "1");
        Assert.True(_workshop.Bake(), _workshop.Report);
        Assert.True(File.Exists(_workshop.Baked("store/one.bin")));
        Assert.Equal(["1"], _workshop.Open("AssetPacks/c").LoadAll<string>());

        File.Delete(_workshop.Asset("bundles/a/texts/one.txt"));
        Directory.Delete(_workshop.Asset("bundles/b"), recursive: true);
        Directory.Delete(_workshop.Asset("store"), recursive: true);
        Directory.Delete(_workshop.Asset("files"), recursive: true);
        Assert.True(_workshop.Bake(), _workshop.Report);
        Assert.Equal(["2"], _workshop.Open("a").LoadAll<string>());
        Assert.False(File.Exists(_workshop.Baked("b")));
        Assert.False(Directory.Exists(_workshop.Baked("store")));
        Assert.False(Directory.Exists(_workshop.Baked("AssetPacks")));
    }

    [Fact]
    public void BakingInACopyOfTheCheckoutLeavesTheOriginalAlone()
    {
        _workshop.Write("bundles/a/texts/one.txt", "1");
        _workshop.Write("files/store/one.bin", "1");
        Assert.True(_workshop.Bake(), _workshop.Report);
        using var copy = _workshop.Copy();
        File.Delete(copy.Asset("files/store/one.bin"));

        Assert.True(copy.Bake(), copy.Report);
        Assert.True(File.Exists(_workshop.Baked("a")));
        Assert.True(File.Exists(_workshop.Baked("store/one.bin")));
        Assert.False(File.Exists(copy.Baked("store/one.bin")));
        Assert.DoesNotContain(_workshop.Root, File.ReadAllText(_workshop.Baked(".baked")));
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
        var outside = Directory.CreateDirectory(Path.Combine(_workshop.Root, "baked-too")).FullName;
        var precious = Path.Combine(outside, "precious.txt");
        File.WriteAllText(precious, "1");
        _workshop.Write("files/store/one.bin", "1");
        Assert.True(_workshop.Bake(), _workshop.Report);
        Directory.CreateSymbolicLink(_workshop.Baked("link"), outside);
        path = path.Replace("ROOT", _workshop.Root, StringComparison.Ordinal);
        File.AppendAllLines(_workshop.Baked(".baked"), [$"written\t{size}\t0\t\t{path}"]);

        Assert.True(_workshop.Bake(), _workshop.Report);
        Assert.True(File.Exists(precious));
        Assert.True(File.Exists(_workshop.Baked("store/one.bin")));
    }

    [Fact]
    public void ADrawingAmongTheFilesBecomesThePicturesThatItAsksFor()
    {
        _workshop.Draw("files/pack/icon.svg", Dot, """data-pictures="small.png 20 2x/large.png 40" """);
        Assert.True(_workshop.Bake(), _workshop.Report);
        int Width(string picture) =>
            PictureCodec.Decode(File.ReadAllBytes(_workshop.Baked("pack/" + picture)), picture).Width;
        Assert.Equal((20, 40), (Width("small.png"), Width("2x/large.png")));
        Assert.False(File.Exists(_workshop.Baked("pack/icon.svg")));

        _workshop.Draw("files/pack/icon.svg", Dot, """data-pictures="small.png 30" """);
        Assert.True(_workshop.Bake(), _workshop.Report);
        Assert.Equal(30, Width("small.png"));
        Assert.False(Directory.Exists(_workshop.Baked("pack/2x")));
    }

    [Fact]
    public void LostOrDamagedResultsComeBack()
    {
        _workshop.Write("bundles/a/texts/one.txt", "1");
        _workshop.Write("bundles/b/texts/one.txt", "1");
        Assert.True(_workshop.Bake(), _workshop.Report);
        File.Delete(_workshop.Baked("a"));
        File.WriteAllText(_workshop.Baked("b"), "no bundle");
        Assert.True(_workshop.Bake(), _workshop.Report);
        Assert.Equal("1", _workshop.Open("a").Load<string>("one"));
        Assert.Equal("1", _workshop.Open("b").Load<string>("one"));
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
        _workshop.Write("bundles/a/texts/one.txt", "1");
        _workshop.Write("bundles/b/texts/two.txt", "2");
        _workshop.Write(asset, content);
        // Told each time, until it is solved.
        for (var run = 0; run < 2; run++)
        {
            Assert.False(_workshop.Bake());
            Assert.Contains(asset, _workshop.Report);
            Assert.Contains("bad", _workshop.Report);
            Assert.Equal("1", _workshop.Open("a").Load<string>("one"));
            Assert.Equal("2", _workshop.Open("b").Load<string>("two"));
        }
        File.Delete(_workshop.Asset(asset));
        Assert.True(_workshop.Bake(), _workshop.Report);
    }
}
