using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Stands for an empty slot.</summary>
public sealed class DefaultInstruction() : Instruction(weight: 0, needs: nameof(BaseActor.Default))
{
    /// <summary>The actor fails only with whatever it does next.</summary>
    public override void Execute(BaseActor actor) => Queue(actor);

    protected override void Queue(BaseActor actor) => actor.AddMoveToQueue(actor.Default);
}
