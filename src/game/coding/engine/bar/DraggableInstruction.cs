using System.Numerics;

namespace Zorvane.UI;

/// <summary>
/// The tile in the child's hand: it comes from an item of the palette, and the program bar tells it whether it has found
/// a slot.
/// </summary>
public sealed partial class DraggableInstruction : VelmoBehaviour
{
    static readonly Motion _shrink = new(0.1f, Ease.InQuad);
    static readonly Motion _flyBack = new(0.2f, Ease.InOutQuad);

    /// <summary>Where it was taken, and where it returns to when no slot wants it.</summary>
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

    /// <summary>Takes the place of a tile that has left the program, and flies to the item of its kind.</summary>
    public void ReturnFrom(Vector3 place, InstructionBarItem item, InstructionBGManager bGManager)
    {
        Show(item, bGManager);
        Object.Position = place;
        (Object.LocalScale, Object.Turn) = (new Vector3(InstructionTile.LiftedScale), InstructionTile.Tilt);
        FlyHome();
    }

    void Show(InstructionBarItem item, InstructionBGManager bGManager)
    {
        World.Tweens.Stop(Object);
        Hide();
        (_draggingItem, RepetitionNumber) = (item, item.RepetitionNumber);
        item.LeavePrint();
        var tile = Object.Get<InstructionTile>()!;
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

    /// <summary>It shakes its head where it was refused, and flies back.</summary>
    public void UnsuccessfulDrop()
    {
        World.Tweens.Stop(Object);
        Wobble.Shake(Object, times: 4);
        Object.MoveTo(_startPosition, _flyBack with { Delay = 0.8f, Done = Hide });
        Services.Sound.SFXChannel.Play(Sounds.UI_Drop_Error);
    }

    /// <summary>It was neither dropped nor refused: the hand has lost it. That also happens in a paused game.</summary>
    public void FlyHome() => Land(_startPosition, _flyBack with { RealTime = true });

    /// <summary>It hovers over its item to show that this one was chosen.</summary>
    public void SetClicked()
    {
        Object.Position = _startPosition;
        Object.MoveYTo(
            _startPosition.Y + 5,
            new Motion(0.45f, Ease.InOutSine) { Times = Motion.Forever, BackAndForth = true }
        );
    }

    public void UnSetClicked() => Land(Object.Position, _shrink);

    void Land(Vector3 place, Motion motion)
    {
        World.Tweens.Stop(Object);
        Object.MoveTo(place, motion with { Ease = Ease.InOutQuad });
        Object.TurnTo(Vector3.Zero, motion);
        Object.ScaleTo(1, motion with { Done = Hide });
    }

    public void Hide()
    {
        _draggingItem.OrNull()?.Refill(popsUp: false);
        _draggingItem = null;
        (Object.Active, Object.LocalScale, Object.Turn) = (false, Vector3.One, 0);
    }
}
