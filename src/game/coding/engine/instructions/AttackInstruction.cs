using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>A blow at what stands ahead, then on; within a loop the actor stays, to strike again.</summary>
public sealed class AttackInstruction() : Instruction(weight: 5, needs: nameof(BaseActor.Attack))
{
    protected override void Queue(BaseActor actor)
    {
        actor.AddMoveToQueue(actor.Attack);
        if (!actor.EnteredLoop())
            QueueStep(actor);
    }
}
