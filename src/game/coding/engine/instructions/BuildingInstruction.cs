using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Adds a piece to the object that a machine is building, then moves that object to the next column.</summary>
public abstract class BuildingInstruction(int weight) : Instruction(weight, needs: nameof(BaseActor.AddItem))
{
    /// <summary>The piece's name as the actor's display knows it: "IceCake" for IceCakeInstruction.</summary>
    string Piece => GetType().Name[..^nameof(Instruction).Length];

    protected override void Queue(BaseActor actor)
    {
        actor.AddMoveToQueue(actor.AddItem, Piece);
        QueueStep(actor);
    }
}
