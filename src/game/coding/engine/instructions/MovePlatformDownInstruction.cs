/*
 * Passes -1 to both the actor's move and the lift, so they descend together.
 */
namespace Zorvane.Instructions;

public sealed class MovePlatformDownInstruction() : MovePlatformInstruction(direction: -1);
