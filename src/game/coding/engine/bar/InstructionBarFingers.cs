using System.Numerics;

namespace Zorvane.UI;

/// <summary>
/// What a finger means to the bar and the palette, from its press to its release: it drags a tile, chooses one by a tap,
/// or taps where the chosen one is to go. It stands on their canvas, and follows one finger at a time.
/// </summary>
public sealed class InstructionBarFingers : Component
{
    /// <summary>A tile that was moved less than this was tapped.</summary>
    const float TapReach = InstructionBar.SlotSize / 10;

    public InstructionBar Bar = null!;
    public InstructionSelectorBar Palette = null!;

    Pointer? _finger;

    // What it holds, if anything: a tile of the palette, or that of a slot.
    InstructionBarItem? _item;
    InstructionSlot? _slot;

    /// <summary>From the finger to the middle of that tile.</summary>
    Vector3 _grip;

    DraggableInstruction Tile => Palette.DraggableInstruction;

    protected override void OnCreated() => World.Display.Resized.Add(Lose);

    protected override void OnFrame()
    {
        if (Services.State.IsPaused() || _item is { IsDestroyed: true } or { InteractionEnabled: false })
            Lose();
        else if (_slot is { IsAvailable: false })
            Lose();
        else if (_finger is null)
            WaitForPress();
        else if (_finger.IsDown)
            Drag(PlaceOf(_finger));
        else if (_finger.Position != InWindow(_finger))
            Lose();
        else
            Release(PlaceOf(_finger));
    }

    void WaitForPress()
    {
        var pointers = World.Input.Pointers;
        for (var i = 0; i < pointers.Count && _finger is null; i++)
            if (pointers[i].WentDown && Object.Get<Canvas>()!.Camera.Exists())
                Press(pointers[i], World.Interface.HitTest(pointers[i].Position)?.Object);
    }

    /// <param name="finger">It has just gone down.</param>
    /// <param name="touched">None for the level itself.</param>
    void Press(Pointer finger, SceneObject? touched)
    {
        var slot = touched?.Get<InstructionSlot>();
        if (touched?.Get<InstructionBarItem>() is { InteractionEnabled: true } item)
        {
            Palette.OnSlotDraggingStarted(item);
            (_finger, _item, _grip) = (finger, item, item.Object.Position - PlaceOf(finger));
        }
        else if (Palette.SelectedItem is not null && (touched is null || slot is not null))
        {
            _finger = finger;
        }
        else if (slot is not null && slot.PickUp())
        {
            (_finger, _slot, _grip) = (finger, slot, slot.Object.Position - PlaceOf(finger));
        }
        else if (slot is { IsAvailable: true })
        {
            Palette.Beckon();
        }
    }

    void Drag(Vector3 place)
    {
        if (_item is not null)
        {
            Tile.Object.Position = place + _grip;
            Bar.Target(Bar.FindSlotForDrop(Tile.Object.Position, _item));
        }
        else if (_slot is not null)
        {
            _slot.DragTo(place + _grip);
            Bar.Target(Bar.FindSlotForMove(_slot));
        }
    }

    void Release(Vector3 place)
    {
        Drag(place);
        if (_item is not null && Vector3.Distance(Tile.Object.Position, _item.Object.Position) < TapReach)
            Palette.OnSlotClicked(_item);
        else if (_item is not null)
            Palette.OnSlotDropped(_item);
        else if (_slot is not null)
            LetGoOfSlotTile(_slot);
        else if (Palette.SelectedItem is { } chosen)
            Palette.OnSlotClickedOn(place, chosen);
        Forget();
    }

    /// <summary>The finger has left the window, or the game has gone on to something else: the tile flies home.</summary>
    void Lose()
    {
        if (_item is not null)
        {
            Palette.ClearSelectedInstruction();
            Tile.FlyHome();
        }
        else if (_slot is not null)
        {
            LetGoOfSlotTile(_slot);
        }
        Forget();
    }

    void LetGoOfSlotTile(InstructionSlot slot)
    {
        if (slot.IsTileTakenOut && Bar.FindSlotForMove(slot) is null)
            Palette.TakeBack(slot.GetInstructionNameUsedBeforeDrag(), slot.Repetitions, slot.GetDraggingPosition());
        slot.UpdateSlots();
    }

    void Forget()
    {
        (_finger, _item, _slot) = (null, null, null);
        Bar.Target(null);
    }

    Vector2 InWindow(Pointer finger) => Vector2.Clamp(finger.Position, Vector2.Zero, World.Display.Size);

    /// <summary>On the canvas, in the world.</summary>
    Vector3 PlaceOf(Pointer finger)
    {
        var canvas = Object.Get<Canvas>()!;
        return canvas.Camera!.ScreenToWorld(new Vector3(InWindow(finger), canvas.Distance));
    }
}
