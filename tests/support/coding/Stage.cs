using Zorvane.Core;
using Zorvane.Core.Actors;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.Instructions;

namespace Zorvane.Tests;

/// <summary>
/// Test fixture for one section and its hero, without a game engine: the test runs instructions one at a time. The
/// section is given as one letter per cell, top row first.
/// </summary>
/// <code>
/// using var stage = new Stage("..........", ".....*....", "H...#....E", "##########");
/// </code>
public sealed class Stage : IDisposable
{
    /// <summary>Seconds between two ticks.</summary>
    const float TimeStep = 0.5f;

    readonly GameWorld _game;
    readonly PlayStateItem[] _items;
    readonly SceneObject _slots;
    int _frames;

    /// <summary>Builds the section and starts a run.</summary>
    /// <param name="legend">The items that additional letters represent.</param>
    /// <param name="hero">Name of the hero's template in the bundle "meadow".</param>
    /// <param name="rows">
    /// '.' is empty, '#' a block, 'H' the hero, 'E' the exit, '*' a star, '@' an emblem, 'K' an easter egg.
    /// </param>
    public Stage(Dictionary<char, Item>? legend, string hero, params string[] rows)
        : this(null, legend, hero, rows) { }

    /// <param name="prepare">Runs before the section is built, to add templates.</param>
    public Stage(Action<World>? prepare, Dictionary<char, Item>? legend, string hero, params string[] rows)
    {
        _game = new GameWorld();
        World.Templates.Add("meadow", "Vehicle", VehicleDisplay.Template);
        World.Templates.Add("meadow", "Machine", BuildableDisplay.Template);
        prepare?.Invoke(World);
        Grid = new GridManager();
        World.Add(new SceneObject("GameEngine") { Grid });
        Grid.LoadFromJSON(LevelFile.Write(Level(legend ?? [], hero, rows)), () => { });
        Hero = Grid.PlaceCharacters().FirstOrDefault()!;
        _items = Grid.GetAllItemsOfType<PlayStateItem>();
        _slots = World.Create("slots");
        StartRun();
    }

    public Stage(params string[] rows)
        : this(null, "Rennic", rows) { }

    /// <summary>An item's bundle and template name, and the per-cell values that the level gives it.</summary>
    public sealed record Item(string Bundle, string Name, params GridCellVariable[] Values);

    public World World => _game.World;

    public GameWorld Game => _game;

    public GridManager Grid { get; }

    public BaseActor Hero { get; }

    /// <summary>Ticks since the run began.</summary>
    public int Ticks { get; private set; }

    public (int X, int Y) HeroCell => (Hero.X, Hero.Y);

    /// <summary>Returns a component from a cell's object or its descendants, including inactive ones.</summary>
    public T At<T>(int x, int y)
        where T : class => Grid.GetCell(x, y).Object.GetInChildren<T>(includeInactive: true)!;

    /// <summary>
    /// Resets the hero and the items and gives the items their first tick, as the start of a run does.
    /// </summary>
    public void StartRun(params string[] solution)
    {
        (_frames, Ticks) = (0, 0);
        if (Hero is not null)
        {
            Hero.TimeStep = TimeStep;
            Hero.Reset();
            Hero.InstructionList = [.. solution];
        }
        foreach (var item in _items)
        {
            item.SetGridManager(Grid, Hero!);
            item.SetActive();
        }
        for (var x = 0; x < Grid.Collumns; x++)
            foreach (var item in Grid.GetAllItemsOfTypeInCollumn<PlayStateItem>(x))
                item.SetCollumnPosition(x);
        foreach (var item in _items)
            item.Tick();
    }

    /// <summary>
    /// Runs an instruction to its end on the hero and on the items of a column (by default the hero's).
    /// </summary>
    public IInstruction Do(string name, int? collumn = null)
    {
        var instruction = InstructionManifest.Attach(name, _slots)!;
        Do(instruction, collumn);
        return instruction;
    }

    public void Do(IInstruction instruction, int? collumn = null)
    {
        var column = collumn ?? Hero.X;
        instruction.Execute(Hero);
        foreach (var item in Grid.GetAllItemsOfTypeInCollumn<ExecutableItem>(column))
            instruction.Execute(item);
        while (Hero.Animating)
            Frame();
    }

    /// <summary>Advances one frame, and ticks the hero and the items every 30th frame.</summary>
    public void Frame()
    {
        _game.Frames(1);
        if (++_frames % 30 == 0)
        {
            Ticks++;
            Hero?.Tick();
            foreach (var item in _items)
                item.Tick();
        }
        if (Hero is { Animating: true, CanFall: true })
            Hero.UpdateGravity();
    }

    public void Tick(int count = 1)
    {
        for (var i = 0; i < count * 30; i++)
            Frame();
    }

    static GridData Level(Dictionary<char, Item> legend, string hero, string[] rows)
    {
        var section = new SectionData { Data = Cells(legend, rows) };
        return new GridData
        {
            DifficultyLayout = [new() { Sections = [section] }, new() { Sections = [] }, new() { Sections = [] }],
            SelectedCharacter = hero,
            SelectedPack = "meadow",
        };
    }

    /// <summary>Converts rows of letters to cell records, in the order of a level document.</summary>
    internal static List<GridCellData> Cells(Dictionary<char, Item> legend, string[] rows)
    {
        var cells = new List<GridCellData>();
        for (var x = 0; x < rows[0].Length; x++)
        for (var y = 0; y < rows.Length; y++)
            cells.Add(Cell(x, y, rows[^(y + 1)][x], legend));
        return cells;
    }

    static GridCellData Cell(int x, int y, char letter, Dictionary<char, Item> legend)
    {
        var cell = GridCellData.Empty(x, y);
        if (legend.TryGetValue(letter, out var entry) || letter == '#' && (entry = new Item("shared", "Stone")) is { })
        {
            (cell.Type, cell.AssetBundleName, cell.AssetName) = (ItemType.Item, entry.Bundle, entry.Name);
            cell.Variables = [.. entry.Values];
            return cell;
        }
        (cell.Type, cell.SubType) = letter switch
        {
            'H' => (ItemType.StartFlag, ItemType.None),
            'E' => (ItemType.None, ItemType.EndFlag),
            '*' => (ItemType.Star, ItemType.None),
            '@' => (ItemType.Emblem, ItemType.None),
            'K' => (ItemType.EasterEgg, ItemType.None),
            '.' => (ItemType.None, ItemType.None),
            _ => throw new ArgumentException($"Unknown map letter '{letter}'."),
        };
        return cell;
    }

    public void Dispose() => _game.Dispose();
}
