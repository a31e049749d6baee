using System.Numerics;
using Zorvane.Instructions;

namespace Zorvane.UI;

// Its tile, when it isn't lying in the slot: in the child's hand, or on its way back to the palette.
public sealed partial class InstructionSlot
{
    /// <summary>No finger keeps still: a tile that moves no further than this has not been taken out.</summary>
    const float DragThreshold = 1;

    const float FlightTime = 0.3f;

    enum TileState
    {
        InSlot,
        PickedUp,

        /// <summary>It no longer belongs to the program.</summary>
        TakenOut,
        FlyingBack,
    }

    TileState _tile;
    Vector3 _pickedUpAt;
    string _cachedInstructionName = "";

    /// <summary>The child has let go of a tile that it had taken out of here.</summary>
    public InstructionSlotEvent OnInstructionDropped { get; } = new();

    public bool IsTileTakenOut => _tile == TileState.TakenOut;

    SceneObject Tile => _tileLooks.Object;

    /// <summary>What its tile was when it was picked up.</summary>
    public string GetInstructionNameUsedBeforeDrag() => _cachedInstructionName;

    /// <summary>Where its tile is in the world.</summary>
    public Vector3 GetDraggingPosition() => Tile.Position;

    public bool ContainsPosition(Vector3 pos)
    {
        var point = Object.PointFromWorld(pos);
        return Object.Rect!.Rect.Contains(new Vector2(point.X, point.Y));
    }

    /// <summary>A finger takes hold of the tile. False when there is none, or when the child may not have it.</summary>
    public bool PickUp()
    {
        if (_tile != TileState.InSlot || !HasPlacedInstruction() || !IsAvailable)
            return false;
        EnableDraggingIcon(TileState.PickedUp);
        Tile.ScaleTo(InstructionTile.LiftedScale, new Motion(0.5f, Ease.OutElastic));
        Tile.TurnTo(new Vector3(0, 0, InstructionTile.Tilt), 0.12f);
        Services.Sound.SFXChannel.Play(Sounds.UI_PickUp);
        return true;
    }

    /// <summary>The tile follows the finger to a place in the world. From a program that runs it can't be taken.</summary>
    public void DragTo(Vector3 position)
    {
        if (_tile is not (TileState.PickedUp or TileState.TakenOut))
            return;
        Tile.Position = position;
        if (_tile == TileState.PickedUp && IsAvailable && Vector3.Distance(position, _pickedUpAt) > DragThreshold)
        {
            _tile = TileState.TakenOut;
            LetTileGo();
        }
    }

    /// <summary>The finger lets go. A tile that was taken out finds another place or is gone.</summary>
    public void UpdateSlots()
    {
        if (_tile == TileState.PickedUp)
            BringTileHome();
        if (_tile != TileState.TakenOut)
            return;
        OnInstructionDropped.Raise(this);
        // Still out, unless this slot has been filled again.
        if (_tile == TileState.TakenOut)
            ClearInstructions();
    }

    /// <summary>The tile flies to the palette. The slot is empty as soon as it leaves.</summary>
    public void PutBack(InstructionSelectorBar instructionSelectorBar, float delay)
    {
        if (!HasPlacedInstruction())
            return;
        BringTileHome();
        EnableDraggingIcon(TileState.FlyingBack);
        var flight = new Motion(FlightTime) { Delay = delay, Done = EndFlight };
        // At once rather than with the next frame: the caller may look for the first empty slot.
        if (delay > 0)
            flight = flight with { Began = LetTileGo };
        else
            LetTileGo();
        Tile.MoveTo(instructionSelectorBar.GetPositionForInstruction(_cachedInstructionName), flight);
    }

    /// <summary>A tile that hasn't left yet stays.</summary>
    public void CancelPutBack()
    {
        if (_tile == TileState.FlyingBack && HasPlacedInstruction())
            BringTileHome();
    }

    void LetTileGo()
    {
        RemoveInstruction();
        SetIconBGs();
    }

    void EndFlight()
    {
        ClearInstructions();
        Services.Sound.SFXChannel.Play(Sounds.UI_Drop);
    }

    /// <summary>Lifts the tile above all slots.</summary>
    void EnableDraggingIcon(TileState state)
    {
        _tile = state;
        _cachedInstructionName = GetInstructionName();
        _pickedUpAt = Tile.Position;
        World.Tweens.Stop(Tile);
        Tile.SetParent(Object.Parent!.Parent);
        (Tile.LocalScale, Tile.Turn, _tileLooks.IsLifted) = (Vector3.One, 0, true);
    }

    void BringTileHome()
    {
        if (_tile == TileState.InSlot)
            return;
        _tile = TileState.InSlot;
        World.Tweens.Stop(Tile);
        Tile.SetParent(_socket);
        (Tile.LocalPosition, Tile.LocalScale, Tile.Turn) = (Vector3.Zero, Vector3.One, 0);
        _tileLooks.IsLifted = false;
    }
}

/// <summary>Carries a slot.</summary>
public sealed class InstructionSlotEvent : Signal<InstructionSlot>;
