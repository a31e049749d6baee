using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>The actor grows or shrinks where it stands.</summary>
/// <param name="direction">1 larger, -1 smaller.</param>
public abstract class ResizeInstruction(int direction)
    : Instruction(weight: 2, needs: nameof(BaseActor.Resize), since: "1.5")
{
    protected override void Queue(BaseActor actor) => actor.AddMoveToQueue(actor.Resize, direction);
}
