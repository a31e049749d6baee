namespace Zorvane.Instructions;

public sealed class IceCakeInstruction() : BuildingInstruction(weight: 9);
