using System.Text.RegularExpressions;
using Zorvane.Tests;

namespace Bake.Tests;

/// <summary>Checks the game's real assets and baked files.</summary>
public sealed class AssetTests
{
    const int MaxSvgLineLength = 240;

    [Fact]
    public void SvgFilesHaveOneElementPerLineAndNoOverlongLines()
    {
        var files = Directory.GetFiles(
            Path.Combine(TestPaths.Repository, "assets"),
            "*.svg",
            SearchOption.AllDirectories
        );
        Assert.NotEmpty(files);
        Assert.Empty(
            from file in files
            from line in File.ReadLines(file).Index()
            where line.Item.Length > MaxSvgLineLength || Regex.Count(line.Item, "<[a-z]") > 1
            select $"{Path.GetFileName(file)}:{line.Index + 1}"
        );
    }

    [Fact]
    public void EveryBakedFontShipsWithItsLicence()
    {
        var folder = Path.Combine(TestPaths.Baked, "fonts");
        var fonts = Directory.GetFiles(folder).Where(file => Path.GetExtension(file) != ".txt").ToList();
        Assert.NotEmpty(fonts);
        foreach (var font in fonts)
        {
            var family = Path.GetFileNameWithoutExtension(font).Split('-')[0];
            var licence = File.ReadAllText(Path.Combine(folder, $"{family}-LICENSE.txt"));
            Assert.StartsWith("Copyright", licence, StringComparison.Ordinal);
            // The conditions themselves must ship, not just a link to them.
            Assert.Contains("Permission is hereby granted", licence, StringComparison.Ordinal);
        }
    }
}
