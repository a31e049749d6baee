/*
 * Queues a Resize of -1 and no step, so the actor keeps its column.
 */
namespace Zorvane.Instructions;

public sealed class ShrinkInstruction() : ResizeInstruction(direction: -1);
