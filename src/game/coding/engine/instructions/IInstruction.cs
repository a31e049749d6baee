using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Instructions;

/// <summary>
/// One instruction of the player's program. Other code stores and compares instructions by name; an instance exists
/// only while its tile is in a slot.
/// </summary>
public interface IInstruction
{
    /// <summary>
    /// Queues the instruction's actions on an actor and starts them (<see cref="DefaultInstruction"/> only queues).
    /// </summary>
    void Execute(BaseActor actor);

    /// <summary>Applies the instruction to an item in its slot's column.</summary>
    void Execute(ExecutableItem executableItem);

    /// <summary>Returns true if actors of this type can perform the instruction.</summary>
    bool CheckIfImplementedByActor(Type actor);

    /// <summary>Returns the instruction's class name, as listed in <see cref="InstructionManifest"/>.</summary>
    string Name();

    /// <summary>Returns the instruction's sort weight. The palette lists higher weights first.</summary>
    int Weight();

    /// <summary>Resets the instruction for a new run.</summary>
    void Reset();

    /// <summary>Returns the version of the game that introduced the instruction.</summary>
    string AppVersionCreatedWith();
}
