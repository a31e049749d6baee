using System.Numerics;
using Zorvane.Core;
using Zorvane.Instructions;
using Zorvane.LevelEditor;

namespace Zorvane.Tests;

/// <summary>
/// Makes levels at random, with the mouse and the keys: places and erases, types silly values, changes the grid, the
/// difficulty and the sections, tests, saves, loads and starts anew. What it does depends only on its seed. After each
/// step the screen must agree with the document.
/// </summary>
sealed partial class WildAuthor : IDisposable
{
    const int RememberedSteps = 12;

    static readonly string[] _numbers =
    [
        "0",
        "1",
        "2",
        "3",
        "7",
        "100",
        "-1",
        "-5",
        "0.5",
        "-0.5",
        "0.0001",
        "1000000000",
        "-1000000000",
        "99999999999999999999",
        "-",
        ".",
        "1e9",
        "abc",
    ];

    static readonly string[] _tools = ["StartFlag", "EndFlag", "Star", "Emblem", "EasterEgg", "Erase"];

    readonly Random _random;
    readonly Action[] _steps;
    readonly Queue<string> _lastSteps = new();
    readonly TemporaryFolder _data = new();
    EditorScreen _editor;

    public WildAuthor(int seed)
    {
        _random = new Random(seed);
        // An author does some things more often than others.
        _steps =
        [
            .. Enumerable.Repeat<Action>(PlaceItems, 5),
            .. Enumerable.Repeat<Action>(UseTool, 5),
            .. Enumerable.Repeat<Action>(ChangeValues, 5),
            .. Enumerable.Repeat<Action>(WriteProgram, 4),
            .. Enumerable.Repeat<Action>(ChangeDifficulty, 2),
            .. Enumerable.Repeat<Action>(ShowSection, 2),
            CopyDifficulty,
            AddSection,
            RemoveSection,
            ResizeGrid,
            ArrangeScenery,
            DragAnything,
            SaveAndLoad,
            TestPlay,
            Restart,
            StartAnew,
        ];
        _editor = new EditorScreen(newLevel: false, data: _data.Path);
        Begin();
    }

    /// <summary>The last steps, for the report of a fault.</summary>
    public string LastSteps => string.Join("; ", _lastSteps);

    World World => _editor.World;

    GridManager Grid => _editor.Grid;

    public void Dispose()
    {
        // Each step has looked at them.
        _editor.Game.Errors.Clear();
        _editor.Dispose();
        _data.Dispose();
    }

    public void Act()
    {
        Any(_steps)();
        CloseValues();
        Check();
    }

    void CloseValues()
    {
        if (EditorScreen.IsShowing<LevelEditorItemInfoPopup>())
            _editor.Click("CloseButton");
    }

    T Any<T>(IReadOnlyList<T> choices) => choices[_random.Next(choices.Count)];

    bool OneIn(int chance) => _random.Next(chance) == 0;

    void Remember(string step)
    {
        _lastSteps.Enqueue(step);
        if (_lastSteps.Count > RememberedSteps)
            _lastSteps.Dequeue();
    }

    // The grid.

    /// <summary>Clicks a few cells, mostly of the bottom row, where things get into each other's way.</summary>
    void ClickCells()
    {
        for (var i = _random.Next(1, 6); i > 0 && !EditorScreen.IsShowing<LevelEditorItemInfoPopup>(); i--)
            ClickCell(_random.Next(Grid.Collumns), OneIn(3) ? _random.Next(Grid.Rows) : 0);
    }

    void ClickCell(int x, int y)
    {
        Remember($"cell {x},{y}");
        _editor.ClickCell(x, y);
    }

    void UseTool()
    {
        var tool = Any(_tools);
        Remember(tool);
        _editor.Click(tool + "Button");
        ClickCells();
    }

    void PlaceItems() => PlaceItems(static _ => true);

    /// <summary>Places one of the items that meet a condition.</summary>
    void PlaceItems(Func<string, bool> condition)
    {
        SelectItemTool();
        _editor.Click("ItemCategoryButton");
        var item = Any(EditorScreen.Entries().Where(condition).ToList());
        Remember(item);
        _editor.Click("Content/" + item, "Close");
        ClickCells();
    }

    void SelectItemTool()
    {
        if (!_editor.Find("ItemCategoryButton").Require<ItemCategoryButton>().Selected)
            _editor.Click("ItemCategoryButton");
    }

    /// <summary>Opens the window of a placed item, star or emblem, and changes all its values.</summary>
    void ChangeValues()
    {
        var cells =
            from x in Enumerable.Range(0, Grid.Collumns)
            from y in Enumerable.Range(0, Grid.Rows)
            where Grid.GetCellItemType(x, y) is ItemType.Item or ItemType.Star or ItemType.Emblem
            select (x, y);
        if (cells.ToList() is not { Count: > 0 } placed)
            return;
        CloseValues();
        SelectItemTool();
        var cell = Any(placed);
        ClickCell(cell.x, cell.y);
        foreach (var row in World.FindAll<ItemPopupBaseVariable>().ConvertAll(row => row.Name))
            ChangeValue(row);
        _editor.Click("CloseButton");
    }

    void ChangeValue(string row)
    {
        var input = _editor.Find(row).GetInChildren<Control>()!;
        if (input is TextField field)
        {
            var text = Any(_numbers);
            Remember($"{row} \"{text}\"");
            // Emptied, the field shows a 0, which the new text must replace.
            _editor.Type($"{row}/{field.Name}", "");
            World.Input.Type(text);
            _editor.Game.Frames(2);
            if (text.Length < 4 && text.All(char.IsAsciiDigit))
                Assert.Equal(text, field.Value);
        }
        else if (input is DropDown)
            _editor.Choose($"{row}/{input.Name}", Any(InstructionManifest.AllInstructions));
        else
            _editor.Click($"{row}/{input.Name}");
    }

    /// <summary>Hides or shows rows and columns, which must not change the level.</summary>
    void ResizeGrid()
    {
        var before = Level;
        _editor.Click("MenuButton", "GridSettings");
        foreach (var slider in (string[])["CollumnCount", "RowCount"])
            _editor.Click(_editor.PointOf(slider) + new Vector2(_random.Next(-160, 161), 0));
        _editor.Click("Close");
        Remember($"{Grid.Collumns} x {Grid.Rows}");
        AssertSame(before, Level);
    }

    void DragAnything()
    {
        var (from, to) = (AnyPoint(), AnyPoint());
        Remember($"drag {from} {to}");
        _editor.Drag(from, to, _random.Next(2));
    }

    Vector2 AnyPoint() => World.Display.Size * new Vector2(_random.NextSingle(), _random.NextSingle());

    // The program.

    void WriteProgram()
    {
        if (OneIn(4) || Palette.Count == 0)
            AddTile();
        for (var i = _random.Next(1, 6); i > 0 && Palette.Count > 0; i--)
        {
            var (tile, slot) = ("InstructionSelector/" + Any(Palette), $"Slot{_random.Next(Grid.Collumns)}");
            Remember($"{tile} {slot}");
            switch (_random.Next(12))
            {
                case 0:
                    _editor.Click(tile + "/DeleteButton");
                    break;
                case 1:
                    _editor.Click(tile + "/Visible");
                    break;
                case 2:
                    _editor.Click(slot + "/Toggle");
                    break;
                case 3:
                    _editor.Drag(slot, OneIn(2) ? "SideBar" : $"Slot{_random.Next(Grid.Collumns)}");
                    break;
                default:
                    _editor.Drag(tile, slot);
                    break;
            }
        }
    }

    List<string> Palette => World.Require<EditorInstructionSelector>().GetAllAvailableInstructions();

    void AddTile()
    {
        _editor.Click("AddInstruction");
        _editor.Click(EditorScreen.Entries() is { Count: > 0 } tiles ? "Content/" + Any(tiles) : "Close");
    }

    // Difficulties, sections and scenery.

    void ChangeDifficulty()
    {
        var difficulty = $"{Any(Enum.GetValues<Difficulty>())}";
        Remember(difficulty);
        _editor.Click("SideBar/" + difficulty);
    }

    void CopyDifficulty()
    {
        var (from, to) = (Any(Enum.GetValues<Difficulty>()), Any(Enum.GetValues<Difficulty>()));
        Remember($"copy {from} to {to}");
        _editor.Click("CloneButton", $"From/{from}", $"To/{to}", "OK", "OK");
    }

    void AddSection()
    {
        Remember("add section");
        _editor.Click("AddSection");
    }

    void RemoveSection()
    {
        Remember("remove section");
        if (_editor.IsEnabled("RemoveSection"))
            _editor.Click("RemoveSection", "OK");
    }

    void ShowSection() => ShowSection(_random.Next(Grid.GetTotalSections() + 1));

    void ShowSection(int number)
    {
        Remember($"section {number + 1}");
        _editor.Find("SectionBar").Require<Slider>().Value = number;
        _editor.Game.Frames(2);
    }

    void ArrangeScenery()
    {
        Remember("scenery");
        _editor.Click("BackgroundButton");
        _editor.Click("Content/" + Any(EditorScreen.Entries()), "OK", "EditBackgroundButton", "AddItem");
        _editor.Click("Content/" + Any(EditorScreen.Entries()));
        var key = Any([Key.X, Key.Z, Key.S, Key.R, Key.T, Key.LeftControl, Key.Space]);
        _editor.Holding(key, () => _editor.Drag(_editor.PointOf(Vector3.Zero, "BGEditingCamera"), AnyPoint()));
        _editor.Click("ExitBackgroundButton");
    }

    // Files, the test play, and new starts.

    /// <summary>Saves the level under a new name or over any file in the folder, and may load it again.</summary>
    void SaveAndLoad()
    {
        var path = Any([_editor.PathOf("Mine.json"), .. Directory.GetFiles(_editor.PathOf(""), "*.json")]);
        Remember("save " + Path.GetFileName(path));
        var before = Level;
        _editor.Save(path);
        Assert.Equal("SAVED: Level has been saved to disk", _editor.Banner);
        CheckFile(path);
        if (OneIn(2))
        {
            Remember("load");
            _editor.Load(path);
            Assert.Equal("LOADED: Level has been loaded", _editor.Banner);
            AssertSame(before, Level);
        }
        _saved = before;
    }

    void TestPlay()
    {
        for (var i = 0; i < 3; i++)
        {
            PlaceItems(HasNumbers);
            ChangeValues();
        }
        for (var section = 0; section <= Grid.GetTotalSections(); section++)
        {
            ShowSection(section);
            LayWay();
        }
        Remember("test play");
        var (before, player) = (Level, new GameScreen(_editor.Game));
        _editor.Click("PlayButton");
        _editor.UntilScreen<GameEngineView>();
        player.Until(player.Engine.CanExitLevel);
        for (var slot = 0; slot < player.Bar.Collumns; slot++)
            if (player.Slot(slot) is { SlotActive: true } open)
                open.SetInstruction(
                    open.GetHelpInstructionForSlot(),
                    open.GetHelpInstructionCountForSlot(),
                    noisy: true
                );
        player.Engine.PlayLevel();
        player.Until(() => player.Engine.CanExitLevel() || player.Button("BackButton") is null);
        if (Services.View.IsViewShowing<GameEngineView>())
            Services.Scene.MoveToScene(TWScene.Editor, immediateLoad: false, manuallyHideLoadingOverlay: false);
        _editor.UntilScreen<EditorView>();
        AssertSame(before, Level);
    }

    /// <summary>Returns true for an item with values such as a speed, whose extremes the game must bear.</summary>
    bool HasNumbers(string item) =>
        (World.Templates.Find(Grid.CurrentAssetBundle!, item) ?? World.Templates.Find(GridManager.SharedBundle, item)!)
            .GetAllInChildren<Component>(includeInactive: true)
            .SelectMany(part => part.GetType().GetFields())
            .Any(field =>
                field.IsDefined(typeof(LevelEditorVariable), inherit: false) && field.FieldType != typeof(bool)
            );

    /// <summary>Gives the section a start, an exit, and a tile in every slot.</summary>
    void LayWay()
    {
        _editor.Place("StartFlag", 0, Grid.Rows / 2);
        _editor.Place("EndFlag", _random.Next(1, Grid.Collumns), Grid.Rows / 2);
        if (Palette.Count == 0)
            AddTile();
        for (var slot = 0; slot < Grid.Collumns; slot++)
            if (!_editor.Slot(slot).HasPlacedInstruction())
                _editor.Drag("InstructionSelector/" + Any(Palette), $"Slot{slot}");
    }

    /// <summary>Closes the game, or ends it as a power cut does, and starts it again.</summary>
    void Restart()
    {
        var isClosed = OneIn(2);
        Remember(isClosed ? "close the game" : "power cut");
        if (!isClosed)
            _editor.Game.Seconds(21);
        var before = Level;
        if (isClosed)
            World.Quit();
        _editor.Dispose();
        _editor = new EditorScreen(newLevel: false, data: _data.Path);
        if (!EditorScreen.IsShowing<EditorOnBoardingPopup>())
        {
            AssertSame(before, Level);
            return;
        }
        AssertSame(before, _saved);
        Begin();
    }

    void StartAnew()
    {
        _editor.Click("MenuButton", "Reset", "OK");
        _editor.Game.Until(EditorScreen.IsShowing<EditorOnBoardingPopup>);
        _editor.UntilScreen<EditorView>();
        Begin();
    }

    /// <summary>Answers the first popup with a new level, or with one of the game's.</summary>
    void Begin()
    {
        if (OneIn(4))
        {
            var path = Any(EditorFilesTests.ShippedLevels());
            Remember("load " + Path.GetRelativePath(TestPaths.Baked, path));
            _editor.Click("Load");
            _editor.ChooseFile(path);
        }
        else
        {
            _editor.Click("New");
            var pack = Any(Services.View.GetOverlay<EditorOnBoardingPopup>()!.Dropdown.Options).Name;
            _editor.Choose("Dropdown", pack);
            var hero = Any(EditorScreen.Entries());
            Remember($"new level in {pack} with {hero}");
            _editor.Click("Content/" + hero, "Close");
        }
        _saved = Level;
    }
}
