using System.Text;
using Zorvane.Core;
using Zorvane.Core.Actors;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>A section as a test draws it: the solution, and the grid as in <see cref="Stage"/>.</summary>
/// <param name="Solution">
/// Instructions without their last word, for the slots from the left; the passes of a loop stand behind its end, as in
/// "LoopEnd3". Those in brackets are closed, as are all behind the last one, which go forward.
/// </param>
public sealed record Section(string Solution, params string[] Rows);

/// <summary>
/// A level of the pack "TestPack" that the real engine plays, with bar and palette but without a screen. The time of an
/// event is counted from the last <see cref="Play"/>.
/// </summary>
public sealed class PlayedLevel : IDisposable
{
    public const string Pack = "TestPack";

    /// <summary>What the letters of a drawing stand for beside those of <see cref="Stage"/>.</summary>
    static readonly Dictionary<char, Stage.Thing> _things = new()
    {
        ['c'] = new("shared", "Crate"),
        ['j'] = new("shared", "JumpHere"),
        ['t'] = new("shared", "Ticking"),
        ['3'] = new("shared", "Crate3"),
        ['k'] = new("shared", "Tank2"),
        ['z'] = new("shared", "Zapper"),
        ['u'] = new("shared", "Lift1"),
    };

    /// <summary>Frames that nothing in a level outlasts.</summary>
    const int Patience = 3000;

    readonly List<(string Name, double Time)> _events = [];
    readonly List<string> _steps = [];
    double _begun;

    public PlayedLevel(Difficulty difficulty, params Section[] sections)
        : this(difficulty, null, sections) { }

    /// <param name="difficulty">Hard leaves the child alone.</param>
    /// <param name="prepare">Changes what is selected, or the level itself, before it is loaded.</param>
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
        foreach (var thing in CodingScene.Build())
            World.Add(thing);
        Engine = World.Find<GameEngine>()!;
        Grid = World.Find<GridManager>()!;
        Bar = World.Find<InstructionBar>()!;
        Palette = World.Find<InstructionSelectorBar>()!;
        Follow();
        Engine.Setup(Bar, Palette);
        Engine.Load(() => Note("Loaded"));
        // Things take part in the game a moment after they have come.
        Game.Seconds(0.2);
    }

    static SceneObject JumpHere() =>
        new()
        {
            new BoxCollider { IsTrigger = true },
            new RequireInstructionOnEnter { InstructionRequired = "JumpInstruction" },
        };

    void Follow()
    {
        Engine.GameComplete.Add(() => Note("GameComplete"));
        Engine.GameCelebrate.Add(() => Note("GameCelebrate"));
        Engine.EventStageComplete.Add(() => Note("StageComplete"));
        Engine.EventLevelLoaded.Add(() => Note("LevelLoaded"));
        Engine.LevelStarted.Add(() => Note("Started"));
        Engine.LevelRewinding.Add(() => Note("Rewinding"));
        Engine.MissingInstruction.Add(() => Note("Missing"));
        Engine.IncorrectInstruction.Add(() => Note("Incorrect"));
        Engine.LevelStopped.Add(() => Note("Stopped"));
        Engine.LevelResetAfterRewind.Add(() => Note("Reset"));
        Engine.EventStageLoaded.Add(() => Note("StageLoaded"));
        Engine.EventCharacterHitObject.Add(() => Note("Hit"));
        Engine.EventLevelFailed.Add(() => Note("Failed"));
        Engine.EventRewindOnComplete.Add(() => Note("Replayed"));
        Engine.EventDisablePlayButton.Add(() => Note("NoPlay"));
        Engine.EventGhostModeComplete.Add(() => Note("GhostComplete"));
        Engine.EventRunToInstructionComplete.Add(() => Note("Waits"));
        Engine.EventLevelLoaded.Add(() =>
        {
            for (var i = 0; i < Bar.Collumns; i++)
                Follow(i);
        });
    }

    void Follow(int slot) =>
        Bar.GetSlot(slot).Get<InstructionSlot>()!.InstructionSelected.Add(_ => _steps.Add($"{slot}@{Hero.X}"));

    void Note(string name) => _events.Add((name, World.Time.Now - _begun));

    public GameWorld Game { get; } = new();

    public World World => Game.World;

    public GameEngine Engine { get; }

    public GridManager Grid { get; }

    public InstructionBar Bar { get; }

    public InstructionSelectorBar Palette { get; }

    public BaseActor Hero => Engine.Actors[0];

    /// <summary>The one that is marked as wrong, or -1.</summary>
    public int FailedSlot =>
        Enumerable.Range(0, Bar.Collumns).FirstOrDefault(slot => Slot(slot).FailedOnInstruction, -1);

    public InstructionSlot Slot(int slot) => Bar.GetSlot(slot).Get<InstructionSlot>()!;

    static ZVData Progress => GameService.Data.ZVData;

    /// <summary>What the engine has told since the last call.</summary>
    public string TakeEvents()
    {
        var taken = string.Join(" ", _events.Select(static happened => happened.Name));
        _events.Clear();
        return taken;
    }

    /// <summary>The slots that were highlighted since the last call, each with the hero's column at that moment.</summary>
    public string TakeSteps()
    {
        var taken = string.Join(" ", _steps);
        _steps.Clear();
        return taken;
    }

    /// <summary>The same, each with its time in seconds.</summary>
    public string TakeTimes()
    {
        var taken = string.Join(" ", _events.Select(static happened => $"{happened.Name}@{happened.Time:0.##}"));
        _events.Clear();
        return taken;
    }

    /// <summary>Lets the game run up to an event, and tells its time.</summary>
    public double Until(string name)
    {
        for (var frame = 0; frame < Patience; frame++)
        {
            if (_events.Find(happened => happened.Name == name) is { Name: not null } found)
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

    List<InstructionBarItem> Items => Palette.Object.GetAllBelow<InstructionBarItem>();

    static string Name(InstructionBarItem item) =>
        item.GetInstruction().Replace("Instruction", "") + (item.RepetitionNumber > 0 ? item.RepetitionNumber : "");

    /// <summary>Takes a tile from the palette and lets go of it over a slot.</summary>
    public void Drop(string tile, int slot)
    {
        var item = Items.Find(item => Name(item) == tile)!;
        Assert.True(item.InteractionEnabled);
        Palette.OnSlotDraggingStarted(item);
        Palette.DraggableInstruction.Object.Position = Bar.GetSlot(slot).Position;
        Palette.OnSlotDropped(item);
    }

    /// <summary>Fills slots from the left, "-" for none, and all that are left with the solution; then presses play.</summary>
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
        var name = tile.TrimEnd('0', '1', '2', '3', '4', '5', '6', '7', '8', '9');
        return (
            tile == "-" ? "DefaultInstruction" : name + "Instruction",
            name == tile ? 1 : int.Parse(tile[name.Length..])
        );
    }

    static DifficultyLayoutData Layout(Section[] sections) =>
        new() { Sections = [.. sections.Select(static section => Data(section))] };

    static SectionData Data(Section section)
    {
        var tiles = section.Solution.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new SectionData
        {
            Data = Stage.Cells(_things, section.Rows),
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

/// <summary>Counts its ticks.</summary>
public sealed class Ticking : PlayStateItem
{
    public int Ticks { get; private set; }

    public override void Reset() => Ticks = 0;

    public override void Tick() => Ticks++;
}
