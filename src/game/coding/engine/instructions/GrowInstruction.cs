namespace Zorvane.Instructions;

public sealed class GrowInstruction() : ResizeInstruction(direction: 1);
