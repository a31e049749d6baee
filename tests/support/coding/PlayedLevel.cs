using System.Globalization;
using System.Text;
using Zorvane.Core;
using Zorvane.Core.Actors;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>A test's description of a section: its solution, and its grid rows as in <see cref="Stage"/>.</summary>
/// <param name="Solution">
/// The slots' instructions from the left, named without "Instruction"; a loop end is followed by its count, as in
/// "LoopEnd3". Tiles in brackets are closed; the remaining slots are closed Forwards.
/// </param>
public sealed record Section(string Solution, params string[] Rows);

/// <summary>
/// A fixture that plays a level of "TestPack" with the real engine, bar and palette, but no view. Event times are
/// measured from the last <see cref="Play"/>.
/// </summary>
public sealed class PlayedLevel : IDisposable
{
    public const string Pack = "TestPack";

    /// <summary>The letters that grid rows can use in addition to those of <see cref="Stage"/>.</summary>
    static readonly Dictionary<char, Stage.Item> _items = new()
    {
        ['c'] = new("shared", "Crate"),
        ['j'] = new("shared", "JumpHere"),
        ['t'] = new("shared", "Ticking"),
        ['3'] = new("shared", "Crate3"),
        ['k'] = new("shared", "Tank2"),
        ['z'] = new("shared", "Zapper"),
        ['u'] = new("shared", "Lift1"),
    };

    /// <summary>Frames after which <see cref="Until"/> gives up.</summary>
    const int TimeoutFrames = 3000;

    readonly List<(string Name, double Time)> _events = [];
    readonly List<string> _steps = [];
    double _begun;

    public PlayedLevel(Difficulty difficulty, params Section[] sections)
        : this(difficulty, null, sections) { }

    /// <param name="difficulty">Hard gives no guidance.</param>
    /// <param name="prepare">Changes the selection or the level's document before the level is loaded.</param>
    public PlayedLevel(Difficulty difficulty, Action<ZVData, GridData>? prepare, params Section[] sections)
    {
        var level = new GridData
        {
            DifficultyLayout = [.. Enumerable.Range(0, 3).Select(_ => Layout(sections))],
            SelectedCharacter = "Rennic",
            SelectedPack = "meadow",
        };
        Progress.AddSelectedPackAndLevelIfNotFound(Pack, ["Level1.json", "Level2.json"]);
        Progress.SetDifficulty(difficulty, track: false, manual: false);
        (Progress.SelectedPack, Progress.SelectedLevel) = (Pack, "Level1.json");
        prepare?.Invoke(Progress, level);
        var path = $"Packs/{Progress.SelectedPack}/{Progress.SelectedPack}/{Progress.SelectedLevel}";
        World.Files.Write(path, Encoding.UTF8.GetBytes(LevelFile.Write(level)));

        World.Templates.Add("meadow", "Vehicle", VehicleDisplay.Template);
        World.Templates.Add("meadow", "Machine", BuildableDisplay.Template);
        World.Templates.Add("shared", "JumpHere", JumpHere);
        World.Templates.Add("shared", "Ticking", static () => new() { new Ticking() });
        foreach (var root in CodingScene.Build())
            World.Add(root);
        Engine = World.Find<GameEngine>()!;
        Grid = World.Find<GridManager>()!;
        Bar = World.Find<InstructionBar>()!;
        Palette = World.Find<InstructionSelectorBar>()!;
        Subscribe();
        Engine.Setup(Bar, Palette);
        Engine.Load(() => Record("Loaded"));
        // New objects join the update loop after a short delay.
        Game.Seconds(0.2);
    }

    static SceneObject JumpHere() =>
        new()
        {
            new BoxCollider { IsTrigger = true },
            new RequireInstructionOnEnter { InstructionRequired = "JumpInstruction" },
        };

    void Subscribe()
    {
        Engine.GameComplete.Add(() => Record("GameComplete"));
        Engine.GameCelebrate.Add(() => Record("GameCelebrate"));
        Engine.EventStageComplete.Add(() => Record("StageComplete"));
        Engine.EventLevelLoaded.Add(() => Record("LevelLoaded"));
        Engine.LevelStarted.Add(() => Record("Started"));
        Engine.LevelRewinding.Add(() => Record("Rewinding"));
        Engine.MissingInstruction.Add(() => Record("Missing"));
        Engine.IncorrectInstruction.Add(() => Record("Incorrect"));
        Engine.LevelStopped.Add(() => Record("Stopped"));
        Engine.LevelResetAfterRewind.Add(() => Record("Reset"));
        Engine.EventStageLoaded.Add(() => Record("StageLoaded"));
        Engine.EventCharacterHitObject.Add(() => Record("Hit"));
        Engine.EventLevelFailed.Add(() => Record("Failed"));
        Engine.EventRewindOnComplete.Add(() => Record("Replayed"));
        Engine.EventDisablePlayButton.Add(() => Record("NoPlay"));
        Engine.EventGhostModeComplete.Add(() => Record("GhostComplete"));
        Engine.EventRunToInstructionComplete.Add(() => Record("Waits"));
        Engine.EventLevelLoaded.Add(() =>
        {
            for (var i = 0; i < Bar.Collumns; i++)
                Subscribe(i);
        });
    }

    void Subscribe(int slot) =>
        Bar.GetSlot(slot).Require<InstructionSlot>().InstructionSelected.Add(_ => _steps.Add($"{slot}@{Hero.X}"));

    void Record(string name) => _events.Add((name, World.Time.Now - _begun));

    public GameWorld Game { get; } = new();

    public World World => Game.World;

    public GameEngine Engine { get; }

    public GridManager Grid { get; }

    public InstructionBar Bar { get; }

    public InstructionSelectorBar Palette { get; }

    public BaseActor Hero => Engine.Actors[0];

    /// <summary>Index of the slot that is marked as failed, or -1.</summary>
    public int FailedSlot =>
        Enumerable.Range(0, Bar.Collumns).FirstOrDefault(slot => Slot(slot).FailedOnInstruction, -1);

    public InstructionSlot Slot(int slot) => Bar.GetSlot(slot).Require<InstructionSlot>();

    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>Returns the names of the engine's events since the last call.</summary>
    public string TakeEvents()
    {
        var taken = string.Join(" ", _events.Select(static entry => entry.Name));
        _events.Clear();
        return taken;
    }

    /// <summary>Returns the slots highlighted since the last call, each as "slot@column of the hero".</summary>
    public string TakeSteps()
    {
        var taken = string.Join(" ", _steps);
        _steps.Clear();
        return taken;
    }

    /// <summary>Returns the engine's events since the last call, each as "name@seconds".</summary>
    public string TakeTimes()
    {
        var taken = string.Join(" ", _events.Select(static entry => $"{entry.Name}@{entry.Time:0.##}"));
        _events.Clear();
        return taken;
    }

    /// <summary>Runs the game until an event has been raised, and returns the event's time.</summary>
    public double Until(string name)
    {
        for (var frame = 0; frame < TimeoutFrames; frame++)
        {
            if (_events.Find(entry => entry.Name == name) is { Name: not null } found)
                return found.Time;
            Game.Frames(1);
        }
        throw new TimeoutException($"No {name} after {TakeTimes()}");
    }

    public void Put(int slot, string tile)
    {
        var (name, count) = Parse(tile);
        Slot(slot).SetInstruction(name, count, noisy: true);
    }

    /// <summary>The palette's tiles, as "Forward" or "LoopEnd3".</summary>
    public string Tiles => string.Join(" ", Items.Select(Name));

    List<InstructionBarItem> Items => Palette.Object.GetAllInChildren<InstructionBarItem>();

    static string Name(InstructionBarItem item) =>
        item.GetInstruction().Replace("Instruction", "") + (item.RepetitionNumber > 0 ? item.RepetitionNumber : "");

    /// <summary>Drags a tile from the palette and drops it on a slot.</summary>
    public void Drop(string tile, int slot)
    {
        var item = Items.Find(item => Name(item) == tile)!;
        Assert.True(item.InteractionEnabled);
        Palette.OnSlotDraggingStarted(item);
        Palette.DraggableInstruction.Object.Position = Bar.GetSlot(slot).Position;
        Palette.OnSlotDropped(item);
    }

    /// <summary>
    /// Fills the slots from the left ("-" for empty) and the rest with the solution, then starts a run.
    /// </summary>
    public void Play(string program = "")
    {
        Bar.AutoFillSlotsWithHelp();
        var tiles = program.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var slot = 0; slot < tiles.Length; slot++)
            Put(slot, tiles[slot]);
        _events.Clear();
        _steps.Clear();
        _begun = World.Time.Now;
        Engine.PlayLevel();
    }

    static (string Name, int Count) Parse(string tile)
    {
        var name = tile.StartsWith("LoopEnd", StringComparison.Ordinal) ? "LoopEnd" : tile;
        return (
            tile == "-" ? "DefaultInstruction" : name + "Instruction",
            name == tile ? 1 : int.Parse(tile[name.Length..], CultureInfo.InvariantCulture)
        );
    }

    static DifficultyLayoutData Layout(Section[] sections) =>
        new() { Sections = [.. sections.Select(static section => Data(section))] };

    static SectionData Data(Section section)
    {
        var tiles = section.Solution.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new SectionData
        {
            Data = Stage.Cells(_items, section.Rows),
            Instructions = [.. Enumerable.Range(0, section.Rows[0].Length).Select(Slot)],
            AvailableInstructions = [],
            UnavailableInstructions = [],
        };

        InstructionData Slot(int column)
        {
            var tile = tiles.ElementAtOrDefault(column) ?? "[Forward]";
            var (name, count) = Parse(tile.Trim('[', ']'));
            return new InstructionData
            {
                Instruction = name,
                Count = count,
                Enabled = tile[0] != '[',
            };
        }
    }

    public void Dispose() => Game.Dispose();
}

/// <summary>An item that counts its ticks.</summary>
public sealed class Ticking : PlayStateItem
{
    public int Ticks { get; private set; }

    public override void Reset() => Ticks = 0;

    public override void Tick() => Ticks++;
}
