using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Instructions;

/// <summary>
/// One tile of the child's program. Everybody keeps and compares names; the tile itself exists only while it lies in a
/// slot.
/// </summary>
public interface IInstruction
{
    /// <summary>Puts its actions on the actor's queue and, but for the default one, starts it.</summary>
    void Execute(BaseActor actor);

    /// <summary>Acts on an item that stands in the slot's column.</summary>
    void Execute(ExecutableItem executableItem);

    /// <summary>Can this kind of actor do it?</summary>
    bool CheckIfImplementedByActor(Type actor);

    /// <summary>That of its class, as in <see cref="InstructionManifest"/>.</summary>
    string Name();

    /// <summary>The palette shows heavy ones first.</summary>
    int Weight();

    /// <summary>Ready for another run.</summary>
    void Reset();

    /// <summary>The version of the game that brought it.</summary>
    string AppVersionCreatedWith();
}
