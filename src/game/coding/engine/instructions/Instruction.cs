using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Instructions;

/// <summary>What most instructions have in common.</summary>
public abstract class Instruction : Component, IInstruction
{
    /// <summary>Steps that a queued wait or zap is given.</summary>
    protected const int WAIT_TIME = 1;

    public abstract void Execute(BaseActor actor);

    public virtual void Execute(ExecutableItem executableItem) { }

    /// <summary>What an actor must be able to do for it; null when any can.</summary>
    protected abstract string? ActorOperation { get; }

    /// <summary>True when that kind does it in a way of its own, instead of not at all.</summary>
    public bool CheckIfImplementedByActor(Type actor) =>
        ActorOperation is not { } operation
        || Array.Exists(actor.GetMethods(), method => method.Name == operation && method.DeclaringType == actor);

    string IInstruction.Name() => GetType().Name;

    public abstract int Weight();

    public virtual void Reset() { }

    public virtual string AppVersionCreatedWith() => "1.0";
}
