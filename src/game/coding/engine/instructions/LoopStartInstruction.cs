using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Starts a loop: the slots from the next one to the loop end are repeated.</summary>
public sealed class LoopStartInstruction() : Instruction(weight: 6, needs: null, since: "1.5")
{
    protected override void Queue(BaseActor actor)
    {
        actor.SaveStartLoopPosition();
        QueueStep(actor);
    }
}
