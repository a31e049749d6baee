using System.Numerics;

namespace Zorvane.UI;

/// <summary>
/// The tile that the player drags out of the palette. One instance serves all palette items; the bar decides whether a
/// drop is accepted. The robot guide carries a second instance.
/// </summary>
public sealed partial class DraggableInstruction : VelmoBehaviour
{
    static readonly Motion _shrink = new(0.1f, Ease.InQuad);
    static readonly Motion _flyBack = new(0.2f, Ease.InOutQuad);

    /// <summary>
    /// World position of the palette item that the tile came from, and returns to if it isn't placed.
    /// </summary>
    Vector3 _startPosition;
    InstructionBarItem? _draggingItem;

    public int RepetitionNumber { get; private set; }

    public void SetInstruction(InstructionBarItem item, InstructionBGManager bGManager)
    {
        Show(item, bGManager);
        Object.ScaleTo(InstructionTile.LiftedScale, new Motion(0.5f, Ease.OutElastic));
        Object.TurnTo(new Vector3(0, 0, InstructionTile.Tilt), 0.12f);
        Services.Sound.SFXChannel.Play(Sounds.UI_PickUp);
    }

    /// <summary>
    /// Shows a tile that was removed from the program at a world position, and flies it to its palette item.
    /// </summary>
    public void ReturnFrom(Vector3 position, InstructionBarItem item, InstructionBGManager bGManager)
    {
        Show(item, bGManager);
        Object.Position = position;
        (Object.LocalScale, Object.LocalAngleZ) = (new Vector3(InstructionTile.LiftedScale), InstructionTile.Tilt);
        ReturnToPalette();
    }

    void Show(InstructionBarItem item, InstructionBGManager bGManager)
    {
        World.Tweens.Stop(Object);
        Hide();
        (_draggingItem, RepetitionNumber) = (item, item.RepetitionNumber);
        item.ShowPlaceholder();
        var tile = Object.Require<InstructionTile>();
        tile.Show(bGManager, item.GetInstruction(), RepetitionNumber);
        tile.IsLifted = Object.Active = true;
        Object.Position = _startPosition = item.Object.Position;
    }

    public void SuccessfulDrop(InstructionSlot targetSlot)
    {
        _draggingItem.OrNull()?.Refill(popsUp: true);
        _draggingItem = null;
        Land(targetSlot.Object.Position, _shrink);
        Services.Sound.SFXChannel.Play(Sounds.UI_Drop);
    }

    /// <summary>Shakes the tile where it was refused, then flies it back to the palette.</summary>
    public void UnsuccessfulDrop()
    {
        World.Tweens.Stop(Object);
        Wobble.Shake(Object, times: 4);
        Object.MoveTo(_startPosition, _flyBack with { Delay = 0.8f, Done = Hide });
        Services.Sound.SFXChannel.Play(Sounds.UI_Drop_Error);
    }

    /// <summary>
    /// Flies the tile back after a cancelled drag. Uses real time, because pausing cancels a drag too.
    /// </summary>
    public void ReturnToPalette() => Land(_startPosition, _flyBack with { RealTime = true });

    /// <summary>Bobs the tile over its palette item to show that the item is selected.</summary>
    public void SetClicked()
    {
        Object.Position = _startPosition;
        Object.MoveYTo(
            _startPosition.Y + 5,
            new Motion(0.45f, Ease.InOutSine) { Loops = Motion.Forever, PingPong = true }
        );
    }

    public void UnSetClicked() => Land(Object.Position, _shrink);

    void Land(Vector3 position, Motion motion)
    {
        World.Tweens.Stop(Object);
        Object.MoveTo(position, motion with { Ease = Ease.InOutQuad });
        Object.TurnTo(Vector3.Zero, motion);
        Object.ScaleTo(1, motion with { Done = Hide });
    }

    public void Hide()
    {
        _draggingItem.OrNull()?.Refill(popsUp: false);
        _draggingItem = null;
        LeaveHand();
        (Object.Active, Object.LocalScale, Object.LocalAngleZ) = (false, Vector3.One, 0);
    }
}
