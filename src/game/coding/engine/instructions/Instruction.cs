using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Instructions;

/// <summary>What all instructions have in common: they queue an actor's actions and have it begin.</summary>
/// <param name="weight">See <see cref="IInstruction.Weight"/>.</param>
/// <param name="needs">The operation that an actor must have of its own; null when any actor will do.</param>
/// <param name="since">See <see cref="IInstruction.AppVersionCreatedWith"/>.</param>
public abstract class Instruction(int weight, string? needs, string since = "1.0") : Component, IInstruction
{
    /// <summary>Kept here, as a type forgets its name with each collection of garbage.</summary>
    string? _name;

    /// <summary>Steps that a queued wait or zap is given.</summary>
    protected const int WAIT_TIME = 1;

    public virtual void Execute(BaseActor actor)
    {
        Queue(actor);
        actor.ExecuteMove();
    }

    protected abstract void Queue(BaseActor actor);

    public virtual void Execute(ExecutableItem executableItem) { }

    public bool CheckIfImplementedByActor(Type actor) =>
        needs is null
        || Array.Exists(actor.GetMethods(), method => method.Name == needs && method.DeclaringType == actor);

    string IInstruction.Name() => _name ??= GetType().Name;

    public int Weight() => weight;

    public virtual void Reset() { }

    public string AppVersionCreatedWith() => since;

    /// <summary>
    /// Columns that a move goes ahead: none from the last column of a loop, since the loop itself takes the actor back,
    /// or on.
    /// </summary>
    protected static int StepAhead(BaseActor actor) => actor.IsAtEndOfLoop() ? 0 : 1;

    protected static void QueueStep(BaseActor actor) => actor.AddMoveToQueue(actor.Move, 1, 0);
}
