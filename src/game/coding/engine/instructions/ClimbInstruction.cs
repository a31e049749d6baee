using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Instructions;

/// <summary>Moves to the next column and one row up or down, and triggers the items in the slot's column.</summary>
public abstract class ClimbInstruction(int weight, int rows) : Instruction(weight, needs: nameof(BaseActor.Move))
{
    protected override void Queue(BaseActor actor) => actor.AddMoveToQueue(actor.Move, StepAhead(actor), rows);

    public override void Execute(ExecutableItem executableItem) => executableItem.Execute();
}
