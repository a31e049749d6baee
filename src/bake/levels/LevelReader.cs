/*
 * Turns the text of one level into a GridData, line by line. Read passes each line to ReadLine,
 * which takes an indented line as a map row and any other as a "name: value" setting, section
 * header, program or letter definition. Rows collect in _map until a program below them turns them
 * into a SectionData; programs that follow without rows between share that map. Definitions act
 * from their line on, so letters must precede the rows that use them, and the world the programs
 * whose templates it overrides. LevelRules checks the result last. State is never reset, so an
 * instance serves for one Read.
 */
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
/// Parses a level's text: its settings, then each section's map with the programs written under its columns. Continues
/// after an error, so that all errors are reported in one run.
/// </summary>
sealed partial class LevelReader(Legend common, Templates templates, Action<int, string> report)
{
    /// <summary>
    /// Light colour of a section whose header gives none.
    /// </summary>
    const string White = "#FFFFFF";

    static readonly GridManager _grid = new();

    /// <summary>
    /// A copy, so that letters defined in this level don't reach the pack's legend and with it
    /// other levels.
    /// </summary>
    readonly Legend _legend = new(common);
    /// <summary>
    /// ReadProgram indexes the layouts by the number of the difficulty, so they have to stay in the
    /// order of the enum's values. SelectedPack is not set here, which is how Read notices that no
    /// world was given.
    /// </summary>
    readonly GridData _level = new()
    {
        DifficultyLayout = [.. Enum.GetValues<Difficulty>().Select(_ => new DifficultyLayoutData { Sections = [] })],
        SelectedEnemy = "",
        BackgroundsForSections = [],
        TutorialDataForSections = [],
    };

    /// <summary>The rows of the current map, top row first.</summary>
    List<Row> _map = [];

    /// <summary>True once a program has followed the current map. The next row then starts a new map.</summary>
    bool _isMapUsed;

    /// <summary>The map rows and the program's line number for each difficulty and section.</summary>
    readonly Dictionary<(Difficulty, int), (List<Row> Map, int Program)> _sourceLines = [];

    /// <summary>The line number of each "section:" line.</summary>
    readonly List<int> _sectionLines = [];

    /// <summary>
    /// The line being read, at which errors are reported by default. After the loop in Read it
    /// stays at the last line, so later checks name their line themselves.
    /// </summary>
    int _line;
    /// <summary>
    /// Set even by a hero line with an unknown name, so that such a line isn't also reported as
    /// missing. SelectedCharacter can't tell this, because an actor line sets it too.
    /// </summary>
    bool _hasHero;

    /// <summary>Numbers of the lines that failed to parse.</summary>
    readonly HashSet<int> _badLines = [];

    /// <summary>
    /// Errors already reported. Difficulties share maps and items fill several cells, so errors repeat.
    /// </summary>
    readonly HashSet<(int, string)> _reported = [];

    /// <summary>A map row: its line number, its letters, and the character index of each letter in the line.</summary>
    sealed record Row(int Line, string Cells, List<int> Columns);

    /// <summary>Returns the parsed level, or null if the text has errors or the level breaks a rule.</summary>
    public GridData? Read(string text)
    {
        foreach (var (number, line) in MapText.Lines(text))
        {
            _line = number;
            // An exception gives up the rest of its line only. What the line stored before it
            // threw remains, and the methods below rely on that to keep sections and rows counted
            // correctly.
            try
            {
                ReadLine(line);
            }
            catch (InvalidDataException error)
            {
                ReportParseError(error.Message);
            }
        }
        if (_level.SelectedPack is null)
            ReportParseError(1, "the level needs a line such as \"world: meadow\"");
        if (!_hasHero)
            ReportParseError(1, "the level needs a line such as \"hero: Rennic\"");
        // The rules are checked even after parse errors, to report as much as possible in one run.
        // Problems that could merely follow from those errors are filtered out.
        var problems = LevelRules.Check(_level, templates).FindAll(IsIndependent);
        foreach (var problem in problems)
            ReportOnce(LineOf(problem), Describe(problem));
        return problems.Count == 0 && _badLines.Count == 0 ? _level : null;
    }

    /// <summary>Returns a problem's message, without the section if the line number already identifies it.</summary>
    static string Describe(LevelProblem problem) => problem.Section is null ? problem.ToString() : problem.Text;

    void ReportParseError(string error) => ReportParseError(_line, error);

    /// <summary>
    /// Besides reporting, this marks the line as bad. That keeps Read from returning the level,
    /// stops ReadProgram from using a map with a bad row, and makes IsIndependent drop rule
    /// problems that depend on the line.
    /// </summary>
    void ReportParseError(int line, string error)
    {
        _badLines.Add(line);
        ReportOnce(line, error);
    }

    void ReportOnce(int line, string error)
    {
        if (_reported.Add((line, error)))
            report(line, error);
    }

    /// <summary>Returns false for a broken rule that may only be the result of an earlier parse error.</summary>
    bool IsIndependent(LevelProblem problem) =>
        _badLines.Count == 0
        || LevelWorld.Names.Contains(_level.SelectedPack)
            && problem is { Difficulty: { } difficulty, Section: { } section }
            && _sourceLines[(difficulty, section)] is var lines
            && !_badLines.Contains(lines.Program)
            && !lines.Map.Exists(row => _badLines.Contains(row.Line));

    /// <summary>
    /// Returns the line to report a problem at: its map row, else its program, else its section's header, else line 1.
    /// </summary>
    int LineOf(LevelProblem problem)
    {
        if (problem.Section is not { } section)
            return 1;
        if (problem.Difficulty is not { } difficulty)
            return _sectionLines.ElementAtOrDefault(section);
        // The entry exists for every program that added a section, as ReadProgram stores it under
        // the index that the section gets.
        var (map, program) = _sourceLines[(difficulty, section)];
        // Rows of the grid count from the bottom, but the map lists the top one first: row 0 is
        // map[^1], the last line, and row 2 is map[^3]. A map with too few rows doesn't get here,
        // because its error makes IsIndependent drop the problem.
        return problem.Row is { } row ? map[^(row + 1)].Line : program;
    }

    void ReadLine(string line)
    {
        if (line.Contains('\t'))
            throw new InvalidDataException("tabs make columns ambiguous: use spaces");
        // Needs a line that is not empty. Only the leading space tells a row from a setting.
        if (line[0] == ' ')
        {
            ReadRow(line);
            return;
        }
        var (name, value) = MapText.Pair(line);
        // Longer names are matched in any case, but a single letter keeps its own, since 'a' and
        // 'A' can mean different things in the legend.
        switch (name.Length > 1 ? name.ToLowerInvariant() : name)
        {
            case "world":
                // Stored before it is checked, so that an unknown world isn't reported as missing
                // too. IsIndependent then finds the unknown name and drops all rule problems.
                _level.SelectedPack = value;
                if (!LevelWorld.Names.Contains(value))
                    throw new InvalidDataException($"the worlds are {string.Join(", ", LevelWorld.Names)}");
                break;
            case "hero":
                // An actor line wins over the hero's name wherever it stands: this keeps an
                // earlier one, and a later one overwrites the value.
                _level.SelectedCharacter ??= value;
                _hasHero = true;
                if (!Enum.TryParse(value, out _level.CharacterType))
                    throw new InvalidDataException($"the heroes are {string.Join(", ", Enum.GetNames<Character>())}");
                break;
            case "actor":
                _level.SelectedCharacter = value;
                break;
            case "rival":
                if (!Rival.Names.Concat(Rival.Finales).Contains(value))
                    throw new InvalidDataException(
                        $"the rivals are {string.Join(", ", Rival.Names.Concat(Rival.Finales))}"
                    );
                _level.SelectedEnemy = value;
                break;
            case "failure":
                _level.FailedVFX = value switch
                {
                    "none" => CameraFXType.None,
                    "glitch" => CameraFXType.Glitch,
                    _ => throw new InvalidDataException("the failure effects are none, glitch"),
                };
                break;
            case "view":
                // All three flags are set together, so exactly one is true even if an earlier view
                // line chose another.
                if (value is not ("side" or "top" or "distant"))
                    throw new InvalidDataException("the views are side, top, distant");
                (_level.IsSideOn, _level.IsTopDown, _level.IsTopDownDistant) = (
                    value == "side",
                    value == "top",
                    value == "distant"
                );
                break;
            case "section":
                ReadSection(value);
                break;
            case "easy" or "medium" or "hard":
                // Gets the whole line instead of the value, because instructions are matched to
                // map columns by their character index in the line.
                ReadProgram(Enum.Parse<Difficulty>(name, ignoreCase: true), line);
                break;
            case { Length: > 1 }:
                throw new InvalidDataException(
                    $"\"{name}\" is neither a letter nor world, hero, actor, rival, failure, view, section, easy, medium or hard"
                );
            // Names of one character arrive here, and also an empty one, which the legend rejects.
            default:
                _legend.Add(name, value);
                break;
        }
    }

    /// <param name="scenery">
    /// The background, an optional light colour, and the decorations: "MeadowEvening #FFD9C0, Tree 2.5".
    /// </param>
    void ReadSection(string scenery)
    {
        (_map, _isMapUsed) = ([], false);
        // The header's line, background and tutorial are added before anything can throw. A faulty
        // header thus still counts as a section, and the indices of later ones stay right.
        _sectionLines.Add(_line);
        var section = new BackgroundForSectionData { LightingColor = White, BackgroundItemData = [] };
        _level.BackgroundsForSections!.Add(section);
        _level.TutorialDataForSections!.Add(new SectionTutorialData { HelpData = [] });

        var names = scenery.Split(',', StringSplitOptions.TrimEntries);
        // Without a space there is no light and white remains. If a comma is missing, as in
        // "MeadowDay Tree 2.5", the light becomes "Tree 2.5" and fails the test below, hence the
        // hint in the message.
        if (names[0].Split(' ', 2) is [var background, var light])
        {
            if (!Light().IsMatch(light))
                throw new InvalidDataException(
                    $"\"{light}\" is not a light colour such as {White}; or is a comma missing?"
                );
            (names[0], section.LightingColor) = (background, light);
        }
        section.SelectedBackground = names[0];
        section.BackgroundItemData.AddRange(names.Skip(1).Select(Decoration));
    }

    [GeneratedRegex("^#[0-9A-F]{6}$")]
    private static partial Regex Light();

    /// <summary>
    /// Parses a decoration: its name, its column, and optionally its distance behind the grid and its height above the
    /// ground, in cells.
    /// </summary>
    static BackgroundItemPlacementData Decoration(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        // A position that is left out counts as 0. Call this only after the word count is checked,
        // since its error message reads words[0].
        float Number(int i) =>
            float.TryParse(words.ElementAtOrDefault(i) ?? "0", CultureInfo.InvariantCulture, out var number)
                ? number
                : throw new InvalidDataException($"\"{words[i]}\" is not a position for {words[0]}");

        if (words.Length is < 2 or > 4)
            throw new InvalidDataException($"\"{text}\" is not a decoration such as \"Tree 2.5\"");
        // Half a cell is taken off so that column 1 lies half a cell right of StartX. The text
        // gives distance before height, but height is y and distance is z: "Tree 2.5 1 3" is 3
        // cells above the ground and 1 behind the grid.
        var onGround = new Vector3(_grid.StartX - _grid.CellHeight / 2, _grid.StartY + _grid.CellHeight, 0);
        return new BackgroundItemPlacementData
        {
            ItemName = words[0],
            ItemPosition = onGround + new Vector3(Number(1), Number(3), Number(2)) * _grid.CellHeight,
        };
    }

    void ReadRow(string line)
    {
        // Starts a new list instead of clearing the old one, which _sourceLines still refers to.
        if (_isMapUsed)
            (_map, _isMapUsed) = ([], false);
        var words = MapText.Word().Matches(line);
        var row = new Row(_line, string.Concat(words), [.. words.Select(word => word.Index)]);
        // Added before the checks, so that a faulty row still counts towards the map's height and
        // ReadProgram can recognize it by its line number.
        _map.Add(row);
        // Both counts are needed: "AB" in place of "A" keeps the number of words but adds a
        // letter, while "AB" in place of "A B" keeps the letters but loses a word.
        if (row.Cells.Length != _grid.Collumns || words.Count != _grid.Collumns)
            throw new InvalidDataException(
                $"a row has {_grid.Collumns} letters separated by spaces, but this one has {words.Count}"
            );
        // ReadProgram looks up columns in the first row only, so the other rows have to match it
        // exactly.
        if (!row.Columns.SequenceEqual(_map[0].Columns))
            throw new InvalidDataException("this row's letters are not directly below those of the first row");
        if (row.Cells.FirstOrDefault(letter => _legend[letter] is null) is not '\0' and var unknown)
            throw new InvalidDataException($"'{unknown}' stands for nothing");
    }

    void ReadProgram(Difficulty difficulty, string line)
    {
        var sections = _level.DifficultyLayout![(int)difficulty].Sections!;
        if (_sectionLines.Count == 0)
            throw new InvalidDataException(
                "before the first map there has to be a line such as \"section: MeadowDay\""
            );
        // The number of programs so far is the index of the next section. Below the third header a
        // difficulty must have exactly 2: with 3 it has this section's already, and with 1 it
        // skipped the previous one.
        if (sections.Count >= _sectionLines.Count)
            throw new InvalidDataException($"this section has a program for {difficulty} already");
        if (sections.Count < _sectionLines.Count - 1)
            throw new InvalidDataException($"the section before this one has no program for {difficulty}");
        _isMapUsed = true;
        // Stored before the map is checked, so that LineOf and IsIndependent find an entry for
        // placeholder sections as well.
        _sourceLines[(difficulty, sections.Count)] = (_map, _line);
        // Reported without throwing, because a section still has to be added below. Difficulties
        // that share the map repeat this error at the same line, and ReportOnce drops the repeats.
        if (_map.Count != _grid.Rows)
            ReportParseError(
                _map is [var first, ..] ? first.Line : _line,
                $"a map has {_grid.Rows} rows, but this one has {_map.Count}"
            );
        if (_map.Count != _grid.Rows || _map.Exists(row => _badLines.Contains(row.Line)))
        {
            // An empty placeholder keeps the count in step. Otherwise the next section's program
            // would be rejected for a gap that isn't there.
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
        // Added before the instructions are read, since a misplaced one throws and the section
        // must count nevertheless.
        sections.Add(section);

        var slots = new InstructionData?[_grid.Collumns];
        // Skips the difficulty's name. Most mistakes are reported without throwing, so that the
        // remaining words are checked too.
        foreach (var word in MapText.Word().Matches(line).Skip(1))
        {
            var name = word.Value.TrimStart('+');
            // Upper case marks a slot that the child has to fill, lower case one that is given.
            // Mixed case is rejected below. For a word with "+" the case makes no difference, as
            // it only joins the available instructions and needs no column.
            var isOpen = name == name.ToUpperInvariant();
            if (name == "")
                ReportParseError("a \"+\" must touch its instruction, with no space between");
            else if (LevelWords.Parse(name) is not { } instruction)
                ReportParseError($"\"{name}\" is no instruction. There are: {LevelWords.WordList}");
            else if (!isOpen && name != name.ToLowerInvariant())
                ReportParseError(
                    $"\"{name}\" has to be {name.ToUpperInvariant()}, for the child to find, or {name.ToLowerInvariant()}"
                );
            else if (word.Value[0] == '+')
                section.AvailableInstructions.Add(instruction.Instruction);
            else if (_map[0].Columns.IndexOf(word.Index) is >= 0 and var x)
                slots[x] = Slot(instruction, isOpen);
            else
                throw new InvalidDataException($"\"{name}\" doesn't stand below a column of the map");
        }
        // Slots from the exit onwards may be left out. They become closed Forward slots.
        var exit = section.Data.FindLast(static cell => cell.SubType == ItemType.EndFlag)?.X ?? 0;
        // With the exit at x = 5, slots 0 to 4 must be written, and later ones are filled only
        // where empty. Cells come column by column, so the exit found is the rightmost. Without an
        // exit, filling starts at 0.
        for (var x = exit; x < slots.Length; x++)
            slots[x] ??= Slot((InstructionManifest.ForwardInstruction, 1), isOpen: false);
        // A word that failed leaves its slot empty, so a gap is reported only if the line has no
        // other error.
        if (Array.IndexOf(slots, null) is >= 0 and var missing && !_badLines.Contains(_line))
            ReportParseError($"there is no instruction below column {missing + 1}");
        // Empty slots can remain only after an error on this line, and then the level is not
        // returned.
        section.Instructions.AddRange(slots.OfType<InstructionData>());
    }

    static InstructionData Slot((string Instruction, int Count) instruction, bool isOpen) =>
        new()
        {
            Instruction = instruction.Instruction,
            Count = instruction.Count,
            Enabled = isOpen,
        };

    /// <summary>
    /// Lists the cells column by column, each from the bottom up, so y = 0 is the last row of the
    /// text. Needs a map of full size whose rows all passed ReadRow.
    /// </summary>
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
        // Not null, because ReadRow rejects unknown letters, a map with a rejected row gets no
        // cells, and the legend never loses entries.
        var entry = _legend[letter]!;
        // A world's own template overrides the shared one of the same name.
        var world = _level.SelectedPack ?? "";
        // Contents without a template, such as '.' or '*', get no bundle. Cells with the same
        // letter are handed the same list of values, not a copy each.
        return new GridCellData
        {
            X = x,
            Y = y,
            AssetBundleName =
                entry.Name == "" ? ""
                : templates.Has(world, entry.Name) ? world
                : GridManager.SharedBundle,
            AssetName = entry.Name,
            Type = entry.Type,
            SubType = entry.SubType,
            Variables = entry.Values,
        };
    }
}
