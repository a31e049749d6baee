using Zorvane.Core;
using Zorvane.Core.Data;

namespace Bake.Tests;

public sealed class LevelTests : IDisposable
{
    const string Letters = "=: Ground\n#: Stone\n";

    /// <summary>A valid level of 14 lines. Each text that a test replaces occurs exactly once.</summary>
    const string Level = """
        # Over the stone.
        world: meadow
        hero: Rennic
        s: Stone MoveX=2 JumpRate=1.5 Billboard=true InstructionRequired=JumpInstruction

        Section: MeadowDay #FFE0C0, Tree 2.5, Bush 8 1
                .    .    .    .    .    .    .    .    .    .
                .    .    .    @    .    .    *    .    .    .
                H    .    .    #    .    .    s    .    E    .
                =    =    =    =    =    =    =    =    =    =
        easy:   go   go   JUMP go   go   jump go   go
        medium: go   GO   JUMP GO   go   JUMP GO   go
        hard:   LOOP GO   X3   jump go   JUMP GO   GO        +wait +hit

        """;

    readonly BakeFixture _fixture = new();

    public void Dispose() => _fixture.Dispose();

    GridData? Read(string name) =>
        File.Exists(_fixture.Baked($"Packs/Garden/Garden/{name}.json"))
            ? LevelFile.Read(File.ReadAllText(_fixture.Baked($"Packs/Garden/Garden/{name}.json")), out _)
            : null;

    [Fact]
    public void AMapBecomesTheLevelThatItShows()
    {
        _fixture.Write("packs/letters.txt", Letters);
        _fixture.Write("packs/Garden/Level1.txt", Level);
        Assert.True(_fixture.Bake(), _fixture.Report);
        var level = Read("Level1")!;

        Assert.Equal(("meadow", "Rennic", true), (level.SelectedPack, level.SelectedCharacter, level.IsSideOn));
        var easy = Assert.Single(level.GetEasyLayout().Sections!);
        Assert.Equal(Enumerable.Range(0, 40).Select(i => (i / 4, i % 4)), easy.Data!.Select(cell => (cell.X, cell.Y)));
        GridCellData At(int x, int y) => easy.Data![x * 4 + y];
        Assert.Equal((ItemType.StartFlag, "", ""), (At(0, 1).Type, At(0, 1).AssetBundleName, At(0, 1).AssetName));
        Assert.Equal((ItemType.None, ItemType.EndFlag), (At(8, 1).Type, At(8, 1).SubType));
        Assert.Equal((ItemType.Emblem, ItemType.Star), (At(3, 2).Type, At(6, 2).Type));
        Assert.Equal(
            (ItemType.Item, "meadow", "Ground"),
            (At(9, 0).Type, At(9, 0).AssetBundleName, At(9, 0).AssetName)
        );
        Assert.Equal(("meadow", "Stone"), (At(6, 1).AssetBundleName, At(6, 1).AssetName));
        object[] values = [2L, 1.5, true, "JumpInstruction"];
        Assert.Equal(values, At(6, 1).Variables!.Select(variable => variable.Value));

        Assert.Equal("ffJffjffff", Program(easy));
        Assert.Equal("fFJFfJFfff", Program(level.GetMediumLayout().Sections![0]));
        var hard = level.GetHardLayout().Sections![0];
        Assert.Equal("LFLjfJFFff", Program(hard));
        Assert.Equal([1, 1, 3, 1, 1, 1, 1, 1, 1, 1], hard.Instructions!.Select(slot => slot.Count));
        Assert.Equal(["WaitInstruction", "AttackInstruction"], hard.AvailableInstructions!);

        var scenery = Assert.Single(level.BackgroundsForSections!);
        Assert.Equal(("MeadowDay", "#FFE0C0"), (scenery.SelectedBackground, scenery.LightingColor));
        Assert.Equal(["Tree", "Bush"], scenery.BackgroundItemData!.Select(item => item.ItemName));
        Assert.Equal(new(-162, -6, 0), scenery.BackgroundItemData![0].ItemPosition);
        Assert.Equal(54, scenery.BackgroundItemData[1].ItemPosition.Z);
    }

    /// <summary>Returns the first letter of each slot's instruction, in upper case if the slot is open.</summary>
    static string Program(SectionData section) =>
        string.Concat(
            section.Instructions!.Select(slot =>
                slot.Enabled ? slot.Instruction![0] : char.ToLowerInvariant(slot.Instruction![0])
            )
        );

    [Theory]
    // Parse errors
    [InlineData("world: meadow", "wrold: meadow", 2, "wrold")]
    [InlineData("world: meadow", "world: medow", 2, "meadow, orchard")]
    [InlineData("hero: Rennic", "# Rennic", 1, "hero: Rennic")]
    [InlineData("Rennic", "Nobody", 3, "Rennic, Tavish, Sorvel")]
    [InlineData("hero: Rennic", "hero: Rennic\nrival: Nobody", 4, "Filcha")]
    [InlineData("hero: Rennic", "hero: Rennic\nview: below", 4, "side, top, distant")]
    [InlineData("hero: Rennic", "hero: Rennic\nfailure: smoke", 4, "glitch")]
    [InlineData("hero: Rennic", "actor: RennicBoat\nhero: Rennic", 1, "RennicBoat")]
    [InlineData("JumpRate=1.5", "JumpRate", 4, "JumpRate")]
    [InlineData("Tree 2.5", "Tree left", 6, "left")]
    [InlineData("#FFE0C0,", "", 6, "comma")]
    [InlineData("Section: MeadowDay #FFE0C0, Tree 2.5, Bush 8 1", "", 11, "section: MeadowDay")]
    [InlineData("H    .", "H    ?", 9, "'?' stands for nothing")]
    [InlineData("H    .", "H .", 9, "below")]
    [InlineData("H    .", "H", 9, "10 letters")]
    [InlineData("easy:   go   go", "easy:   go    go", 11, "doesn't stand below a column")]
    [InlineData("easy:   go   go", "easy:   go   run", 11, "\"run\" is no instruction")]
    [InlineData("easy:   go   go", "easy:   go   Go", 11, "GO, for the child to find, or go")]
    [InlineData("+hit", "+ hit", 13, "touch")]
    [InlineData("easy:   go   go", "easy:   go     ", 11, "column 2")]
    // Broken level rules
    [InlineData("MeadowDay", "Meadowday", 6, "no \"Meadowday\" in \"meadow\"; is it \"MeadowDay\"?")]
    [InlineData("s: Stone", "s: Pudding", 9, "no \"Pudding\"")]
    [InlineData("MoveX=2", "MoveX=far", 9, "\"far\" can't be the MoveX")]
    [InlineData("MoveX=2", "Speedy=2", 9, "no value \"Speedy\"")]
    [InlineData("H    .", ".    H", 9, "first column")]
    [InlineData("E    .", ".    .", 10, "exit")]
    [InlineData(".    @", "@    @", 1, "2 emblems")]
    [InlineData("JUMP GO   GO ", "JUMP GO   GO   GO", 13, "column 9")]
    [InlineData("JUMP go   go   jump", "jump go   go   jump", 11, "nothing for the child")]
    [InlineData("LOOP GO   X3", "GO   GO   X3", 13, "no beginning")]
    [InlineData("LOOP GO   X3", "LOOP GO   GO", 13, "no end")]
    [InlineData("LOOP GO   X3", "GO   LOOP X3", 13, "nothing in it")]
    [InlineData("LOOP GO   X3", "LOOP LOOP X3", 13, "inside another")]
    [InlineData("X3", "X0", 13, "0 times")]
    public void AnErrorIsReportedWithItsLine(string right, string wrong, int line, string reason)
    {
        _fixture.Write("packs/letters.txt", Letters);
        _fixture.Write("packs/Garden/Level1.txt", Level);
        Assert.Equal(2, Level.Split(right).Length);
        _fixture.Write("packs/Garden/Level2.txt", Level.Replace(right, wrong));
        Assert.False(_fixture.Bake());
        Assert.Contains($"Level2.txt:{line}: ", _fixture.Report);
        Assert.Contains(reason, _fixture.Report);
        Assert.Null(Read("Level2"));
        Assert.NotNull(Read("Level1"));
    }

    [Fact]
    public void ALevelIsRebuiltOrDeletedWithItsSources()
    {
        _fixture.Write("packs/letters.txt", Letters);
        _fixture.Write("packs/Garden/Level1.txt", Level);
        Assert.True(_fixture.Bake(), _fixture.Report);
        _fixture.Write("packs/letters.txt", Letters.Replace("Ground", "Earth", StringComparison.Ordinal));
        Assert.True(_fixture.Bake(), _fixture.Report);
        Assert.Equal("Earth", Read("Level1")!.GetEasyLayout().Sections![0].Data![0].AssetName);

        File.Delete(_fixture.Asset("packs/Garden/Level1.txt"));
        Assert.True(_fixture.Bake(), _fixture.Report);
        Assert.Null(Read("Level1"));
    }

    [Fact]
    public void AllErrorsAreReportedInOneRun()
    {
        _fixture.Write("packs/letters.txt", "==: Ground\n" + Letters);
        _fixture.Write(
            "packs/Garden/Level1.txt",
            Level.Replace("JUMP GO   go   JUMP", "HOP  GO   og   JUMP").Replace("X3", "X0")
        );
        Assert.False(_fixture.Bake());
        string[] expected = ["letters.txt:1", "Level1.txt:12: \"HOP\"", "Level1.txt:12: \"og\"", "Level1.txt:13"];
        Assert.All(expected, mistake => Assert.Contains(mistake, _fixture.Report));
        Assert.Equal(expected.Length, _fixture.Report.Split('\n').Length - 1);
    }
}
