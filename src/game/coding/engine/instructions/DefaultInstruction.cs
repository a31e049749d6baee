using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>The instruction of an empty slot.</summary>
public sealed class DefaultInstruction() : Instruction(weight: 0, needs: nameof(BaseActor.Default))
{
    /// <summary>Queues the failure without starting the queue, so the actor fails with its next instruction.</summary>
    public override void Execute(BaseActor actor) => Queue(actor);

    protected override void Queue(BaseActor actor) => actor.AddMoveToQueue(actor.Default);
}
