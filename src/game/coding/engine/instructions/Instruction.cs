using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Instructions;

/// <summary>Base class of instructions: queues actions on an actor and starts the queue.</summary>
/// <param name="weight">See <see cref="IInstruction.Weight"/>.</param>
/// <param name="needs">Name of the method that an actor's class must override; null if any actor will do.</param>
/// <param name="since">See <see cref="IInstruction.AppVersionCreatedWith"/>.</param>
public abstract class Instruction(int weight, string? needs, string since = "1.0") : Component, IInstruction
{
    /// <summary>Cached class name: the runtime allocates a type's name again after each garbage collection.</summary>
    string? _name;

    /// <summary>Length of a queued wait or zap, in ticks.</summary>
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
    /// Returns how many columns a move advances: 1, or 0 in a loop's last column, from where the loop end moves the
    /// actor.
    /// </summary>
    protected static int StepAhead(BaseActor actor) => actor.IsAtEndOfLoop() ? 0 : 1;

    protected static void QueueStep(BaseActor actor) => actor.AddMoveToQueue(actor.Move, 1, 0);
}
