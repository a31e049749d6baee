/*
 * Queues the same Jump as JumpInstruction, but two rows up.
 */
namespace Zorvane.Instructions;

public sealed class SuperJumpInstruction() : LeapInstruction(rows: 2);
