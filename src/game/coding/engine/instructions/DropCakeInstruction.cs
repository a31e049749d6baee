namespace Zorvane.Instructions;

public sealed class DropCakeInstruction() : BuildingInstruction(weight: 10);
