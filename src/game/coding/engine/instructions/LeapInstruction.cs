using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Jumps into the next column, the given number of rows up.</summary>
public abstract class LeapInstruction(int rows) : Instruction(weight: 5, needs: nameof(BaseActor.Jump))
{
    protected override void Queue(BaseActor actor) => actor.AddMoveToQueue(actor.Jump, StepAhead(actor), rows);
}
