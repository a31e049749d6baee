using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Adds a piece to what a machine builds, and takes it to the next column.</summary>
public abstract class BuildingInstruction(int weight) : Instruction(weight, needs: nameof(BaseActor.AddItem))
{
    /// <summary>What the machine's display knows it by: "IceCake" of an IceCakeInstruction.</summary>
    string Piece => GetType().Name[..^nameof(Instruction).Length];

    protected override void Queue(BaseActor actor)
    {
        actor.AddMoveToQueue(actor.AddItem, Piece);
        QueueStep(actor);
    }
}
