/*
 * Sets only the weight and a climb of one row; ClimbInstruction supplies the rest.
 */
namespace Zorvane.Instructions;

public sealed class UpInstruction() : ClimbInstruction(weight: 10, rows: 1);
