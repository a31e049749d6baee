using System.Numerics;

namespace Zorvane.UI;

/// <summary>
/// The tile in the child's hand: it comes from an item of the palette, and the program bar tells it whether it has found
/// a slot.
/// </summary>
public sealed partial class DraggableInstruction : VelmoBehaviour
{
    static readonly Motion _shrink = new(0.1f, Ease.InQuad);

    /// <summary>Where it was taken, and where it returns to when no slot wants it.</summary>
    Vector3 _startPosition;

    public int RepetitionNumber { get; private set; }

    public void SetInstruction(InstructionBarItem item)
    {
        World.Tweens.Stop(Object);
        RepetitionNumber = item.RepetitionNumber;
        Object.Active = true;
        Object.Position = _startPosition = item.Object.Position;
        Object.ScaleTo(1.2f, new Motion(0.5f, Ease.OutElastic));
        Services.Sound.SFXChannel.Play(Sounds.UI_PickUp);
    }

    public void SuccessfulDrop(InstructionSlot targetSlot)
    {
        Object.ScaleTo(1, _shrink with { Done = Hide });
        Object.MoveTo(targetSlot.Object.Position, new Motion(0.1f, Ease.InOutQuad));
        Services.Sound.SFXChannel.Play(Sounds.UI_Drop);
    }

    /// <summary>It stays for a moment, so that the child sees what was refused, and flies back.</summary>
    public void UnsuccessfulDrop()
    {
        World.Tweens.Stop(Object);
        Object.MoveTo(_startPosition, new Motion(0.2f, Ease.InOutQuad) { Delay = 0.8f, Done = Hide });
        Services.Sound.SFXChannel.Play(Sounds.UI_Drop_Error);
    }

    /// <summary>It has lain on its item to show that this one was chosen.</summary>
    public void UnSetClicked() => Object.ScaleTo(1, _shrink with { Done = Hide });

    void Hide()
    {
        Object.Active = false;
        Object.LocalScale = Vector3.One;
    }
}
