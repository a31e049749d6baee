using System.Numerics;

namespace Zorvane.UI;

// The tile that the robot guide carries. It only shows the way: it never enters the program.
public sealed partial class DraggableInstruction
{
    const float CarriedAlpha = 0.9f;
    const float PopScale = 0.8f;

    /// <summary>The parent to return to, while the tile is in the guide's hand.</summary>
    SceneObject? _parent;

    /// <summary>The name of the instruction that the guide's tile shows.</summary>
    public string? CarriedInstruction { get; private set; }

    public bool IsInHand => _parent is not null;

    /// <summary>Sets what the guide's tile shows, without activating it.</summary>
    public void SetInstruction(string instruction, int repetitions)
    {
        World.Tweens.Stop(Object);
        Hide();
        (CarriedInstruction, RepetitionNumber) = (instruction, repetitions);
        var tile = Object.Require<InstructionTile>();
        tile.Show(World.Require<InstructionBGManager>(), instruction, repetitions);
        (tile.IsLifted, tile.Group.Alpha) = (true, CarriedAlpha);
    }

    /// <summary>Pops the tile up where it is, and makes it follow the guide's hand.</summary>
    public void SetParent(SceneObject hand)
    {
        _parent ??= Object.Parent;
        Object.Active = true;
        Object.SetParent(hand);
        Object.LocalScale = new Vector3(PopScale);
        Object.ScaleTo(1, new Motion(0.5f, Ease.OutElastic));
    }

    /// <summary>Lets go of the tile. It rests for a moment, so that its place can be seen, and then vanishes.</summary>
    public void Place()
    {
        LeaveHand();
        Object.TurnTo(Vector3.Zero, _shrink);
        Object.ScaleTo(PopScale, new Motion(0.2f, Ease.InQuad) { Delay = 0.3f, Done = Hide });
    }

    void LeaveHand()
    {
        if (_parent is not null)
            Object.SetParent(_parent);
        _parent = null;
    }
}
