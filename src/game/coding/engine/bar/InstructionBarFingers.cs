using System.Numerics;

namespace Zorvane.UI;

/// <summary>
/// Interprets finger gestures on the bar and the palette: dragging a tile, tapping a tile to select it, and tapping a
/// slot to place the selected tile. Attached to their canvas; tracks one finger at a time.
/// </summary>
public sealed class InstructionBarFingers : Component
{
    /// <summary>
    /// A tile released closer than this to where it was taken counts as tapped, not dragged. The taps of small children
    /// slide.
    /// </summary>
    internal const float MaxTapDistance = InstructionBar.SlotSize / 5;

    public IInstructionBar Bar = null!;
    public IInstructionPalette Palette = null!;

    /// <summary>Raised when the player takes a tile from the palette or a slot.</summary>
    public Signal TileTaken { get; } = new();

    Pointer? _finger;

    // Where the dragged tile came from, if there is one: a palette item or a slot.
    InstructionBarItem? _item;
    InstructionSlot? _slot;

    /// <summary>Offset from the finger to the dragged tile's centre.</summary>
    Vector3 _grabOffset;

    DraggableInstruction Tile => Palette.DraggableInstruction;

    protected override void OnCreated() => World.Display.Resized.Add(Cancel);

    protected override void OnFrame()
    {
        if (Services.State.IsPaused() || _item is { IsDestroyed: true } or { InteractionEnabled: false })
            Cancel();
        else if (_slot is { IsAvailable: false })
            Cancel();
        else if (_finger is null)
            WaitForPress();
        else if (_finger.IsDown)
            Drag(WorldPositionOf(_finger));
        else if (_finger.Position != ClampToWindow(_finger))
            Cancel();
        else
            Release(WorldPositionOf(_finger));
    }

    void WaitForPress()
    {
        var pointers = World.Input.Pointers;
        for (var i = 0; i < pointers.Count && _finger is null; i++)
            if (pointers[i].WasPressed && Object.Require<Canvas>().Camera.Exists())
                Press(pointers[i], World.Ui.HitTest(pointers[i].Position)?.Object);
    }

    /// <param name="finger">The finger that went down in this frame.</param>
    /// <param name="touched">The UI object under the finger; null if there is none.</param>
    void Press(Pointer finger, SceneObject? touched)
    {
        var slot = touched?.Get<InstructionSlot>();
        if (touched?.Get<InstructionBarItem>() is { InteractionEnabled: true } item)
        {
            item.OnStartDragItem.Raise(item);
            (_finger, _item, _grabOffset) = (finger, item, item.Object.Position - WorldPositionOf(finger));
            TileTaken.Raise();
        }
        else if (Palette.SelectedItem is not null && (touched is null || slot is not null))
        {
            _finger = finger;
        }
        else if (slot is not null && Lift(slot, WorldPositionOf(finger)))
        {
            _finger = finger;
        }
        else if (slot is { IsAvailable: true } || touched?.GetInParents<Button>() is { Interactable: false })
        {
            // The play button is inactive until there are enough tiles.
            Palette.HopItems();
        }
    }

    /// <summary>Takes a slot's tile, and returns false if that isn't possible.</summary>
    /// <param name="grip">The world position at which the finger holds the tile.</param>
    bool Lift(InstructionSlot slot, Vector3 grip)
    {
        if (!slot.PickUp())
            return false;
        (_slot, _grabOffset) = (slot, slot.Object.Position - grip);
        TileTaken.Raise();
        return true;
    }

    /// <summary>
    /// With a tile selected, a press on a placed one can be a tap that replaces it, or the beginning of a drag. Once the
    /// finger has moved so far that the placed tile would leave its slot, takes that tile, and ends the selection.
    /// </summary>
    void LiftInsteadOfReplacing(Vector3 position)
    {
        var pressed = World.Ui.Pointer(_finger!.Id).PressPosition;
        var grip = WorldPositionOf(pressed);
        if (
            World.Ui.HitTest(pressed)?.Object.Get<InstructionSlot>() is { } slot
            && !slot.ContainsPosition(slot.Object.Position + position - grip)
            && Lift(slot, grip)
        )
            Palette.ClearSelectedInstruction();
    }

    void Drag(Vector3 position)
    {
        if (_item is null && _slot is null && Palette.SelectedItem is not null)
            LiftInsteadOfReplacing(position);
        if (_item is not null)
        {
            Tile.Object.Position = position + _grabOffset;
            Bar.SetDropTarget(Bar.FindSlotForDrop(Tile.Object.Position, _item));
        }
        else if (_slot is not null)
        {
            _slot.DragTo(position + _grabOffset);
            Bar.SetDropTarget(Bar.FindSlotForMove(_slot));
        }
    }

    void Release(Vector3 position)
    {
        Drag(position);
        if (_item is not null && Vector3.Distance(Tile.Object.Position, _item.Object.Position) < MaxTapDistance)
            SelectTapped(_item);
        else if (_item is not null)
            Palette.OnSlotDropped(_item);
        else if (_slot is not null)
            ReleaseSlotTile(_slot);
        else if (Palette.SelectedItem is { } chosen)
            Palette.OnSlotClickedOn(position, chosen);
        EndGesture();
    }

    void SelectTapped(InstructionBarItem item)
    {
        // The palette would deselect a tile that is tapped twice.
        if (Palette.SelectedItem == item && World.Ui.IsTapRepeated)
            Tile.SetClicked();
        else
            Palette.OnSlotClicked(item);
    }

    /// <summary>
    /// Cancels the gesture and flies a dragged tile back to the palette: after a release outside the window, a resize
    /// or a pause, or when the tile's source is disabled.
    /// </summary>
    void Cancel()
    {
        if (_item is not null)
        {
            Palette.ClearSelectedInstruction();
            Tile.ReturnToPalette();
        }
        else if (_slot is not null)
        {
            ReleaseSlotTile(_slot);
        }
        EndGesture();
    }

    void ReleaseSlotTile(InstructionSlot slot)
    {
        if (slot.IsTileTakenOut && Bar.FindSlotForMove(slot) is null)
            Palette.ReturnTile(slot.GetInstructionNameUsedBeforeDrag(), slot.Repetitions, slot.GetDraggingPosition());
        slot.UpdateSlots();
    }

    void EndGesture()
    {
        (_finger, _item, _slot) = (null, null, null);
        Bar.SetDropTarget(null);
    }

    Vector2 ClampToWindow(Pointer finger) => Vector2.Clamp(finger.Position, Vector2.Zero, World.Display.Size);

    /// <summary>Returns the world position of a finger on the canvas plane, clamped to the window.</summary>
    Vector3 WorldPositionOf(Pointer finger) => WorldPositionOf(ClampToWindow(finger));

    Vector3 WorldPositionOf(Vector2 point)
    {
        var canvas = Object.Require<Canvas>();
        return canvas.Camera!.ScreenToWorld(new Vector3(point, canvas.Distance));
    }
}
