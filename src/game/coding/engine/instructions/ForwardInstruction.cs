using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Moves the actor one column to the right.</summary>
public sealed class ForwardInstruction() : Instruction(weight: 6, needs: nameof(BaseActor.Move))
{
    protected override void Queue(BaseActor actor)
    {
        if (actor.IsAtEndOfLoop())
            actor.AddMoveToQueue(actor.Wait, WAIT_TIME);
        else
            QueueStep(actor);
    }
}
