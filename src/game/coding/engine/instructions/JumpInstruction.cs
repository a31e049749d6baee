/*
 * Queues a Jump one column ahead and one row up.
 */
namespace Zorvane.Instructions;

public sealed class JumpInstruction() : LeapInstruction(rows: 1);
