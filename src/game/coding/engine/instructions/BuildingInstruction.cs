using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Adds a piece to what a machine builds, and takes it to the next column.</summary>
/// <param name="piece">What the machine's display knows it by.</param>
public abstract class BuildingInstruction(int weight, string piece)
    : Instruction(weight, needs: nameof(BaseActor.AddItem))
{
    protected override void Queue(BaseActor actor)
    {
        actor.AddMoveToQueue(actor.AddItem, piece);
        QueueStep(actor);
    }
}
