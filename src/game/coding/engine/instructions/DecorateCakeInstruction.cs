namespace Zorvane.Instructions;

public sealed class DecorateCakeInstruction() : BuildingInstruction(weight: 8);
