using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Instructions;

/// <summary>Works the lift of its column with the actor on it, then on; within a loop the actor stays, to ride on.</summary>
/// <param name="direction">1 up, -1 down.</param>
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
