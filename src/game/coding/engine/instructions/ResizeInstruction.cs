using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Grows or shrinks the actor without moving it.</summary>
/// <param name="direction">1 to grow, -1 to shrink.</param>
public abstract class ResizeInstruction(int direction)
    : Instruction(weight: 2, needs: nameof(BaseActor.Resize), since: "1.5")
{
    protected override void Queue(BaseActor actor) => actor.AddMoveToQueue(actor.Resize, direction);
}
