using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Attacks what is ahead, then steps forward. Inside a loop the actor stays, to attack again.</summary>
public sealed class AttackInstruction() : Instruction(weight: 5, needs: nameof(BaseActor.Attack))
{
    protected override void Queue(BaseActor actor)
    {
        actor.AddMoveToQueue(actor.Attack);
        if (!actor.EnteredLoop())
            QueueStep(actor);
    }
}
