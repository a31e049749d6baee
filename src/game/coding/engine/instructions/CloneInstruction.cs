using Zorvane.Core.Actors;

namespace Zorvane.Instructions;

/// <summary>Creates a second actor in the same column, which also performs all later instructions.</summary>
public sealed class CloneInstruction() : Instruction(weight: 2, needs: nameof(BaseActor.Clone), since: "1.5")
{
    protected override void Queue(BaseActor actor) => actor.AddMoveToQueue(actor.Clone);
}
