/*
 * Queues a timed wait and then a step, which is left out when the actor is at the end of a loop.
 */
using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Waits for one tick, then steps forward.</summary>
public sealed class WaitInstruction() : Instruction(weight: 0, needs: nameof(BaseActor.Wait))
{
    protected override void Queue(BaseActor actor)
    {
        actor.AddMoveToQueue(actor.Wait, WAIT_TIME);
        if (!actor.IsAtEndOfLoop())
            QueueStep(actor);
    }
}
