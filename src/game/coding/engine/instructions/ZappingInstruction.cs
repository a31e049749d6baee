using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Instructions;

/// <summary>Triggers the zapper in the slot's column, then steps forward.</summary>
public sealed class ZappingInstruction() : Instruction(weight: 8, needs: null, since: "1.5")
{
    protected override void Queue(BaseActor actor)
    {
        actor.AddMoveToQueue(actor.Zap, WAIT_TIME);
        if (!actor.IsAtEndOfLoop())
            QueueStep(actor);
    }

    public override void Execute(ExecutableItem executableItem) => executableItem.Execute();
}
