using System.Numerics;

namespace Zorvane.UI;

// The slot's tile while it is out of the socket: being dragged, or flying back to the palette.
public sealed partial class InstructionSlot
{
    /// <summary>
    /// Distance that a picked-up tile must move to leave the program. A tap that slides, such as the second half of a
    /// double tap, mustn't take out the tile that the first has placed.
    /// </summary>
    const float DragThreshold = InstructionBarFingers.MaxTapDistance;

    const float FlightTime = 0.3f;

    enum TileState
    {
        InSlot,
        PickedUp,

        /// <summary>Dragged beyond the threshold, and no longer part of the program.</summary>
        TakenOut,
        FlyingBack,
    }

    TileState _tileState;
    Vector3 _pickedUpAt;
    string _cachedInstructionName = "";

    /// <summary>Raised when the player releases a tile that was dragged out of this slot.</summary>
    public InstructionSlotEvent OnInstructionDropped { get; } = new();

    public bool IsTileTakenOut => _tileState == TileState.TakenOut;

    SceneObject Tile => _tileView.Object;

    /// <summary>Returns the instruction that the slot held when its tile was last lifted.</summary>
    public string GetInstructionNameUsedBeforeDrag() => _cachedInstructionName;

    /// <summary>Returns the world position of the slot's tile.</summary>
    public Vector3 GetDraggingPosition() => Tile.Position;

    public bool ContainsPosition(Vector3 pos)
    {
        var point = Object.PointFromWorld(pos);
        return Object.Rect!.Rect.Contains(new Vector2(point.X, point.Y));
    }

    /// <summary>Starts dragging the slot's tile. Returns false if there is none or the slot isn't available.</summary>
    public bool PickUp()
    {
        if (_tileState != TileState.InSlot || !HasPlacedInstruction() || !IsAvailable)
            return false;
        EnableDraggingIcon(TileState.PickedUp);
        Tile.ScaleTo(InstructionTile.LiftedScale, new Motion(0.5f, Ease.OutElastic));
        Tile.TurnTo(new Vector3(0, 0, InstructionTile.Tilt), 0.12f);
        Services.Sound.SFXChannel.Play(Sounds.UI_PickUp);
        return true;
    }

    /// <summary>
    /// Moves the picked-up tile to a world position, which removes it from the program unless the slot is disabled, as
    /// it is during a run.
    /// </summary>
    public void DragTo(Vector3 position)
    {
        if (_tileState is not (TileState.PickedUp or TileState.TakenOut))
            return;
        Tile.Position = position;
        if (_tileState == TileState.PickedUp && IsAvailable && Vector3.Distance(position, _pickedUpAt) > DragThreshold)
        {
            _tileState = TileState.TakenOut;
            RemoveTileFromProgram();
        }
    }

    /// <summary>Ends a drag. A tile that barely moved stays; one that was taken out is moved or discarded.</summary>
    public void UpdateSlots()
    {
        if (_tileState == TileState.PickedUp)
            ReturnTileToSocket();
        if (_tileState != TileState.TakenOut)
            return;
        OnInstructionDropped.Raise(this);
        // The handler may have put a tile back into this slot.
        if (_tileState == TileState.TakenOut)
            ClearInstructions();
    }

    /// <summary>Flies the tile back to the palette after a delay. The slot is empty once the flight starts.</summary>
    public void PutBack(InstructionSelectorBar instructionSelectorBar, float delay)
    {
        if (!HasPlacedInstruction())
            return;
        ReturnTileToSocket();
        EnableDraggingIcon(TileState.FlyingBack);
        var flight = new Motion(FlightTime) { Delay = delay, Done = EndFlight };
        // Without a delay, empty the slot now rather than next frame: the caller may look for the first empty slot.
        if (delay > 0)
            flight = flight with { Started = RemoveTileFromProgram };
        else
            RemoveTileFromProgram();
        Tile.MoveTo(instructionSelectorBar.GetPositionForInstruction(_cachedInstructionName), flight);
    }

    /// <summary>Cancels a <see cref="PutBack"/> whose flight hasn't started yet.</summary>
    public void CancelPutBack()
    {
        if (_tileState == TileState.FlyingBack && HasPlacedInstruction())
            ReturnTileToSocket();
    }

    void RemoveTileFromProgram()
    {
        RemoveInstruction();
        SetIconBGs();
    }

    void EndFlight()
    {
        ClearInstructions();
        Services.Sound.SFXChannel.Play(Sounds.UI_Drop);
    }

    /// <summary>Reparents the tile to the canvas and draws it in front of all slots.</summary>
    void EnableDraggingIcon(TileState state)
    {
        _tileState = state;
        _cachedInstructionName = GetInstructionName();
        _pickedUpAt = Tile.Position;
        World.Tweens.Stop(Tile);
        Tile.SetParent(Object.Parent!.Parent);
        (Tile.LocalScale, Tile.LocalAngleZ, _tileView.IsLifted) = (Vector3.One, 0, true);
    }

    void ReturnTileToSocket()
    {
        if (_tileState == TileState.InSlot)
            return;
        _tileState = TileState.InSlot;
        World.Tweens.Stop(Tile);
        Tile.SetParent(_socket);
        (Tile.LocalPosition, Tile.LocalScale, Tile.LocalAngleZ) = (Vector3.Zero, Vector3.One, 0);
        _tileView.IsLifted = false;
    }
}

/// <summary>An event whose argument is a slot.</summary>
public sealed class InstructionSlotEvent : Signal<InstructionSlot>;
