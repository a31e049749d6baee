using System.Globalization;
using System.Text.RegularExpressions;
using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.LevelEditor;

namespace Zorvane.Tests;

// What must hold after each step.
sealed partial class WildAuthor
{
    /// <summary>The level as it was saved, loaded or begun last.</summary>
    string _saved = "";

    string Level => LevelContent.Describe(Grid.GetJSON(), World);

    static void AssertSame(string before, string after) => Assert.Equal(before.Split('\n'), after.Split('\n'));

    void Check()
    {
        Assert.Empty(_editor.Game.Errors);
        Assert.Empty(Services.View.GetCurrentOverlays());
        var level = _editor.Level;
        foreach (var sections in level.DifficultyLayout!.Select(layout => layout.Sections ?? []))
            CheckLimits(sections);
        var section = _editor.Section;
        for (var x = 0; x < Grid.Collumns; x++)
        for (var y = 0; y < Grid.Rows; y++)
            Check(Grid.GetCell(x, y), section.Data!.Find(cell => (cell.X, cell.Y) == (x, y))!);
        CheckProgram(section);

        var sectionCount = level.GetLayout(Grid.CurrentDifficulty).Sections!.Count;
        Assert.Contains(
            World.FindAll<Text>(),
            text => text.Value == $"Section {Grid.CurrentSection + 1} of {sectionCount}"
        );
        Assert.True(_editor.Find($"SideBar/{(Difficulty)Grid.CurrentDifficulty}").Require<Toggle>().Value);
        Assert.Equal(
            level.BackgroundsForSections![Grid.CurrentSection].SelectedBackground ?? "",
            Grid.GameBackground?.Name ?? ""
        );
    }

    static void CheckLimits(List<SectionData> sections)
    {
        int CountOf(ItemType type) => sections.Sum(section => section.Data!.Count(cell => cell.Type == type));
        Assert.InRange(CountOf(ItemType.Star), 0, GridManager.MAX_STARS);
        Assert.InRange(CountOf(ItemType.Emblem), 0, GridManager.MAX_EMBLEMS);
        Assert.InRange(CountOf(ItemType.EasterEgg), 0, GridManager.MAX_EASTER_EGGS);
        Assert.All(sections, section => Assert.True(section.Data!.Count(cell => cell.Type == ItemType.StartFlag) < 2));
    }

    /// <summary>Checks that a cell shows what its record says, with the same values.</summary>
    void Check(GridCell cell, GridCellData record)
    {
        var isCovered = cell.ParentCell is { } parent && parent != cell;
        var wanted = record.Type switch
        {
            ItemType.None => null,
            ItemType.Item => record.AssetName,
            ItemType.StartFlag => Grid.CurrentCharacter,
            var type => $"{type}",
        };
        Assert.Equal((cell.Name, wanted), (cell.Name, isCovered ? null : cell.Child?.Name));
        Assert.Equal(record.SubType == ItemType.EndFlag, cell.Object.Find("EndFlag") is not null);
        if (isCovered || cell.Child is not { } item)
            return;
        foreach (var part in item.GetAllInChildren<Component>(includeInactive: true))
        foreach (var field in part.GetType().GetFields())
            if (field.IsDefined(typeof(LevelEditorVariable), inherit: false))
                Assert.Equal(
                    (item.Name, field.Name, field.GetValue(part)),
                    (
                        item.Name,
                        field.Name,
                        Convert.ChangeType(
                            record.GetVariable(field.Name)!.Value,
                            field.FieldType,
                            CultureInfo.InvariantCulture
                        )
                    )
                );
    }

    void CheckProgram(SectionData section)
    {
        static (string?, int, bool) Describe(InstructionData slot) => (slot.Instruction, slot.Count, slot.Enabled);
        var shown = World.Require<EditorInstructionBar>().GetAllInstructions();
        Assert.Equal(section.Instructions!.Take(shown.Count).Select(Describe), shown.Select(Describe));
        Assert.Equal(section.AvailableInstructions!.Concat(section.UnavailableInstructions!).Order(), Palette.Order());
    }

    /// <summary>Checks that the level check finds no fault in a saved file that its author can't have made.</summary>
    void CheckFile(string path)
    {
        var level = LevelFile.Read(File.ReadAllText(path), out var problem)!;
        Assert.Equal("", problem);
        Assert.DoesNotContain(LevelRules.Check(level, World.Templates), fault => EditorsFault().IsMatch(fault.Text));
    }

    [GeneratedRegex("cover the grid|columns, but|has no value|can't be the|backgrounds$|\"\"|Default")]
    private static partial Regex EditorsFault();
}
