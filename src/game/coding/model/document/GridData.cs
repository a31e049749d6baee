using Zorvane.Instructions;

namespace Zorvane.Core.Data;

/// <summary>
/// A level as it lies in its file. The fields of these records are the keys of the file, in their order; what a file
/// leaves out is null.
/// </summary>
public sealed class GridData
{
    /// <summary>By <see cref="Difficulty"/>.</summary>
    public List<DifficultyLayoutData>? DifficultyLayout;

    /// <summary>The hero's template in the level's bundle.</summary>
    public string? SelectedCharacter;
    public Character CharacterType;

    /// <summary>The villain, who brings his own music.</summary>
    public string? SelectedEnemy;

    /// <summary>The bundle with the level's hero and scenery.</summary>
    public string? SelectedPack;

    /// <summary>By section, for all difficulties.</summary>
    public List<BackgroundForSectionData>? BackgroundsForSections;
    public bool IsTopDown;
    public bool IsTopDownDistant;
    public bool IsSideOn = true;

    /// <summary>Shown when the level fails.</summary>
    public CameraFXType FailedVFX;

    /// <summary>By section, for all difficulties.</summary>
    public List<SectionTutorialData>? TutorialDataForSections;

    public DifficultyLayoutData GetLayout(int difficulty) => DifficultyLayout![difficulty];

    public DifficultyLayoutData GetEasyLayout() => GetLayout((int)Difficulty.Easy);

    public DifficultyLayoutData GetMediumLayout() => GetLayout((int)Difficulty.Medium);

    public DifficultyLayoutData GetHardLayout() => GetLayout((int)Difficulty.Hard);
}

/// <summary>The stages of a level in one difficulty.</summary>
public sealed class DifficultyLayoutData
{
    public List<SectionData>? Sections;

    public DifficultyLayoutData Clone() => new() { Sections = Sections?.ConvertAll(section => section.Clone()) };
}

/// <summary>One stage: its grid, the program that solves it, and the tiles to choose from.</summary>
public sealed class SectionData
{
    /// <summary>Column after column, each from the bottom up.</summary>
    public List<GridCellData>? Data;

    /// <summary>The solution, an instruction for each column.</summary>
    public List<InstructionData>? Instructions;
    public List<string>? AvailableInstructions;
    public List<string>? UnavailableInstructions;

    /// <summary>
    /// Gives each cell of a grid its record, in their order, new ones where there are none. Records that no cell takes are
    /// kept behind them: the author may want them back when the grid has grown again.
    /// </summary>
    /// <returns>How many no cell takes.</returns>
    public int Arrange(int collumns, int rows)
    {
        var records = Data ?? [];
        var cells = new GridCellData?[collumns * rows];
        // A record in its place goes before one that claims the place from elsewhere.
        for (var i = 0; i < records.Count && i < cells.Length; i++)
            if ((records[i].X, records[i].Y) == (i / rows, i % rows))
                cells[i] = records[i];
        foreach (var record in records)
            if (record.X >= 0 && record.X < collumns && record.Y >= 0 && record.Y < rows)
                cells[record.X * rows + record.Y] ??= record;
        var left = records.FindAll(record => Array.IndexOf(cells, record) < 0);
        Data = [.. cells.Select((record, i) => record ?? GridCellData.Empty(i / rows, i % rows)), .. left];
        return left.Count;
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

/// <summary>One place of a program.</summary>
public sealed class InstructionData
{
    public string? Instruction;

    /// <summary>The tile itself, while a program bar holds it.</summary>
    [NonSerialized]
    public IInstruction? InstructionInterface;

    /// <summary>How often a loop that ends here runs.</summary>
    public int Count;

    /// <summary>The child fills it; else it is locked and shows the solution.</summary>
    public bool Enabled;

    public InstructionData Clone() =>
        new()
        {
            Instruction = Instruction,
            Count = Count,
            Enabled = Enabled,
        };
}
