using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>A second actor in the same column, which does all that follows too.</summary>
public sealed class CloneInstruction() : Instruction(weight: 2, needs: nameof(BaseActor.Clone), since: "1.5")
{
    protected override void Queue(BaseActor actor) => actor.AddMoveToQueue(actor.Clone);
}
