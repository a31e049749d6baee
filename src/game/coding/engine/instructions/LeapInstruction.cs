using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>A jump into the next column, as many rows up.</summary>
public abstract class LeapInstruction(int rows) : Instruction(weight: 5, needs: nameof(BaseActor.Jump))
{
    protected override void Queue(BaseActor actor) => actor.AddMoveToQueue(actor.Jump, StepAhead(actor), rows);
}
