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
        var files = Directory.GetFiles(Path.Combine(Root.Baked, "../assets"), "*.svg", SearchOption.AllDirectories);
        Assert.NotEmpty(files);
        Assert.Empty(
            from file in files
            from line in File.ReadLines(file).Index()
            where line.Item.Length > MaxSvgLineLength || Regex.Count(line.Item, "<[a-z]") > 1
            select $"{Path.GetFileName(file)}:{line.Index + 1}"
        );
    }
}
