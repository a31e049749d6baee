using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>One column to the right.</summary>
public sealed class ForwardInstruction : Instruction
{
    public override void Execute(BaseActor actor)
    {
        // At the end of a loop the actor waits where it is: the loop takes it back, or on.
        if (actor.IsAtEndOfLoop())
            actor.AddMoveToQueue(actor.Wait, WAIT_TIME);
        else
            actor.AddMoveToQueue(actor.Move, 1, 0);
        actor.ExecuteMove();
    }

    protected override string? ActorOperation => nameof(BaseActor.Move);

    public override int Weight() => 6;
}
