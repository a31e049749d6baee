using System.Numerics;
using Zorvane.Core;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>
/// The program and its palette as a level has them, but without an engine. Instructions are written without their last
/// word, with the passes of a loop behind its end: "LoopEnd3".
/// </summary>
public sealed class BarStage : IDisposable
{
    /// <summary>In interface units, as the first slot's middle.</summary>
    public const float FirstSlot = -243;
    public const float SlotHeight = -97;

    /// <param name="game">May hold a hero who plays what lies in the slots.</param>
    /// <param name="difficulty">Hard leaves the child the most freedom.</param>
    /// <param name="solution">
    /// For the slots from the left. Those in brackets are closed, as are all behind the last one, which go forward.
    /// </param>
    public BarStage(GameWorld game, Difficulty difficulty, params string[] solution)
    {
        Game = game;
        GameService.Data.ZVData.SetDifficulty(difficulty, track: false, manual: false);
        World.Add(InstructionBar.Template());
        Bar = World.Find("InstructionBar/UICanvas/InstructionBar")!.Get<InstructionBar>()!;
        Palette = World.Find("InstructionBar/UICanvas/HideableBar/InstructionSelector")!.Get<InstructionSelectorBar>()!;
        World.Add(new SceneObject("Looks") { Looks });
        Looks.Setup(new GridManager());
        Bar.Setup(Looks);
        Palette.Setup(Looks);
        Palette.InstructionBar = Bar;
        Solve(solution);
        Bar.EnableInteraction();
        Game.Frames(1);
        Services.Sound.SFXChannel.OnAudioStarted.Add(Sounds.Add);
        Bar.OnInstructionChanged.Add(() => Note("changed"));
        Bar.OnInstructionPlaced.Add(slot => Note($"placed{slot}"));
        Bar.OnInstructionRemoved.Add(slot => Note($"removed{slot}"));
        Bar.OnAllSlotsFilled.Add(() => Note("filled"));
        Bar.OnIncorrectInstructionPlaced.Add(() => Note("refused"));
    }

    public BarStage(Difficulty difficulty, params string[] solution)
        : this(new GameWorld(), difficulty, solution) { }

    public BarStage(params string[] solution)
        : this(Difficulty.Hard, solution) { }

    public GameWorld Game { get; }

    public World World => Game.World;

    public InstructionBGManager Looks { get; } = new();
    public InstructionBar Bar { get; }

    public InstructionSelectorBar Palette { get; }

    /// <summary>Effects that have begun to sound.</summary>
    public List<string> Sounds { get; } = [];

    readonly List<string> _events = [];

    void Note(string happened)
    {
        // The same news twice in a row is no other news.
        if (_events.LastOrDefault() != happened)
            _events.Add(happened);
    }

    /// <summary>What the bar has told since the last call.</summary>
    public string TakeEvents()
    {
        var taken = string.Join(" ", _events);
        _events.Clear();
        return taken;
    }

    /// <summary>As a section begins.</summary>
    public void Solve(params string[] solution)
    {
        var tiles = Enumerable.Range(0, Bar.Collumns).Select(i => solution.ElementAtOrDefault(i) ?? "[Forward]");
        var names = tiles.Select(tile => Parse(tile.Trim('[', ']'))).ToList();
        Bar.Clear();
        Bar.SetActiveStates(
            [.. tiles.Select(tile => tile[0] != '[')],
            names.ConvertAll(static tile => tile.Name),
            names.ConvertAll(static tile => Math.Max(1, tile.Count))
        );
    }

    static (string Name, int Count) Parse(string tile)
    {
        var name = tile.TrimEnd('0', '1', '2', '3', '4', '5', '6', '7', '8', '9');
        return (name + "Instruction", name == tile ? 0 : int.Parse(tile[name.Length..]));
    }

    public InstructionSlot Slot(int number) => Bar.GetSlot(number).Get<InstructionSlot>()!;

    /// <summary>What lies in the first slots; "-" for nothing.</summary>
    public string Program(int slots) =>
        string.Join(
            " ",
            Bar.GetAllInstructions()
                .Take(slots)
                .Select(static slot => slot.Instruction!.Replace("Instruction", "").Replace("Default", "-"))
        );

    public void Put(int slot, string tile)
    {
        var (name, count) = Parse(tile);
        Slot(slot).SetInstruction(name, Math.Max(1, count), noisy: true);
    }

    /// <summary>The palette's item for this tile, added when it has none.</summary>
    public InstructionBarItem Item(string tile)
    {
        var (name, count) = Parse(tile);
        var items = Palette.Object.GetAllBelow<InstructionBarItem>();
        if (items.Find(item => item.GetInstruction() == name && item.RepetitionNumber == count) is { } found)
            return found;
        Palette.AddInstructionWithMetaData(name, count);
        // The row makes room for it.
        Game.Frames(1);
        return Item(tile);
    }

    /// <summary>Drags a tile from the palette to a place, measured from a slot's middle.</summary>
    public void Drop(string tile, int slot, float x = 0, float y = 0)
    {
        var item = Item(tile);
        Palette.OnSlotDraggingStarted(item);
        Palette.DraggableInstruction.Object.Position = Place(slot, x, y);
        Palette.OnSlotDropped(item);
    }

    /// <summary>Chooses a tile by a tap, and places it by another one.</summary>
    public void Tap(string tile, int slot, float x = 0, float y = 0)
    {
        Bar.SetSelectedInstruction(Item(tile).GetInstruction());
        Palette.OnSlotClickedOn(Place(slot, x, y), Item(tile));
    }

    public static Vector3 Place(int slot, float x = 0, float y = 0) =>
        new(FirstSlot + 54 * slot + x, SlotHeight + y, 0);

    public void Dispose() => Game.Dispose();
}
