using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Instructions;

/// <summary>One row up or down on the way to the next column; works what stands in its own.</summary>
public abstract class ClimbInstruction(int weight, int rows) : Instruction(weight, needs: nameof(BaseActor.Move))
{
    protected override void Queue(BaseActor actor) => actor.AddMoveToQueue(actor.Move, StepAhead(actor), rows);

    public override void Execute(ExecutableItem executableItem) => executableItem.Execute();
}
