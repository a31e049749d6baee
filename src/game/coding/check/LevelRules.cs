using System.Globalization;
using System.Reflection;
using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.Core;

/// <summary>
/// The rules that can be checked on a level's document without playing it (<see cref="LevelTrial"/> plays it). Messages
/// count columns and rows from 1.
/// </summary>
public sealed class LevelRules
{
    /// <summary>The number of different loop counts that the palette has room for.</summary>
    const int MaxLoopCounts = 3;

    /// <summary>Largest edit distance at which a known name is suggested for a misspelt one.</summary>
    const int MaxEditDistance = 2;

    /// <summary>The types of all variables that a level can set on items, by variable name.</summary>
    static readonly ILookup<string, Type> _variableTypes = typeof(GridCell)
        .Assembly.GetTypes()
        .SelectMany(static type => type.GetFields(BindingFlags.Public | BindingFlags.Instance))
        .Where(static field => field.IsDefined(typeof(LevelEditorVariable)))
        .ToLookup(static field => field.Name, static field => field.FieldType);

    readonly GridData _level;
    readonly Templates _templates;
    readonly List<LevelProblem> _problems = [];
    Difficulty? _difficulty;
    int? _section;

    LevelRules(GridData level, Templates templates) => (_level, _templates) = (level, templates);

    /// <summary>Returns every rule violation in a level.</summary>
    /// <param name="level">The level's document.</param>
    /// <param name="templates">The templates that levels may refer to.</param>
    public static List<LevelProblem> Check(GridData level, Templates templates)
    {
        var rules = new LevelRules(level, templates);
        rules.Check();
        return rules._problems;
    }

    void Add(string text, int? row = null, bool isCosmetic = false) =>
        _problems.Add(new LevelProblem(text, _difficulty, _section, row) { IsCosmetic = isCosmetic });

    void Check()
    {
        MustExist(_level.SelectedPack, _level.SelectedCharacter);
        if (_level.DifficultyLayout is not { Count: 3 } layouts)
        {
            Add("a level must have three difficulties");
            return;
        }
        foreach (var difficulty in Enum.GetValues<Difficulty>())
        {
            (_difficulty, _section) = (difficulty, null);
            var sections = layouts[(int)difficulty].Sections ?? [];
            if (sections.Count == 0)
                Add("there are no sections");
            CheckCollectables(sections);
            for (var i = 0; i < sections.Count; i++)
            {
                _section = i;
                Check(sections[i]);
            }
        }
        (_difficulty, _section) = (null, null);
        CheckScenery(layouts.Max(static layout => layout.Sections?.Count ?? 0));
    }

    void MustExist(string? bundle, string? template, int? row = null, bool isCosmetic = false)
    {
        if (!_templates.Has(bundle ?? "", template ?? ""))
            Add($"there is no \"{template}\" in \"{bundle}\"" + Suggestion(template ?? ""), row, isCosmetic);
    }

    /// <summary>
    /// Returns a message suffix that suggests the most similar template name, or "" if none is close.
    /// </summary>
    string Suggestion(string name)
    {
        var nearest = _templates.Names.Except([name]).MinBy(known => EditDistance(name, known));
        return nearest is not null && EditDistance(name, nearest) <= MaxEditDistance ? $"; is it \"{nearest}\"?" : "";
    }

    /// <summary>Returns the case-insensitive Levenshtein distance between two strings.</summary>
    static int EditDistance(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var diagonal = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                var same = diagonal + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                (diagonal, row[j]) = (row[j], Math.Min(same, Math.Min(row[j], row[j - 1]) + 1));
            }
        }
        return row[^1];
    }

    void CheckScenery(int sections)
    {
        var scenery = _level.BackgroundsForSections ?? [];
        if (scenery.Count != sections)
            Add($"there are {sections} sections, but {scenery.Count} backgrounds");
        for (var i = 0; i < scenery.Count; i++)
        {
            _section = i;
            if (scenery[i].SelectedBackground is { Length: > 0 } backdrop)
                MustExist(_level.SelectedPack, backdrop);
            else
                Add("there is no backdrop");
            foreach (var name in (scenery[i].BackgroundItemData ?? []).Select(static item => item.ItemName ?? ""))
                MustExist(GridManager.BundleOf(_templates, _level.SelectedPack ?? "", name), name, isCosmetic: true);
        }
    }

    /// <summary>
    /// Checks the per-level limits. The grid would remove the first collectable if there were too many.
    /// </summary>
    void CheckCollectables(List<SectionData> sections)
    {
        void AtMost(int limit, ItemType type, string name)
        {
            var count = sections.Sum(section => section.Data?.Count(cell => cell.Type == type) ?? 0);
            if (count > limit)
                Add($"{count} {name}, but a level can have only {limit}");
        }

        AtMost(GridManager.MAX_STARS, ItemType.Star, "stars");
        AtMost(GridManager.MAX_EMBLEMS, ItemType.Emblem, "emblems");
        AtMost(GridManager.MAX_EASTER_EGGS, ItemType.EasterEgg, "eggs");
    }

    void Check(SectionData section)
    {
        var cells = section.Data ?? [];
        for (var i = 0; i < GridManager.PlayedCollumns * GridManager.PlayedRows; i++)
        {
            if (
                cells.ElementAtOrDefault(i) is { } cell
                && (cell.X, cell.Y) == (i / GridManager.PlayedRows, i % GridManager.PlayedRows)
            )
                continue;
            Add("the cells must cover the grid, column by column from the bottom up");
            return;
        }
        foreach (var cell in cells)
            Check(cell);
        var slots = section.Instructions ?? [];
        if (slots.Count != GridManager.PlayedCollumns)
        {
            Add($"{GridManager.PlayedCollumns} columns, but {slots.Count} instructions");
            return;
        }
        CheckStartAndExit(cells, slots);
        CheckProgram(section, slots);
        CheckLoops(slots);
    }

    void Check(GridCellData cell)
    {
        if (cell.Type == ItemType.Item)
            MustExist(
                GridManager.BundleOf(_templates, cell.AssetBundleName ?? "", cell.AssetName ?? ""),
                cell.AssetName,
                cell.Y
            );
        var name = NameOf(cell);
        foreach (var value in cell.Variables ?? [])
        {
            if (!_variableTypes.Contains(value.Key))
                Add($"\"{name}\" has no value \"{value.Key}\"", cell.Y);
            else if (!_variableTypes[value.Key].Any(type => Fits(value.Value, type)))
                Add($"\"{value.Value}\" can't be the {value.Key} of \"{name}\"", cell.Y);
        }
    }

    /// <summary>Returns the name of a cell's content for messages.</summary>
    static string? NameOf(GridCellData cell) => cell.Type == ItemType.Item ? cell.AssetName : cell.Type.ToString();

    static bool Fits(object value, Type type)
    {
        try
        {
            Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
            return type == typeof(string) == value is string;
        }
        catch (Exception failure) when (failure is InvalidCastException or FormatException or OverflowException)
        {
            return false;
        }
    }

    /// <summary>
    /// Checks the start and the exit. Slots line up with the hero's column only if the hero starts in the first column
    /// and moves right.
    /// </summary>
    void CheckStartAndExit(List<GridCellData> cells, List<InstructionData> slots)
    {
        var starts = cells.FindAll(static cell => cell.Type == ItemType.StartFlag);
        if (starts is not [{ X: 0 }])
            Add("there must be exactly one hero, in the first column", starts.Find(static cell => cell.X > 0)?.Y ?? 0);
        if (cells.FindLast(static cell => cell.SubType == ItemType.EndFlag) is not { X: > 0 } exit)
        {
            Add("there must be an exit to the right of the hero", row: 0);
            return;
        }
        // Every slot is played, so the slots from the exit on must not affect the hero.
        var exitSlot = SlotAtColumn(slots, exit.X);
        if (exitSlot > slots.Count)
            Add($"the program is too short to reach column {exit.X + 1}: grow, shrink and clone don't step forward");
        for (var x = exitSlot; x < slots.Count; x++)
            if (slots[x] is not { Instruction: InstructionManifest.ForwardInstruction, Enabled: false })
                Add($"column {x + 1} is at or after the exit, so its slot must be a closed Forward");
    }

    /// <summary>Returns the index of the slot that is played when a program has brought the hero to a column.</summary>
    internal static int SlotAtColumn(List<InstructionData> slots, int column)
    {
        var slot = 0;
        for (var x = 0; x < column; slot++)
            if (!StaysPut(slots, slot))
                x++;
        return slot;
    }

    /// <summary>Returns true for a slot after which the hero is still in the same column.</summary>
    internal static bool StaysPut(List<InstructionData> slots, int slot) =>
        slots.ElementAtOrDefault(slot)?.Instruction
            is InstructionManifest.GrowInstruction
                or InstructionManifest.ShrinkInstruction
                or InstructionManifest.CloneInstruction
        // No tile steps forward from a loop's last slot: the loop's end makes that step.
        && slots.ElementAtOrDefault(slot + 1)?.Instruction != InstructionManifest.LoopEndInstruction;

    void CheckProgram(SectionData section, List<InstructionData> slots)
    {
        for (var x = 0; x < slots.Count; x++)
        {
            if (slots[x].Instruction == InstructionManifest.DefaultInstruction)
                Add($"the slot of column {x + 1} is empty");
            else
                MustBeInstruction(slots[x].Instruction, $"column {x + 1}");
            if (slots[x].Count < 1)
                Add($"column {x + 1} is played {slots[x].Count} times, but the minimum is 1");
        }
        foreach (var name in section.AvailableInstructions ?? [])
            MustBeInstruction(name, "the palette");
        if (!slots.Exists(static slot => slot.Enabled))
            Add("no slot is open, so there is nothing for the child to do");
    }

    void MustBeInstruction(string? name, string location)
    {
        if (name is InstructionManifest.DefaultInstruction || !InstructionManifest.AllInstructions.Contains(name))
            Add($"{location} has \"{name}\", which is not an instruction");
    }

    void CheckLoops(List<InstructionData> slots)
    {
        int? start = null;
        var counts = new HashSet<int>();
        for (var x = 0; x < slots.Count; x++)
        {
            if (slots[x].Instruction == InstructionManifest.LoopStartInstruction)
            {
                if (start is not null)
                    Add($"the loop in column {x + 1} begins inside another one");
                start = x;
            }
            else if (slots[x].Instruction == InstructionManifest.LoopEndInstruction)
            {
                if (start is null)
                    Add($"the loop that ends in column {x + 1} has no beginning");
                else if (x - start < 2)
                    Add($"the loop that ends in column {x + 1} has nothing in it");
                start = null;
                counts.Add(slots[x].Count);
            }
        }
        if (start is not null)
            Add($"the loop in column {start + 1} has no end");
        if (counts.Count > MaxLoopCounts)
            Add($"{counts.Count} different loop counts, but the palette has room for {MaxLoopCounts}");
    }
}
