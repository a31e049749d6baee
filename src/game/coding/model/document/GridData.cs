using Zorvane.Instructions;

namespace Zorvane.Core.Data;

/// <summary>
/// The contents of a level file. The fields of this class and its nested records are the file's JSON keys, in file
/// order; a list or string that the file omits is null.
/// </summary>
public sealed class GridData
{
    /// <summary>One layout per difficulty, indexed by <see cref="Difficulty"/>.</summary>
    public List<DifficultyLayoutData>? DifficultyLayout;

    /// <summary>Name of the hero's template in the level's bundle.</summary>
    public string? SelectedCharacter;
    public Character CharacterType;

    /// <summary>Name of the level's villain, which selects the music.</summary>
    public string? SelectedEnemy;

    /// <summary>Name of the bundle that holds the level's hero and scenery.</summary>
    public string? SelectedPack;

    /// <summary>One background per section, shared by all difficulties.</summary>
    public List<BackgroundForSectionData>? BackgroundsForSections;
    public bool IsTopDown;
    public bool IsTopDownDistant;
    public bool IsSideOn = true;

    /// <summary>The camera effect that plays when a run fails.</summary>
    public CameraFXType FailedVFX;

    /// <summary>Tutorial hints per section, shared by all difficulties.</summary>
    public List<SectionTutorialData>? TutorialDataForSections;

    public DifficultyLayoutData GetLayout(int difficulty) => DifficultyLayout![difficulty];

    public DifficultyLayoutData GetEasyLayout() => GetLayout((int)Difficulty.Easy);

    public DifficultyLayoutData GetMediumLayout() => GetLayout((int)Difficulty.Medium);

    public DifficultyLayoutData GetHardLayout() => GetLayout((int)Difficulty.Hard);

    /// <summary>Returns a copy whose sections have all cells, in order, and all slots of a grid.</summary>
    public GridData Complete(int collumns, int rows)
    {
        var copy = (GridData)MemberwiseClone();
        copy.DifficultyLayout = DifficultyLayout?.ConvertAll(static layout => layout.Clone());
        foreach (var section in (copy.DifficultyLayout ?? []).SelectMany(static layout => layout.Sections ?? []))
        {
            section.Arrange(collumns, rows);
            var slots = section.Instructions ??= [];
            while (slots.Count < collumns)
                slots.Add(
                    new InstructionData
                    {
                        Instruction = InstructionManifest.DefaultInstruction,
                        Count = 1,
                        Enabled = true,
                    }
                );
        }
        return copy;
    }
}

/// <summary>The sections of a level for one difficulty.</summary>
public sealed class DifficultyLayoutData
{
    public List<SectionData>? Sections;

    public DifficultyLayoutData Clone() => new() { Sections = Sections?.ConvertAll(section => section.Clone()) };
}

/// <summary>One section of a level: its cells, the program that solves it, and the tiles in the palette.</summary>
public sealed class SectionData
{
    /// <summary>The cell records, column by column, each column from the bottom up.</summary>
    public List<GridCellData>? Data;

    /// <summary>The solution, with one instruction per column.</summary>
    public List<InstructionData>? Instructions;
    public List<string>? AvailableInstructions;
    public List<string>? UnavailableInstructions;

    /// <summary>
    /// Sorts <see cref="Data"/> into grid order and adds an empty record for each cell that has none. Records that fit
    /// no cell are kept at the end, so that the editor gets them back if the grid grows again.
    /// </summary>
    /// <returns>The number of records that fit no cell.</returns>
    public int Arrange(int collumns, int rows)
    {
        var records = Data ?? [];
        var cells = new GridCellData?[collumns * rows];
        // If two records name the same cell, the one that is already at that cell's index wins.
        for (var i = 0; i < records.Count && i < cells.Length; i++)
            if ((records[i].X, records[i].Y) == (i / rows, i % rows))
                cells[i] = records[i];
        foreach (var record in records)
            if (record.X >= 0 && record.X < collumns && record.Y >= 0 && record.Y < rows)
                cells[record.X * rows + record.Y] ??= record;
        var unused = records.FindAll(record => Array.IndexOf(cells, record) < 0);
        Data = [.. cells.Select((record, i) => record ?? GridCellData.Empty(i / rows, i % rows)), .. unused];
        return unused.Count;
    }

    public SectionData Clone() =>
        new()
        {
            Data = Data?.ConvertAll(cell => cell.Clone()),
            Instructions = Instructions?.ConvertAll(slot => slot.Clone()),
            AvailableInstructions = AvailableInstructions?.ToList(),
            UnavailableInstructions = UnavailableInstructions?.ToList(),
        };
}

/// <summary>One slot of a program.</summary>
public sealed class InstructionData
{
    public string? Instruction;

    /// <summary>The live instruction while a tile is in this slot of the bar. Not saved.</summary>
    [NonSerialized]
    public IInstruction? InstructionInterface;

    /// <summary>For a loop's end, the number of passes.</summary>
    public int Count;

    /// <summary>True if the player fills this slot; false if it is locked and shows the solution's tile.</summary>
    public bool Enabled;

    public InstructionData Clone() =>
        new()
        {
            Instruction = Instruction,
            Count = Count,
            Enabled = Enabled,
        };
}
