using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.Tests;

/// <summary>Tells whether two level files play the same, whatever else the editor has written into one of them.</summary>
static class LevelContent
{
    /// <summary>
    /// Returns a level file without the values that no item uses or that its template has anyway, and with the tiles of
    /// all open slots in the palette.
    /// </summary>
    public static string Describe(string text, World world)
    {
        var level = LevelFile.Read(text, out _)!;
        // The editor shows one empty section for a difficulty that has none.
        foreach (var layout in level.DifficultyLayout!)
            layout.Sections ??= [new SectionData()];
        level = level.Complete(GridManager.PlayedCollumns, GridManager.PlayedRows);
        foreach (var section in level.DifficultyLayout!.SelectMany(layout => layout.Sections!))
        {
            var open = section
                .Instructions!.Where(slot => slot.Enabled && slot.Instruction != InstructionManifest.DefaultInstruction)
                .Select(slot => slot.Instruction!);
            section.AvailableInstructions = [.. (section.AvailableInstructions ?? []).Union(open)];
            section.UnavailableInstructions =
            [
                .. (section.UnavailableInstructions ?? []).Except(section.AvailableInstructions),
            ];
            foreach (var cell in section.Data!)
                cell.Variables =
                [
                    .. (cell.Variables ?? [])
                        .Where(value => IsOwn(cell, value, world.Templates))
                        .OrderBy(value => value.Key, StringComparer.Ordinal)
                        .Select(value => new GridCellVariable(value.Key, $"{value.Value}")),
                ];
        }
        level.TutorialDataForSections = null;
        return LevelFile.Write(level);
    }

    static bool IsOwn(GridCellData cell, GridCellVariable value, Templates templates)
    {
        var template =
            cell.Type == ItemType.Item
                ? templates.Find(cell.AssetBundleName!, cell.AssetName!)
                : templates.Find(GridManager.SharedBundle, $"{cell.Type}");
        return template is not null
            && template
                .GetAllInChildren<Component>(includeInactive: true)
                .Exists(part =>
                    part.GetType().GetField(value.Key) is { } field
                    && field.IsDefined(typeof(LevelEditorVariable), inherit: false)
                    && $"{field.GetValue(part)}" != $"{value.Value}"
                );
    }
}
