namespace Zorvane.Instructions;

public sealed class DownInstruction() : ClimbInstruction(weight: 9, rows: -1);
