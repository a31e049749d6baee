using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Engine;
using Zorvane;
using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.Instructions;
using Character = Zorvane.Core.Data.Character;

namespace Bake.Levels;

/// <summary>
/// Reads a level as people write it: its settings, then for each section the map with the programs below its columns.
/// Goes on after a mistake, so that all of them are told at once.
/// </summary>
sealed partial class LevelReader(Letters common, Templates templates, Action<int, string> complain)
{
    const string White = "#FFFFFF";

    static readonly GridManager _grid = new();

    readonly Letters _letters = new(common);
    readonly GridData _level = new()
    {
        DifficultyLayout = [.. Enum.GetValues<Difficulty>().Select(_ => new DifficultyLayoutData { Sections = [] })],
        SelectedEnemy = "",
        BackgroundsForSections = [],
        TutorialDataForSections = [],
    };

    /// <summary>The rows of the map that is being read, the top one first.</summary>
    List<Row> _map = [];

    /// <summary>Has a program, so that the next row begins another one.</summary>
    bool _isMapUsed;

    /// <summary>Where in the text a section of a difficulty stands.</summary>
    readonly Dictionary<(Difficulty, int), (List<Row> Map, int Program)> _places = [];

    /// <summary>The lines with which the sections begin.</summary>
    readonly List<int> _sectionLines = [];

    int _line;

    /// <summary>Lines that say nothing of use.</summary>
    readonly HashSet<int> _misread = [];

    /// <summary>Difficulties share maps, and things stand in several cells.</summary>
    readonly HashSet<(int, string)> _told = [];

    /// <summary>A row of a map, and at which letter of its line each column begins.</summary>
    sealed record Row(int Line, string Cells, List<int> Columns);

    /// <summary>Null when something is wrong.</summary>
    public GridData? Read(string text)
    {
        foreach (var (number, line) in MapText.Lines(text))
        {
            _line = number;
            try
            {
                ReadLine(line);
            }
            catch (InvalidDataException mistake)
            {
                Complain(mistake.Message);
            }
        }
        if (_level.SelectedPack is null)
            Complain(1, "the level needs a line such as \"world: meadow\"");
        if (_level.SelectedCharacter is null)
            Complain(1, "the level needs a line such as \"hero: Rennic\"");
        var problems = LevelRules.Check(_level, templates).FindAll(IsCertain);
        foreach (var problem in problems)
            Tell(LineOf(problem), Say(problem));
        return problems.Count == 0 && _misread.Count == 0 ? _level : null;
    }

    /// <summary>The line says which section is meant.</summary>
    static string Say(LevelProblem problem) => problem.Section is null ? problem.ToString() : problem.Text;

    void Complain(string mistake) => Complain(_line, mistake);

    void Complain(int line, string mistake)
    {
        _misread.Add(line);
        Tell(line, mistake);
    }

    void Tell(int line, string mistake)
    {
        if (_told.Add((line, mistake)))
            complain(line, mistake);
    }

    /// <summary>What follows from a line that couldn't be read is no problem of its own.</summary>
    bool IsCertain(LevelProblem problem) =>
        _misread.Count == 0
        || LevelWorld.Names.Contains(_level.SelectedPack)
            && problem is { Difficulty: { } difficulty, Section: { } section }
            && _places[(difficulty, section)] is var place
            && !_misread.Contains(place.Program)
            && !place.Map.Exists(row => _misread.Contains(row.Line));

    /// <summary>That of the program, unless a row of the map is meant; the first for the level as a whole.</summary>
    int LineOf(LevelProblem problem)
    {
        if (problem.Section is not { } section)
            return 1;
        if (problem.Difficulty is not { } difficulty)
            return _sectionLines.ElementAtOrDefault(section);
        var (map, program) = _places[(difficulty, section)];
        return problem.Row is { } row ? map[^(row + 1)].Line : program;
    }

    void ReadLine(string line)
    {
        if (line.Contains('\t'))
            throw new InvalidDataException("a tab is as wide as everybody likes: use blanks");
        if (line[0] == ' ')
        {
            ReadRow(line);
            return;
        }
        var (name, value) = MapText.Pair(line);
        switch (name.Length > 1 ? name.ToLowerInvariant() : name)
        {
            case "world":
                _level.SelectedPack = value;
                if (!LevelWorld.Names.Contains(value))
                    throw new InvalidDataException($"the worlds are {string.Join(", ", LevelWorld.Names)}");
                break;
            case "hero":
                _level.SelectedCharacter = value;
                if (!Enum.TryParse(value, out _level.CharacterType))
                    throw new InvalidDataException($"the heroes are {string.Join(", ", Enum.GetNames<Character>())}");
                break;
            case "section":
                ReadSection(value);
                break;
            case "easy" or "medium" or "hard":
                ReadProgram(Enum.Parse<Difficulty>(name, ignoreCase: true), line);
                break;
            case { Length: > 1 }:
                throw new InvalidDataException(
                    $"\"{name}\" is neither a letter nor world, hero, section, easy, medium or hard"
                );
            default:
                _letters.Add(name, value);
                break;
        }
    }

    /// <param name="scenery">
    /// The background, perhaps with the light that lies on it, and what stands there: "MeadowEvening #FFD9C0, Tree 2.5".
    /// </param>
    void ReadSection(string scenery)
    {
        (_map, _isMapUsed) = ([], false);
        _sectionLines.Add(_line);
        var section = new BackgroundForSectionData { LightingColor = White, BackgroundItemData = [] };
        _level.BackgroundsForSections!.Add(section);
        _level.TutorialDataForSections!.Add(new SectionTutorialData { HelpData = [] });

        var names = scenery.Split(',', StringSplitOptions.TrimEntries);
        if (names[0].Split(' ', 2) is [var background, var light])
        {
            if (!Light().IsMatch(light))
                throw new InvalidDataException($"\"{light}\" is no light such as {White}; or is a comma missing?");
            (names[0], section.LightingColor) = (background, light);
        }
        section.SelectedBackground = names[0];
        section.BackgroundItemData.AddRange(names.Skip(1).Select(Decoration));
    }

    [GeneratedRegex("^#[0-9A-F]{6}$")]
    private static partial Regex Light();

    /// <summary>Its name, its column, and how many cells it stands behind the field.</summary>
    static BackgroundItemPlacementData Decoration(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        float Number(int i) =>
            float.TryParse(words.ElementAtOrDefault(i) ?? "0", CultureInfo.InvariantCulture, out var number)
                ? number
                : throw new InvalidDataException($"\"{words[i]}\" is no place for {words[0]}");

        if (words.Length is < 2 or > 3)
            throw new InvalidDataException($"\"{text}\" is no decoration such as \"Tree 2.5\"");
        var onGround = new Vector3(_grid.StartX - _grid.CellHeight / 2, _grid.StartY + _grid.CellHeight, 0);
        return new BackgroundItemPlacementData
        {
            ItemName = words[0],
            ItemPosition = onGround + new Vector3(Number(1), 0, Number(2)) * _grid.CellHeight,
        };
    }

    void ReadRow(string line)
    {
        if (_isMapUsed)
            (_map, _isMapUsed) = ([], false);
        var words = MapText.Word().Matches(line);
        var row = new Row(_line, string.Concat(words), [.. words.Select(word => word.Index)]);
        _map.Add(row);
        if (row.Cells.Length != _grid.Collumns || words.Count != _grid.Collumns)
            throw new InvalidDataException(
                $"a row has {_grid.Collumns} letters with blanks between them, and this one {words.Count}"
            );
        if (!row.Columns.SequenceEqual(_map[0].Columns))
            throw new InvalidDataException("its letters don't stand below those of the first row");
        if (row.Cells.FirstOrDefault(letter => _letters[letter] is null) is not '\0' and var unknown)
            throw new InvalidDataException($"'{unknown}' stands for nothing");
    }

    void ReadProgram(Difficulty difficulty, string line)
    {
        var sections = _level.DifficultyLayout![(int)difficulty].Sections!;
        if (_sectionLines.Count == 0)
            throw new InvalidDataException(
                "before the first map there has to be a line such as \"section: MeadowDay\""
            );
        if (sections.Count >= _sectionLines.Count)
            throw new InvalidDataException($"this section has a program for {difficulty} already");
        if (sections.Count < _sectionLines.Count - 1)
            throw new InvalidDataException($"the section before this one has no program for {difficulty}");
        _isMapUsed = true;
        _places[(difficulty, sections.Count)] = (_map, _line);
        if (_map.Count != _grid.Rows)
            Complain(
                _map is [var first, ..] ? first.Line : _line,
                $"a map has {_grid.Rows} rows, and this one {_map.Count}"
            );
        if (_map.Count != _grid.Rows || _map.Exists(row => _misread.Contains(row.Line)))
        {
            sections.Add(new SectionData());
            return;
        }
        var section = new SectionData
        {
            Data = Cells(),
            Instructions = [],
            AvailableInstructions = [],
            UnavailableInstructions = [],
        };
        sections.Add(section);

        var slots = new InstructionData?[_grid.Collumns];
        foreach (var word in MapText.Word().Matches(line).Skip(1))
        {
            var name = word.Value.TrimStart('+');
            var isOpen = name == name.ToUpperInvariant();
            if (name == "")
                Complain("a \"+\" has to touch its instruction");
            else if (LevelWords.Read(name) is not { } instruction)
                Complain($"\"{name}\" is no instruction. There are: {LevelWords.List}");
            else if (!isOpen && name != name.ToLowerInvariant())
                Complain(
                    $"\"{name}\" has to be {name.ToUpperInvariant()}, for the child to find, or {name.ToLowerInvariant()}"
                );
            else if (word.Value[0] == '+')
                section.AvailableInstructions.Add(instruction.Instruction);
            else if (_map[0].Columns.IndexOf(word.Index) is >= 0 and var x)
                slots[x] = Slot(instruction, isOpen);
            else
                throw new InvalidDataException($"\"{name}\" doesn't stand below a column of the map");
        }
        // Nobody has to write what comes after the exit: it is closed, and does nothing.
        var exit = section.Data.FindLast(static cell => cell.SubType == ItemType.EndFlag)?.X ?? 0;
        for (var x = exit; x < slots.Length; x++)
            slots[x] ??= Slot((InstructionManifest.ForwardInstruction, 1), isOpen: false);
        if (Array.IndexOf(slots, null) is >= 0 and var missing && !_misread.Contains(_line))
            Complain($"there is no instruction below column {missing + 1}");
        section.Instructions.AddRange(slots.OfType<InstructionData>());
    }

    static InstructionData Slot((string Instruction, int Count) instruction, bool isOpen) =>
        new()
        {
            Instruction = instruction.Instruction,
            Count = instruction.Count,
            Enabled = isOpen,
        };

    List<GridCellData> Cells()
    {
        var cells = new List<GridCellData>();
        for (var x = 0; x < _grid.Collumns; x++)
        for (var y = 0; y < _grid.Rows; y++)
            cells.Add(Cell(x, y, _map[^(y + 1)].Cells[x]));
        return cells;
    }

    GridCellData Cell(int x, int y, char letter)
    {
        var thing = _letters[letter]!;
        // A world can have its own look of what there is everywhere.
        var world = _level.SelectedPack ?? "";
        return new GridCellData
        {
            X = x,
            Y = y,
            AssetBundleName =
                thing.Name == "" ? ""
                : templates.Has(world, thing.Name) ? world
                : GridManager.SharedBundle,
            AssetName = thing.Name,
            Type = thing.Type,
            SubType = thing.SubType,
            Variables = thing.Values,
        };
    }
}
