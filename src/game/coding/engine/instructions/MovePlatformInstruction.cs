using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Instructions;

/// <summary>
/// Moves the lift in the slot's column with the actor on it, then steps forward. Inside a loop the actor stays on the
/// lift.
/// </summary>
/// <param name="direction">1 for up, -1 for down.</param>
public abstract class MovePlatformInstruction(int direction)
    : Instruction(weight: 8, needs: nameof(BaseActor.MoveWithPlatform), since: "1.5")
{
    protected override void Queue(BaseActor actor)
    {
        actor.AddMoveToQueue(actor.MoveWithPlatform, 0, direction);
        if (!actor.EnteredLoop())
            QueueStep(actor);
    }

    public override void Execute(ExecutableItem executableItem) =>
        (executableItem as ExtendablePlatform)?.Execute(direction);
}
