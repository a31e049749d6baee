using System.Globalization;
using System.Numerics;
using Zorvane.Core;
using Zorvane.UI;

namespace Zorvane.Tests;

/// <summary>
/// A fixture with the real bar and palette but no engine. Tiles are named without "Instruction", and a loop end is
/// followed by its count: "LoopEnd3".
/// </summary>
public sealed class BarStage : IDisposable
{
    /// <summary>The x of the first slot's centre, in UI units.</summary>
    public const float FirstSlotX = -243;
    public const float SlotY = -97;

    /// <param name="game">The world to use. It may contain a hero to perform the slots' instructions.</param>
    /// <param name="difficulty">Hard restricts placement the least.</param>
    /// <param name="solution">
    /// The slots' solutions from the left. Tiles in brackets are closed; the remaining slots are closed Forwards.
    /// </param>
    public BarStage(GameWorld game, Difficulty difficulty, params string[] solution)
    {
        Game = game;
        GameService.Data.ZVData.SetDifficulty(difficulty, track: false, manual: false);
        var root = World.Add(InstructionBar.Template());
        Bar = root.Require<InstructionBar>("UICanvas/InstructionBar");
        Palette = root.Require<InstructionSelectorBar>("UICanvas/HideableBar/InstructionSelector");
        World.Add(new SceneObject("Looks") { BGManager });
        BGManager.Setup(new GridManager());
        Bar.Setup(BGManager);
        Palette.Setup(BGManager);
        Palette.InstructionBar = Bar;
        SetSolution(solution);
        Bar.EnableInteraction();
        Game.Frames(1);
        Services.Sound.SFXChannel.OnAudioStarted.Add(Sounds.Add);
        Bar.OnInstructionChanged.Add(() => Record("changed"));
        Bar.OnInstructionPlaced.Add(slot => Record($"placed{slot}"));
        Bar.OnInstructionRemoved.Add(slot => Record($"removed{slot}"));
        Bar.OnAllSlotsFilled.Add(() => Record("filled"));
        Bar.OnIncorrectInstructionPlaced.Add(() => Record("refused"));
    }

    public BarStage(Difficulty difficulty, params string[] solution)
        : this(new GameWorld(), difficulty, solution) { }

    public BarStage(params string[] solution)
        : this(Difficulty.Hard, solution) { }

    public GameWorld Game { get; }

    public World World => Game.World;

    public InstructionBGManager BGManager { get; } = new();
    public InstructionBar Bar { get; }

    public InstructionSelectorBar Palette { get; }

    /// <summary>Names of the sound effects that have started playing.</summary>
    public List<string> Sounds { get; } = [];

    readonly List<string> _events = [];

    void Record(string name)
    {
        // Collapse consecutive duplicates.
        if (_events.LastOrDefault() != name)
            _events.Add(name);
    }

    /// <summary>Returns the bar's events since the last call, separated by spaces.</summary>
    public string TakeEvents()
    {
        var taken = string.Join(" ", _events);
        _events.Clear();
        return taken;
    }

    /// <summary>Clears the bar and sets a new solution, as at the start of a section.</summary>
    public void SetSolution(params string[] solution)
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
        return (name + "Instruction", name == tile ? 0 : int.Parse(tile[name.Length..], CultureInfo.InvariantCulture));
    }

    public InstructionSlot Slot(int number) => Bar.GetSlot(number).Require<InstructionSlot>();

    /// <summary>Returns the tiles in the first slots, with "-" for an empty slot.</summary>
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

    /// <summary>Returns the palette item for a tile, adding it if necessary.</summary>
    public InstructionBarItem Item(string tile)
    {
        var (name, count) = Parse(tile);
        var items = Palette.Object.GetAllInChildren<InstructionBarItem>();
        if (items.Find(item => item.GetInstruction() == name && item.RepetitionNumber == count) is { } found)
            return found;
        Palette.AddInstructionWithMetaData(name, count);
        // Let the layout position the new item.
        Game.Frames(1);
        return Item(tile);
    }

    /// <summary>Drags a tile from the palette and drops it at an offset from a slot's centre.</summary>
    public void Drop(string tile, int slot, float x = 0, float y = 0)
    {
        var item = Item(tile);
        Palette.OnSlotDraggingStarted(item);
        Palette.DraggableInstruction.Object.Position = SlotPosition(slot, x, y);
        Palette.OnSlotDropped(item);
    }

    /// <summary>Selects a tile, then taps at an offset from a slot's centre.</summary>
    public void Tap(string tile, int slot, float x = 0, float y = 0)
    {
        Bar.SetSelectedInstruction(Item(tile).GetInstruction());
        Palette.OnSlotClickedOn(SlotPosition(slot, x, y), Item(tile));
    }

    public static Vector3 SlotPosition(int slot, float x = 0, float y = 0) =>
        new(FirstSlotX + 54 * slot + x, SlotY + y, 0);

    public void Dispose() => Game.Dispose();
}
