using System.Globalization;
using System.Reflection;
using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.Core;

/// <summary>
/// What holds for every level, as far as its document shows it. Whether it can be played, only playing it shows. People
/// count columns and rows from 1.
/// </summary>
public sealed class LevelRules
{
    /// <summary>The palette has no room for more.</summary>
    const int MostLoopCounts = 3;

    /// <summary>In a word that is still to be recognised.</summary>
    const int MostSlips = 2;

    static readonly GridManager _grid = new();

    /// <summary>The values that things can be given, and of what kind they are.</summary>
    static readonly ILookup<string, Type> _values = typeof(GridCell)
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

    /// <summary>All that is wrong.</summary>
    /// <param name="level">Its document.</param>
    /// <param name="templates">Everything that levels can hold.</param>
    public static List<LevelProblem> Check(GridData level, Templates templates)
    {
        var rules = new LevelRules(level, templates);
        rules.Check();
        return rules._problems;
    }

    void Add(string text, int? row = null) => _problems.Add(new LevelProblem(text, _difficulty, _section, row));

    void Check()
    {
        MustExist(_level.SelectedPack, _level.SelectedCharacter);
        if (_level.DifficultyLayout is not { Count: 3 } layouts)
        {
            Add("a level has three difficulties");
            return;
        }
        foreach (var difficulty in Enum.GetValues<Difficulty>())
        {
            (_difficulty, _section) = (difficulty, null);
            var sections = layouts[(int)difficulty].Sections ?? [];
            if (sections.Count == 0)
                Add("there is nothing to play");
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

    void MustExist(string? bundle, string? template, int? row = null)
    {
        if (!_templates.Has(bundle ?? "", template ?? ""))
            Add($"there is no \"{template}\" in \"{bundle}\"" + Guess(template ?? ""), row);
    }

    /// <summary>What may have been meant.</summary>
    string Guess(string name)
    {
        var nearest = _templates.Names.Except([name]).MinBy(known => Differences(name, known));
        return nearest is not null && Differences(name, nearest) <= MostSlips ? $"; is it \"{nearest}\"?" : "";
    }

    /// <summary>Letters that are missing, too many or others.</summary>
    static int Differences(string a, string b)
    {
        var row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (var i = 1; i <= a.Length; i++)
        {
            var corner = row[0];
            row[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                var same = corner + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                (corner, row[j]) = (row[j], Math.Min(same, Math.Min(row[j], row[j - 1]) + 1));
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
            MustExist(_level.SelectedPack, scenery[i].SelectedBackground);
            foreach (var item in scenery[i].BackgroundItemData ?? [])
                MustExist(_level.SelectedPack, item.ItemName);
        }
    }

    /// <summary>One too many would take away the first one, wherever in the level it is.</summary>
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
        for (var i = 0; i < _grid.Collumns * _grid.Rows; i++)
        {
            if (cells.ElementAtOrDefault(i) is { } cell && (cell.X, cell.Y) == (i / _grid.Rows, i % _grid.Rows))
                continue;
            Add("its cells aren't those of the grid, column after column from the bottom up");
            return;
        }
        foreach (var cell in cells)
            Check(cell);
        var slots = section.Instructions ?? [];
        if (slots.Count != _grid.Collumns)
        {
            Add($"{_grid.Collumns} columns, but {slots.Count} instructions");
            return;
        }
        CheckWay(cells, slots);
        CheckProgram(section, slots);
        CheckLoops(slots);
    }

    void Check(GridCellData cell)
    {
        if (cell.Type != ItemType.Item)
            return;
        MustExist(cell.AssetBundleName, cell.AssetName, cell.Y);
        foreach (var value in cell.Variables ?? [])
        {
            if (!_values.Contains(value.Key))
                Add($"\"{cell.AssetName}\" has no value \"{value.Key}\"", cell.Y);
            else if (!_values[value.Key].Any(type => Fits(value.Value, type)))
                Add($"\"{value.Value}\" can't be the {value.Key} of \"{cell.AssetName}\"", cell.Y);
        }
    }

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

    /// <summary>A program acts on the hero's column only when he sets out in the first one, and goes to the right.</summary>
    void CheckWay(List<GridCellData> cells, List<InstructionData> slots)
    {
        var starts = cells.FindAll(static cell => cell.Type == ItemType.StartFlag);
        if (starts is not [{ X: 0 }])
            Add("one hero has to start, and in the first column", starts.Find(static cell => cell.X > 0)?.Y ?? 0);
        if (cells.FindLast(static cell => cell.SubType == ItemType.EndFlag) is not { X: > 0 } exit)
        {
            Add("there has to be an exit, to the right of the hero", row: 0);
            return;
        }
        // All slots are played, and nothing may happen to the hero who has arrived.
        for (var x = exit.X; x < slots.Count; x++)
            if (slots[x] is not { Instruction: InstructionManifest.ForwardInstruction, Enabled: false })
                Add($"column {x + 1} isn't before the exit, so it can only hold a closed forward");
    }

    void CheckProgram(SectionData section, List<InstructionData> slots)
    {
        for (var x = 0; x < slots.Count; x++)
        {
            MustBeInstruction(slots[x].Instruction, $"column {x + 1}");
            if (slots[x].Count < 1)
                Add($"column {x + 1} is played {slots[x].Count} times");
        }
        foreach (var name in section.AvailableInstructions ?? [])
            MustBeInstruction(name, "the palette");
        if (!slots.Exists(static slot => slot.Enabled))
            Add("there is nothing for the child to do");
    }

    void MustBeInstruction(string? name, string place)
    {
        if (name is InstructionManifest.DefaultInstruction || !InstructionManifest.AllInstructions.Contains(name))
            Add($"{place} has no instruction but \"{name}\"");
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
        if (counts.Count > MostLoopCounts)
            Add($"loops of {counts.Count} lengths, but the palette has room for {MostLoopCounts}");
    }
}
