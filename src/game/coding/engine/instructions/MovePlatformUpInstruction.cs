/*
 * Passes 1 to both the actor's move and the lift, so they rise together.
 */
namespace Zorvane.Instructions;

public sealed class MovePlatformUpInstruction() : MovePlatformInstruction(direction: 1);
