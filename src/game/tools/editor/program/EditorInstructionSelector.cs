/*
 * Keeps one tile for each instruction that a section offers, and reports every change by the
 * instruction's name. Setup supplies the hero and the icons and has to run before tiles are made
 * or the popup is opened. Tiles come from Load, which raises none of the four events itself, or
 * from the add button, whose popup calls AddInstruction. Dragging goes through one shared
 * DraggableInstruction, and a drop or a deletion is handed on to the instruction bar.
 */
using System.Numerics;
using Zorvane.UI;
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>The palette of a section: the tiles that the player gets, and hidden ones for the closed slots.</summary>
public sealed class EditorInstructionSelector : Component, IInstructionPalette
{
    public EditorInstructionBar InstructionBar = null!;
    public LattixUGUIButton AddInstructionButton = null!;

    /// <summary>
    /// Stays hidden and is only copied. Its position is also the origin from which Arrange places
    /// the tiles.
    /// </summary>
    [Authored]
    SceneObject _templateButton = null!;

    readonly List<InstructionBarItem> _items = [];
    Type? _currentActor;
    InstructionBGManager _bgManager = null!;

    public DraggableInstruction DraggableInstruction { get; set; } = null!;

    public InstructionSelectorEvent OnInstructionAdded { get; } = new();
    public InstructionSelectorEvent OnInstructionRemoved { get; } = new();
    public InstructionSelectorEvent OnInstructionMadeUnavailable { get; } = new();
    public InstructionSelectorEvent OnInstructionMadeAvailable { get; } = new();

    /// <param name="actor">The hero's class, which decides what can be added; null if the pack has no such hero.</param>
    /// <param name="bGManager">Chooses the tiles' icons.</param>
    public void Setup(Type? actor, InstructionBGManager bGManager)
    {
        // This runs again for every new hero, but the button needs its handler only once.
        if (_bgManager is null)
            AddInstructionButton.AddButtonPressedHandlerNoButton(OpenPopup);
        (_currentActor, _bgManager) = (actor, bGManager);
    }

    /// <summary>
    /// The names passed include the hidden tiles, so the popup doesn't offer an instruction that a
    /// closed slot already uses. The choice comes back through AddInstruction.
    /// </summary>
    void OpenPopup()
    {
        var popup = Services.View.RequestOverlay<InstructionsSelectionPopup>();
        popup.SetUsedInstructions(GetAllAvailableInstructions());
        popup.SetSelectedActor(_currentActor);
        popup.OnItemSelected = AddInstruction;
    }

    /// <summary>Shows visible tiles in place of all others, or appends hidden ones.</summary>
    public void Load(List<string> names, bool visible)
    {
        // Only a visible load clears the list, so the visible names must be loaded before the
        // hidden ones. In the other order the hidden tiles would be lost.
        if (visible)
        {
            _items.ForEach(static item => item.Object.Destroy());
            _items.Clear();
        }
        foreach (var name in names)
            CreateInstructionButton(name, visible);
    }

    /// <summary>Returns the names of all tiles, the hidden ones too.</summary>
    public List<string> GetAllAvailableInstructions() => _items.ConvertAll(static item => item.GetInstruction());

    public void AddInstruction(string name)
    {
        // A hidden tile counts as present too, so adding its name neither makes a second tile nor
        // shows the hidden one.
        if (GetAllAvailableInstructions().Contains(name))
            return;
        CreateInstructionButton(name, visible: true);
        // Raised once the tile is in the list, so a handler that calls GetAllAvailableInstructions
        // finds the new name.
        OnInstructionAdded.Raise(name);
    }

    void CreateInstructionButton(string name, bool visible)
    {
        var copy = _templateButton.Copy(Object, name);
        copy.Active = true;

        var item = copy.Require<InstructionBarItem>();
        item.SetupForEditor(name, visible, _bgManager);
        item.OnItemDeleted.Add(OnSlotDeleted);
        item.OnStartDragItem.Add(OnSlotDraggingStarted);
        item.OnItemMadeAvailable.Add(_ => OnInstructionMadeAvailable.Raise(name));
        item.OnItemMadeUnavailable.Add(_ => OnInstructionMadeUnavailable.Raise(name));
        _items.Add(item);
        // Each new tile can shrink the step for all the others, so the whole row is laid out
        // again.
        Arrange();
    }

    /// <summary>Lines the tiles up after the add button, closer together if there are many.</summary>
    void Arrange()
    {
        // In a palette 540 units wide, 20 tiles are at most 540 / 20 = 27 units apart, and overlap
        // if a slot is wider than that. The lower bound of 1 keeps the divisor from being zero
        // when the last tile is gone.
        var step = MathF.Min(UI.InstructionBar.SlotSize, Object.Rect!.Size.X / Math.Max(1, _items.Count));
        foreach (var (index, item) in _items.Index())
            item.Object.Rect!.AnchoredPosition = _templateButton.Rect!.AnchoredPosition + new Vector2(index * step, 0);
    }

    void OnSlotDeleted(InstructionBarItem item)
    {
        // Raised while the tile is still listed, so handlers that read the list here still see its
        // name. Only afterwards does the bar empty the slots that hold it.
        OnInstructionRemoved.Raise(item.GetInstruction());
        _items.Remove(item);
        InstructionBar.HandleItemDeleted(item);
        Arrange();
    }

    public void OnSlotDraggingStarted(InstructionBarItem item) => DraggableInstruction.SetInstruction(item, _bgManager);

    /// <summary>
    /// Takes the palette's item for its name and the shared tile for its position, from which the
    /// bar finds the slot.
    /// </summary>
    public void OnSlotDropped(InstructionBarItem item) => InstructionBar.HandleItemDropped(DraggableInstruction, item);

    internal static SceneObject Template(UiRect rect, EditorInstructionBar bar, SceneObject tile)
    {
        var palette = new EditorInstructionSelector
        {
            InstructionBar = bar,
            DraggableInstruction = tile.Require<DraggableInstruction>(),
        };
        var item = InstructionBarItem.Template().Hidden().Bind(out palette._templateButton);
        item.Rect!.AnchoredPosition = new Vector2(-243, 0);
        // The canvas is enlarged by 5/3, so these controls are scaled by 3/5 to keep their usual
        // size. A box of 22 units takes up 13.2 units here.
        item.With(
            EditorInstructionBar.Unscaled(CheckBox("Visible", UiRect.Box(-9, -34, 22, 22), isOn: true)),
            EditorInstructionBar.Unscaled(
                Box("DeleteButton", UiRect.Box(9, -34, 22, 22), Coral)
                    .With(new Button())
                    .With(Picture("Icon", UiRect.Fill(4), "cross"))
            )
        );
        var add = IconButton("AddInstruction", UiRect.Box(-299, -4, 52, 52), "plus", Leaf);
        return new SceneObject("InstructionSelector")
        {
            rect,
            palette,
            EditorInstructionBar.Unscaled(add).Bind(out palette.AddInstructionButton),
            item,
        };
    }
}
